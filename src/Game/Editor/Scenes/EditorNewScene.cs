/*
 * Checks that a level made in the panel for new levels has the height typed there and no findings.
 */
namespace Dornapel.Game.Editor;

public sealed class EditorNewScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(61, SampleLevel);
        Press("New");
        Enter("Height", "10");
        Press("Add a goal");
        Press("Box");
        Press("Fill at random");

        Step("create it", () => Press("Create 9x10"));
        Expect("its goals can be met", () => Level.boardHeight == 10 && Manager.Findings.Count == 0);
    }
}
