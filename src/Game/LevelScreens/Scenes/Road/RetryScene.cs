/*
 * Opens the retry panel for level 30 with three lives and presses its play button, which must
 * yield a selection.
 */
namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class RetryScene : RoadScene
{
    protected override void Build()
    {
        const int remarkOfBaker = 0;
        var popup = OpenRetry(level: 30, lives: 3, comfort: remarkOfBaker);

        Step("try again", () => Click(popup.PlayButton));
        Expect("the level starts again, with the selected boosters", () => popup.Selection is not null);
    }
}
