using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class SecretBoxBigWinScene : SecretBoxSceneBase
{
    protected override void Build()
    {
        var view = OpenGame(Box.Data.MyRewardData.Count - 1);
        Step("pick the last reward", () => Click(view.myGiftStands[Find(coal: false)].myButton));
        Step("watch", () => PassTime(4));
        Expect("the grand prize is on the tray", () => view.myBoard.GetMyAllRewards().SequenceEqual(Box.Current!.Board));
        Expect("it is a big win", () => Ui.Panels[^1] is Vexo_SecretBoxGameOverPanel { Cross: null });
    }
}
