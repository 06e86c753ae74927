/*
 * Opens the ranking from the pass's page, checks its order, and presses the player's own row.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Teams.Scenes;

namespace Dornapel.Game.Events.Season;

public sealed class SeasonPassLeaderboardScene : PeopleScene
{
    protected override void Build()
    {
        Enter();
        App.Plug(new EventsFeature());
        var screens = App.Plug(new SeasonPassFeature()).Screens!;
        screens.Pass.AddSeasonPassKeys(17);
        Ui.Open(new Vexo_VerirEduzUIPanel(screens)).seasonPassLeaderButton.Press();
        var panel = (Vexo_VerirEduzLeaderBoardPanel)Ui.Panels[^1];
        AdvanceTime(1);

        Expect("the players are ranked by their levels", () =>
        {
            var levels = panel.usersLeaderBoard.Select(user => user.ReachLevel).ToList();
            // More than five players are needed, so that an empty or tiny list can't pass as
            // ranked. Equal levels are allowed.
            return levels.Count > 5 && levels.SequenceEqual(levels.OrderDescending());
        });
        // Calls the list's callback directly, so the row needn't be on the screen.
        Step("press the player's own row", () => panel.Ranking.Chosen!(Community.Me));
        Expect("a toast says that this is the player", () => Says("This is you!"));
    }
}
