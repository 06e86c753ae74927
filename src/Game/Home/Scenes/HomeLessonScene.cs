/*
 * Lays a lesson step over the home screen and checks that a press through it opens the tasks. The
 * home screen is added first, because the step needs the button found in it.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

public sealed class HomeLessonScene : RoomScene
{
    protected override void Build()
    {
        Reach(new(CharType.Character, 1), done: 0, stars: 1);
        var home = Ground.Add(new UICanvasController(App, onTabChanged: new Signal<HomePage>(Game.Log)));
        var step = Ui.Open(
            new LessonStep(Ui, home.Find(TaskNotificationButtonHandler.ButtonName), Ui.Texts["Lesson/Area"], needsPress: true, DoNothing));

        LetTimePass("the hand points at the button");
        Step("press the button through the lesson", () => Click(step.Next));
        Expect("the tasks are open", () => Ui.Panels is [DecorationUIHandler]);
    }
}
