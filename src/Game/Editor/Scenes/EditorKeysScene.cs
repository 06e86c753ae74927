using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Editor;

public sealed class EditorKeysScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(61, SampleLevel);

        // The key I opens the overview of keys. Without the overview, E would take the eraser.
        Type(Key.I);

        Step("press any key", () => Type(Key.E));
        Expect("it only closes the overview", () => Ui.Panels.Count == 0 && Tools.CurrentActionMode == EditorActionMod.Paint);
    }
}
