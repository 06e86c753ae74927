namespace Dornapel.Game.Editor;

public sealed class EditorLessonScene : EditorDeskScene
{
    protected override void Build()
    {
        OpenLevel(2, prepare: tools =>
            (tools.Section, tools.CurrentActionMode, tools.Tab, tools.ChosenStep) =
                (EditorSection.Lesson, EditorActionMod.Choose, EditorTab.Chosen,
                0));
        var lit = Level.tutorialBaseData[0].positions.Count;

        Step("light one more square", () => Tap(0, 0));
        Expect("it is lit", () => Level.tutorialBaseData[0].positions.Count == lit + 1);
    }
}
