using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.EventsPage;

/// <summary>The page of the home screen that shows all events, and the event calendar.</summary>
public sealed class EventsPageFeature : IFeature
{
    public const int UnlockLevel = Globalvariables.EventsTabOpenLevel;

    /// <summary>The number of things to claim on this page that have no side button on the home screen.</summary>
    public int totalNotificationActive
    {
        get
        {
            if (app.Game.MyDB.CurrentLevel < UnlockLevel) return 0;
            var inEntries = app.Sockets.EventEntries.All.Sum(entry =>
                entry.State() is { } state ? Math.Max(state.Count, state.CanCollect ? 1 : 0) : 0);
            var onCards = events.Shown.Count(one => one.Face.Places == EventPlaces.Card && one.State?.CanCollect == true);
            return inEntries + onCards;
        }
    }

    private EventsMainTabUI? Page { get => field is { Life.HasEnded: false } ? field : null; set; }

    private GameApp app = null!;
    private Vexo_EventsStarterController events = null!;

    public void PlugInto(GameApp app)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events) return;
        this.app = app;
        this.events = events;
        app.Sockets.Pages.Add(new(HomePage.Events, MakePage) { Badge = () => totalNotificationActive });
        app.Doors.Lead(Door.EventCalendar, closed => app.Ui.Open(new Vexo_EventCalenderUI(events)).Closed += closed);
    }

    /// <summary>Returns the button of a card or an entry and scrolls to it, for tutorials. Null if there is none.</summary>
    public Button? ButtonOf(string name) => Page?.ButtonOf(name);

    /// <summary>
    /// Opens the events page with another page in front, until Escape is pressed or the page in front is removed. Does nothing if the game
    /// has no events page.
    /// </summary>
    public T Cover<T>(T page) where T : Node
    {
        app?.Home.OpenPage(HomePage.Events);
        Page?.Cover(page);
        return page;
    }

    private EventsMainTabUI MakePage()
    {
        var page = new EventsMainTabUI(events);
        Page = page;
        return page;
    }
}
