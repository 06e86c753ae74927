/*
 * Checks that a second low-memory call on the same handler opens no new panel after Escape has
 * closed the first.
 */
using Dornapel.Platform.Input;

namespace Dornapel.Game.App.Scenes;

public sealed class LowRamScene : AppScene
{
    protected override void Build()
    {
        var handler = new LowRamHandler(Ui);
        handler.OnLowMemoryAction();

        LetTimePass("read it");
        Step("go back, and run short of memory again", () =>
        {
            Type(Key.Escape);
            handler.OnLowMemoryAction();
        });
        Expect("it is said only once", () => Ui.Panels.Count == 0);
    }
}
