/*
 * Checks that pressing Play offline keeps the info panel open, and that a second press opens the
 * treasure once the connection is back.
 */
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>The player's first look at the treasure.</summary>
public sealed class TeamEventInfoScene : TeamEventScene
{
    protected override void Build()
    {
        Reach(EventKeys.TeamTreasure);
        Enter();
        App.Plug(new TeamTreasureFeature());
        // OpenEvent isn't used here, because it calls OnPanelShown first, as for a player already
        // invited, and this scene needs the info panel.
        Events.Shown.Single().UnlockedBtnClick();

        Step("lose the connection", () => Game.InternetConnection.IsInternetOff = true);
        Step("try to play", () => Tap("Play"));
        Expect("the panel stays open for another try", () => Ui.Panels is [TeamEventInfoPopup]);
        Step("restore the connection", () => Game.InternetConnection.IsInternetOff = false);
        Step("play", () => Tap("Play"));
        Expect("the treasure opens", () => Ui.Panels is [Vexo_TeamFortuneMainPopUp]);
    }
}
