/*
 * Paints and erases squares, and checks that the finding about the box goal goes away and comes
 * back.
 */
using Dornapel.Game.Board;

namespace Dornapel.Game.Editor;

public sealed class EditorScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(61, text: SampleLevel,
            tools => tools.SetCurrentTool(EditorSection.Obstacles, Match3ToolData.NewObstacleType(ObstacleItemType.SimpleBox3)));
        // The sample level has nine boxes for a goal of ten. This empty square, in the second row
        // from the bottom, takes the tenth.
        Hover(7, 1);
        Expect("a box is missing", () => Manager.Findings is [{ Kind: CheckKind.Goals }, ..]);

        Step("paint it, and save", () =>
        {
            Tap(7, 1);
            Press("Save");
        });
        Expect("the goal can be met", () => Manager.Findings.All(found => found.IsWarning) && Manager.Edited.IsSaved);
        Step("take a clock, paint it, and erase a box", () =>
        {
            Press("Clock");
            Tap(1, 7);
            Tools.CurrentActionMode = EditorActionMod.Eraser;
            // The bottom left square holds a box.
            Tap(0, 0);
        });
        Expect("a box is missing again", () => Manager.Findings is [{ Kind: CheckKind.Goals }, ..]);
    }
}
