/*
 * Opens the quests without an events page to cover, so they stand alone, and expects a page
 * without cards.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.DailyQuests;

public sealed class DailyQuestsLockedScene : AppScene
{
    protected override void Build()
    {
        App.Plug(new EventsFeature());
        var view = App.Plug(new DailyQuestsFeature()).Open()!;

        LetTimePass("look");
        Expect("there is no card", () => view.sceneTaskCards.Count == 0);
    }
}
