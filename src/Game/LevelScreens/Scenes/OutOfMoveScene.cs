/*
 * Opens the offer shown when the moves run out, and counts how often its two events, PlayedOn and
 * GivenUp, are raised.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class OutOfMoveScene : UiScene
{
    protected override void Build()
    {
        var art = Stage.Gallery;
        var (bought, givenUp) = (0, 0);
        var popup = new OutOfMovePopUp(
            Ui, [(art["drops/RedColor"], 3)], moves: 5, [(art["drops/Bomb"], 1), (art["drops/RocketHorizontal"], 2)], price: 900);
        popup.PlayedOn += () => bought++;
        popup.GivenUp += () => givenUp++;
        Ui.Open(popup);

        Step("double click on the offer", () =>
        {
            Click(popup.PlayOnButton);
            Click(popup.PlayOnButton);
        });
        Expect("it is taken once", () => bought == 1);
        // The scene only counts the purchase and doesn't close the panel, so Escape can still give
        // up afterwards.
        Step("Escape", () => Type(Key.Escape));
        Expect("the player has given up", () => givenUp == 1);
    }
}
