using Dornapel.Game.Board;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class OutOfMoveScene : RoadScene
{
    protected override void Build()
    {
        var play = Begin(27, share: 0.9);
        App.Sockets.LevelStakes.Add(() => new("drops/BlueColor", 14, DropItemType.BlueColor));
        var popup = Open();

        Step("double click on the offer", () =>
        {
            Click(popup.m_playOnButton!);
            Click(popup.m_playOnButton!);
        });
        Expect("it is taken once", () => Coins == 300 && play.Moves.GetRemainingMoves == 5 && !popup.IsOpen);
        Step("run out again", () => popup = Open());
        Step("watch an advertisement", () => Click(popup.m_screenOne_WatchAd));
        Expect("it brings three moves, and the price stays",
            () => play.Moves.GetRemainingMoves == 3 && play.Offers.Current?.coinAmount == 300);
        Step("run out again", () => popup = Open());
        Step("Escape", () => Type(Key.Escape));
        Expect("it asks first", () => play.State.Step == PlayStep.OutOfMoves && popup.GiveUpButton.IsVisible);
        Step("Escape again", () => Type(Key.Escape));
        Expect("it is back at the offer", () => play.State.Step == PlayStep.OutOfMoves && popup.m_screenOne_WatchAd.IsVisible);
        Step("the cross", () => Click(popup.Cross!));
        Expect("it asks again", () => play.State.Step == PlayStep.OutOfMoves && popup.GiveUpButton.IsVisible);
        Step("give up", () => Click(popup.GiveUpButton));
        Expect("the player has given up", () => play.State.Step == PlayStep.Lost && !popup.IsOpen);

        OutOfMovePopUp Open()
        {
            RunOutOfMoves(play);
            return Ui.Open(new OutOfMovePopUp(App, play, Data));
        }
    }
}
