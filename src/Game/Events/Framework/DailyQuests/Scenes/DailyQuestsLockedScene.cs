using Dornapel.Game.App;

namespace Dornapel.Game.Events.Framework;

public sealed class DailyQuestsLockedScene : AppScene
{
    protected override void Build()
    {
        var view = App.Plug(new DailyQuestsFeature()).Open(Ui.SceneLayer)!;

        Step("look", () => { });
        Expect("there is no card", () => view.sceneTaskCards.Count == 0);
    }
}
