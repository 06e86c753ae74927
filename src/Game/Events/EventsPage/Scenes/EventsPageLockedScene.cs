/*
 * Opens the events page at level 3 and checks that ButtonOf finds nothing, as a locked page has no
 * cards or entries.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.EventsPage;

public sealed class EventsPageLockedScene : AllEventsScene
{
    protected override void Build()
    {
        Fill(level: 3);
        var page = App.Plug(new EventsPageFeature());
        OpenHome();
        App.Home.OpenPage(HomePage.Events);

        Expect("nothing can be opened", () => page.ButtonOf("Daily Quests") is null);
    }
}
