using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Framework;

/// <summary>The machine that all events run on. Without it there are none.</summary>
public sealed class EventsFeature : IFeature
{
    /// <summary>Null when the calendar's figures are broken.</summary>
    public Vexo_EventsStarterController? Events { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Game.Figures.Read<EventCalendarData>() is not { } calendar) return;
        var events = Events = new(app, calendar);
        app.Find<SocialDataFeature>()?.Social.Events = events.Store;
        app.Find<EndlessTreasureFeature>()?.Treasure?.Turns.weekTimer = events.Announce(EventKeys.EndlessTreasure);
        app.Sockets.HomeSteps.Add(new EventFlights(events), HomeStepOrder.Progress);
        app.Sockets.HomeSteps.Add(new Vexo_CheckForAnyEventStartPopup(events) { Panels = 2 }, HomeStepOrder.News);
    }
}
