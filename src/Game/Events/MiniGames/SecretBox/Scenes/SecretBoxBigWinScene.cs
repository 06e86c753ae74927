/*
 * Starts a game with all steps but the last already won, picks the last reward through the view,
 * and checks that the tray matches the stored board and the big-win panel is on top.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class SecretBoxBigWinScene : SecretBoxSceneBase
{
    protected override void Build()
    {
        var rewardsFound = Box.Data.MyRewardData.Count - 1;
        var view = OpenGame(rewardsFound);
        Step("pick the last reward", () => Click(view.myGiftStands[Find(coal: false)].myButton));
        Step("watch", () => AdvanceTime(4));
        Expect("everything won is on the tray", () => view.myBoard.GetMyAllRewards().SequenceEqual(Box.Current!.Board));
        // Only the panel of a big win has no cross.
        Expect("it is a big win", () => Ui.Panels[^1] is Vexo_SecretBoxGameOverPanel { Cross: null });
    }
}
