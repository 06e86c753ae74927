/*
 * Checks that a tap on the board, with a lesson's step chosen, adds one lit square to that step,
 * compared with the count taken before the tap.
 */
namespace Dornapel.Game.Editor;

public sealed class EditorLessonScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(2, prepare: tools =>
        {
            tools.Section = EditorSection.Lesson;
            tools.CurrentActionMode = EditorActionMod.Choose;
            tools.Tab = EditorTab.Chosen;
            tools.ChosenStep = 0;
        });
        var litSquareCount = Level.tutorialBaseData[0].positions.Count;

        Step("light one more square", () => Tap(0, 0));
        Expect("it is lit", () => Level.tutorialBaseData[0].positions.Count == litSquareCount + 1);
    }
}
