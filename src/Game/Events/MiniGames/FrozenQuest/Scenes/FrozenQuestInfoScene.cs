/*
 * Ages the quest by the whole period for joining while the invitation is open, so the Play button
 * has to go.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class FrozenQuestInfoScene : FrozenQuestSceneBase
{
    protected override void Build()
    {
        var info = Ui.Open(new FrozenQuestInfoPopUpUI(Screens));
        Step("move the quest into the past", () => Quest.AddEventMinutes(-Quest.frozenQuestData.EventTotalRunTimeInMinutes));
        Expect("the quest is over", () => !info.PlayButton.IsVisible);
    }
}
