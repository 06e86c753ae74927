/*
 * Plugs in the events framework, then the daily quests, and expects their opened view to hold no
 * card.
 */
using Dornapel.Game.App;

namespace Dornapel.Game.Events.Framework;

public sealed class DailyQuestsLockedScene : AppScene
{
    protected override void Build()
    {
        App.Plug(new EventsFeature());
        var view = App.Plug(new DailyQuestsFeature()).Open()!;

        Step("look", () => { });
        Expect("there is no card", () => view.sceneTaskCards.Count == 0);
    }
}
