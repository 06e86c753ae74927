/*
 * Wins every level, lets the controller open the prize panel on top, and checks that a skip leaves
 * the final coin amount.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class FrozenQuestResultScene : FrozenQuestSceneBase
{
    protected override void Build()
    {
        StartAndWin(Quest.Target);
        Screens.ShowEventWinAnimation();
        var panel = (FrozenQuestResultPanelUI)Ui.Panels[^1];
        Step("skip the animation", () => Click(panel));
        Expect("the coins show the player's share", () => panel.coinsTextUI.Text == Ui.Texts.ToFormat(Quest.GetEventReward().Amount));
    }
}
