/*
 * Checks that a level picked from the check of all levels replaces the one open in the editor.
 */
namespace Dornapel.Game.Editor;

public sealed class EditorLibraryScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(44, SampleLevel);
        Press("Check all levels");

        Step("open a level", () =>
        {
            Press("45");
            Press("Open");
        });
        Expect("it is open", () => Manager.Address.Number == 45);
    }
}
