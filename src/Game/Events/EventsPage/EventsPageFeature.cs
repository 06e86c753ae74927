using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.EventsPage;

/// <summary>The page of the home that gathers all events, and their calendar.</summary>
public sealed class EventsPageFeature : IFeature
{
    public const int UnlockLevel = Globalvariables.EventsTabOpenLevel;

    /// <summary>How many things on the page wait for the player that have no button beside the room.</summary>
    public int totalNotificationActive => app.Game.MyDB.CurrentLevel < UnlockLevel ? 0
        : app.Sockets.EventEntries.All.Sum(entry => entry.State() is { } state ? Math.Max(state.Count, state.CanCollect ? 1 : 0) : 0)
        + events.Shown.Count(one => one.Face.Places == EventPlaces.Card && one.State?.CanCollect == true);

    private EventsMainTabUI? Page { get => field is { Life.HasEnded: false } ? field : null; set; }

    private GameApp app = null!;
    private Vexo_EventsStarterController events = null!;

    public void PlugInto(GameApp app)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events) return;
        this.app = app;
        this.events = events;
        app.Sockets.Pages.Add(new(HomePage.Events, () => Page = new(events)) { Badge = () => totalNotificationActive });
        app.Doors.Lead(Door.EventCalendar, closed => app.Ui.Open(new Vexo_EventCalenderUI(events)).Closed += closed);
    }

    /// <summary>The button of a card or an entry, scrolled into view: for a lesson. Null while it is not there.</summary>
    public Button? ButtonOf(string name) => Page?.ButtonOf(name);

    /// <summary>Turns to the page and lays another over it, under the home's bars, until Escape or <c>Remove</c> takes it away.</summary>
    public T Cover<T>(T page) where T : Node
    {
        app?.Home.OpenPage(HomePage.Events);
        Page?.Cover(page);
        return page;
    }
}
