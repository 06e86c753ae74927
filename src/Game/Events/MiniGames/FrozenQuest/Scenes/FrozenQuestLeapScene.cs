/*
 * Leaves three wins unseen, so opening the lake plays the leap, after which the player count must
 * match three wins.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class FrozenQuestLeapScene : FrozenQuestSceneBase
{
    protected override void Build()
    {
        const int wins = 3;
        StartAndWin(wins, isSeen: false);
        var board = Ui.Open(new FrozenQuestMainPopupUI(Screens));
        Step("watch", () => AdvanceTime(7));
        Expect("the counters have rolled", () => board.currentPlayersText.Text == $"{Quest.GetTotalPlayersLeft(wins)}/100");
    }
}
