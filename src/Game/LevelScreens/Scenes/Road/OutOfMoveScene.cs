/*
 * Plays through the offers made when a level runs out of moves: buying one, watching an
 * advertisement, and giving up. The steps share one level and one popup variable, and each builds
 * on the state that the one before it left. The local function Open uses up the moves and shows a
 * new popup, so it has to run again after every offer that brought moves.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class OutOfMoveScene : RoadScene
{
    // The prices in tests/Figures/out-of-moves-offers.json.
    private const int FirstPrice = 200;
    private const int SecondPrice = 300;

    protected override void Build()
    {
        var coinsBefore = Coins;
        // The level begins with 90 % of each goal collected.
        var play = Begin(level: 27, share: 0.9);
        App.Sockets.LevelStakes.Add(() => new("drops/BlueColor", amount: 14, DropItemType.BlueColor));
        var popup = Open();

        Step("double click on the offer", () =>
        {
            Click(popup.m_playOnButton!);
            // The popup must ignore this click. A second payment would leave the coins at 100
            // instead of 300.
            Click(popup.m_playOnButton!);
        });
        Expect("it is taken once", () => Coins == coinsBefore - FirstPrice && play.Moves.GetRemainingMoves == 5 && !popup.IsOpen);
        // The steps capture the variable and not its value, so the later clicks reach this new
        // popup.
        Step("run out again", () => popup = Open());
        Step("watch an advertisement", () => Click(popup.m_screenOne_WatchAd));
        Expect("it brings three moves, and the second offer stays",
            () => play.Moves.GetRemainingMoves == 3 && play.Offers.Current?.coinAmount == SecondPrice);
        Step("run out again", () => popup = Open());
        Step("Escape", () => Type(Key.Escape));
        Expect("it asks whether the player gives up", () => play.State.Step == PlayStep.OutOfMoves && popup.GiveUpButton.IsVisible);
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
