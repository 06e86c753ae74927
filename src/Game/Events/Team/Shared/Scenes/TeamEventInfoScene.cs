using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>The first look at the treasure.</summary>
public sealed class TeamEventInfoScene : TeamEventScene
{
    protected override void Build()
    {
        Reach(EventKeys.TeamTreasure);
        Enter();
        App.Plug(new TeamTreasureFeature());
        Events.Shown.Single().UnlockedBtnClick();

        Step("play", () => Tap("Play"));
        Expect("the treasure opens", () => Ui.Panels is [Vexo_TeamFortuneMainPopUp]);
    }
}
