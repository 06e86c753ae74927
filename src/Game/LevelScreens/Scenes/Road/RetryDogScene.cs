/*
 * Opens the retry panel for level 30 with one life and closes it by its cross, without a
 * selection.
 */
namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class RetryDogScene : RoadScene
{
    protected override void Build()
    {
        const int remarkOfDog = 1;
        var popup = OpenRetry(level: 30, lives: 1, comfort: remarkOfDog);

        Step("leave", () => Click(popup.Cross!));
        Expect("nothing was chosen", () => popup is { Selection: null, IsOpen: false });
    }
}
