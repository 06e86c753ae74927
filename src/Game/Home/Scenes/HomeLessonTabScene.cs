using Dornapel.Game.App;

namespace Dornapel.Game.Home;

/// <summary>A lesson's hand points at a tab of the home screen: from above, because the tabs are at the lower edge.</summary>
public sealed class HomeLessonTabScene : RoomScene
{
    protected override void Build()
    {
        Reach(new(CharType.Character, 1), done: 0, stars: 1);
        var home = Ground.Add(new UICanvasController(App, onTabChanged: new(Game.Log)));
        var step = Ui.Open(new LessonStep(Ui, home.Find(nameof(HomePage.Events)), hintText: null, needsPress: true, DoNothing));

        LetTimePass("the hand points at the tab");
        Step("press the tab", () => Click(step.Next));
        Expect("the events are open", () => home.Tabs.CurrentTabIndex == HomePage.Events);
    }
}
