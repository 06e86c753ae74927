using Dornapel.Game.App;

namespace Dornapel.Game.Home;

/// <summary>The target is at the lower edge, so the hand points from above.</summary>
public sealed class HomeLessonTabScene : RoomScene
{
    protected override void Build()
    {
        Reach(new(CharType.Character, 1), done: 0, stars: 1);
        var home = Ground.Add(new UICanvasController(App, new(Game.Log)));
        var step = Ui.Open(new LessonStep(Ui, home.Find(nameof(HomePage.Events)), hintText: null, needsPress: true, DoNothing));

        LetTimePass("the hand points at the tab");
        Step("press the tab", () => Click(step.Next));
        Expect("the events are open", () => home.Tabs.CurrentTabIndex == HomePage.Events);
    }
}
