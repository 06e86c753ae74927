using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Framework;

/// <summary>The framework that all events run on. Without this feature there are no events.</summary>
public sealed class EventsFeature : IFeature
{
    /// <summary>Null if the calendar file is broken.</summary>
    public Vexo_EventsStarterController? Events { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Game.Figures.Read<EventCalendarData>() is not { } calendar) return;
        var events = new Vexo_EventsStarterController(app, calendar);
        Events = events;

        app.Find<SocialDataFeature>()?.Social.Events = events.Store;
        // The endless treasure has rules of its own, but its days are in the calendar.
        app.Find<EndlessTreasureFeature>()?.Treasure?.Periods.weekTimer = events.Announce(EventKeys.EndlessTreasure);
        app.Sockets.HomeSteps.Add(new EventFlights(events), HomeStepOrder.Progress);
        // An invitation can lead to a second panel, the event's own.
        app.Sockets.HomeSteps.Add(new Vexo_CheckForAnyEventStartPopup(events) { Panels = 2 }, HomeStepOrder.News);
    }
}
