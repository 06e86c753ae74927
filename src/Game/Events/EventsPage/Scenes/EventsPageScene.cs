/*
 * Walks through the events page at level 27: it opens a running event, lets the event end, then
 * covers the page with another and returns with Escape.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Events.EventsPage;

public sealed class EventsPageScene : AllEventsScene
{
    protected override void Build()
    {
        Fill(level: 27);
        Events.BeginNow(EventKeys.CookRush, days: 1);
        App.Plug(new DailyBonusFeature());
        App.Plug(new InboxFeature());
        var page = App.Plug(new EventsPageFeature());
        var home = OpenHome();
        App.Home.OpenPage(HomePage.Events);

        Expect("the daily bonus is counted", () => page.totalNotificationActive == 1);
        // ButtonOf also scrolls the card into view before the click.
        Step("view the cook rush", () => Click(page.ButtonOf("Cook Rush")!));
        Expect("it opens", () => Ui.Panels is [Notice]);
        Step("close it", () => Type(Key.Escape));
        // The event was begun for one day, so a jump of three days ends it and its card goes.
        Step("stay until it has ended", () => Game.Calendar.Jump(TimeSpan.FromDays(3)));
        Expect("it is gone", () => page.ButtonOf("Cook Rush") is null);
        Step("lay another page over the events", () => page.Cover(new Page(Ui, Ui.Texts["Event/DailyQuests"])));
        // Escape removes the holder that Cover put over the events.
        Step("go back", () => Type(Key.Escape));
        Expect("the events are there again", () => home.Tabs.CurrentTabIndex == HomePage.Events);
    }
}
