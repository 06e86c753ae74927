/*
 * Builds the calendar scene, then presses the tab at index 1, the monthly one.
 */
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.EventsPage;

public sealed class EventCalendarMonthlyScene : EventCalendarScene
{
    protected override void Build()
    {
        base.Build();
        Calendar.Tabs[1].Press();
    }
}
