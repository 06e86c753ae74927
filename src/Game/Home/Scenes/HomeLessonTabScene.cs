using Dornapel.Game.App;

namespace Dornapel.Game.Home;

/// <summary>A target at the lower edge: the hand comes from above.</summary>
public sealed class HomeLessonTabScene : RoomScene
{
    protected override void Build()
    {
        Reach(new(CharType.Character, 1), done: 0, stars: 1);
        var home = Ground.Add(new UICanvasController(App, new(Game.Log)));
        var step = Ui.Open(new LessonStep(Ui, home.Find(nameof(HomePage.Events)), null, true, () => { }));

        Step("it points", () => { });
        Step("press there", () => Click(step.Next));
        Expect("the events are open", () => home.Tabs.CurrentTabIndex == HomePage.Events);
    }
}
