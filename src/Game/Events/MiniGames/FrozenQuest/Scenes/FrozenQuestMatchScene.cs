/*
 * Starts a match without wins, then presses the matchmaking panel twice: the first press fills the
 * count, the second leaves only the lake open.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class FrozenQuestMatchScene : FrozenQuestSceneBase
{
    protected override void Build()
    {
        StartAndWin(levels: 0);
        var panel = Ui.Open(new FrozenQuestMatchmakingPanelUI(Screens));
        Step("skip", () => Click(panel));
        Expect("all players have joined", () => panel.playersCountText.Text == "100/100");
        Step("go on", () => Click(panel));
        Expect("the lake is shown", () => Ui.Panels is [FrozenQuestMainPopupUI]);
    }
}
