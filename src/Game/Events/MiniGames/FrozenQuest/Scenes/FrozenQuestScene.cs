using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class FrozenQuestScene : FrozenQuestSceneBase
{
    protected override void Build()
    {
        Win(levels: 3);
        var board = Ui.Open(new FrozenQuestMainPopupUI(Screens));
        Expect("seven stand on the third floe",
            () => board is { currentLevelsText.Text: "3/7", frozenQuestMainPopUpAnimations.frozenQuestPlayerUIs.Count: 7 });
        Step("lose a level", Quest.Lose);
        Step("fall in", () => PassTime(1));
        Expect("the player is gone", () => board.frozenQuestMainPopUpAnimations.frozenQuestPlayerUIs.Count == 6);
        Step("close", () => Click(board.Cross));
        Expect("the break runs", () => Quest.frozenQuestEventState == FrozenQuestEventState.EVENT_FINISHED);
    }
}
