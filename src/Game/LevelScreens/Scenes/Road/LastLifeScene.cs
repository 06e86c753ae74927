/*
 * Checks that the last life panel closes by itself within a second, and then opens the variant for
 * a level that was free.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LastLifeScene : UiScene
{
    protected override void Build()
    {
        var popup = Ui.Open(new LastLifePopup(Ui));

        Step("wait", () => AdvanceTime(1));
        Expect("the panel has closed by itself", () => !popup.IsOpen);
        Step("lose a level that was free", () => popup = Ui.Open(new LastLifePopup(Ui, wasFree: true)));
        Expect("the panel is open again", () => popup.IsOpen);
    }
}
