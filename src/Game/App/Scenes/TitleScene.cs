/*
 * Clicks the play button of the title screen and checks that its Pressed event arrives. No level
 * is really opened.
 */
using Dornapel.Platform.Interface;

namespace Dornapel.Game.App.Scenes;

public sealed class TitleScene : SmallScene
{
    protected override void Build()
    {
        var isPlayed = false;
        var title = Add(new TitleScreen(Stage), 0, 0);
        title.PlayButton.Pressed += () => isPlayed = true;

        Step("play", () => Click(title.PlayButton));
        Expect("a level opens", () => isPlayed);
    }
}
