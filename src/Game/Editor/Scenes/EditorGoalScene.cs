using Dornapel.Game.Board;

namespace Dornapel.Game.Editor;

public sealed class EditorGoalScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(61, Bakery);
        Press("Add a goal");

        Step("ask for the jelly", () => Press("Pink jelly"));
        Expect("it is a goal, and asks for what lies there",
            () => Level.targetItems[^1] is { type: Match3TargetItemEnum.PinkJelly, targetItemAmount: > 0 });
    }
}
