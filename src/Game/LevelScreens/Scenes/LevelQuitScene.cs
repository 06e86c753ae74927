using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelQuitScene : SmallScene
{
    protected override void Build()
    {
        var art = Stage.Gallery;
        var hasQuit = false;
        LevelQuitPopup popup = Open();

        Step("play on", () => Click(popup.ContinueButton));
        Expect("the level goes on", () => popup.Parent is null && !hasQuit);
        Step("ask again", () => popup = Open());
        Step("leave", () => Click(popup.QuitButton));
        Expect("the level is left", () => popup.Parent is null && hasQuit);

        LevelQuitPopup Open()
        {
            var opened = new LevelQuitPopup(Stage, [(art["drops/BlueColor"], 7), (art["obstacles/SimpleBox2"], 4)]);
            opened.Quit += () => hasQuit = true;
            opened.OpenIn(Stage.Root);
            return opened;
        }
    }
}
