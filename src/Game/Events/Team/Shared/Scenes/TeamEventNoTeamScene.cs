using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>A player without a team looks at the league.</summary>
public sealed class TeamEventNoTeamScene : TeamEventScene
{
    protected override void Build()
    {
        Reach(EventKeys.TeamLeague);
        Enter(isMember: false);
        // The event only invites players who have levels left to win.
        Game.SPrefs.SetInt(DBKeys.Level, 98);
        OpenEvent(App.Plug(new TeamLeagueFeature()).League!);

        Step("ask for a team", () => Tap("Join a random team"));
        Expect("the fullest public team is offered", () => Ui.Panels.Count == 1 && Says("Top Toques"));
    }
}
