using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class FrozenQuestResultScene : FrozenQuestSceneBase
{
    protected override void Build()
    {
        Win(Quest.Target);
        Screens.ShowEventWinAnimation();
        var panel = (FrozenQuestResultPanelUI)Ui.Panels[^1];
        Step("skip", () => Click(panel));
        Expect("the share is counted", () => panel.coinsTextUI.Text == Ui.Texts.ToFormat(Quest.GetEventReward().Amount));
    }
}
