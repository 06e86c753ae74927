using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class FrozenQuestInfoScene : FrozenQuestSceneBase
{
    protected override void Build()
    {
        var info = Ui.Open(new FrozenQuestInfoPopUpUI(Screens));
        Step("let the day pass", () => Quest.AddEventMinutes(-Quest.frozenQuestData.EventTotalRunTimeInMinutes));
        Expect("the quest is over", () => !info.PlayButton.IsVisible);
    }
}
