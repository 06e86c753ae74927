/*
 * Checks that a goal picked from the editor's list becomes the last target item, with an amount
 * above zero.
 */
using Dornapel.Game.Board;

namespace Dornapel.Game.Editor;

public sealed class EditorGoalScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(61, SampleLevel);
        Press("Add a goal");

        Step("ask for the jelly", () => Press("Pink jelly"));
        Expect("the jelly is a goal, with an amount",
            () => Level.targetItems[^1] is { type: Match3TargetItemEnum.PinkJelly, targetItemAmount: > 0 });
    }
}
