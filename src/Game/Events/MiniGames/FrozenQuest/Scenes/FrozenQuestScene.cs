/*
 * Follows a lost match on the lake. The three wins count as seen, so no leap gets in the way; the
 * loss comes while the page is open and takes one of seven figures, and closing the page ends the
 * cycle.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class FrozenQuestScene : FrozenQuestSceneBase
{
    protected override void Build()
    {
        StartAndWin(levels: 3);
        var board = Ui.Open(new FrozenQuestMainPopupUI(Screens));
        Expect("seven players stand on the third of seven floes",
            () => board is { currentLevelsText.Text: "3/7", frozenQuestMainPopUpAnimations.frozenQuestPlayerUIs.Count: 7 });
        Step("lose a level", Quest.Lose);
        Step("fall into the water", () => AdvanceTime(1));
        Expect("the player is gone", () => board.frozenQuestMainPopUpAnimations.frozenQuestPlayerUIs.Count == 6);
        Step("close", () => Click(board.Cross));
        Expect("the quest has ended", () => Quest.frozenQuestEventState == FrozenQuestEventState.EVENT_FINISHED);
    }
}
