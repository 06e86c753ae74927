/*
 * Asks twice whether to leave a level, and checks that only the second answer, the quit button,
 * raises Quit.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelQuitScene : UiScene
{
    protected override void Build()
    {
        var art = Stage.Gallery;
        var hasQuit = false;
        // The steps capture this variable and not its value, so after "ask again" they click and
        // check the second panel.
        LevelQuitPopup popup = Open();

        Step("play on", () => Click(popup.ContinueButton));
        Expect("the level goes on", () => popup.Parent is null && !hasQuit);
        Step("ask again", () => popup = Open());
        Step("leave", () => Click(popup.QuitButton));
        Expect("the level is left", () => popup.Parent is null && hasQuit);

        LevelQuitPopup Open()
        {
            var opened = new LevelQuitPopup(Ui, [(art["drops/BlueColor"], 7), (art["obstacles/SimpleBox2"], 4)]);
            opened.Quit += () => hasQuit = true;
            Ui.Open(opened);
            return opened;
        }
    }
}
