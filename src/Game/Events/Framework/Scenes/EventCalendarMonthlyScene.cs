/*
 * Presses the calendar's second tab once the base scene is built.
 */
namespace Dornapel.Game.Events.Framework;

public sealed class EventCalendarMonthlyScene : EventCalendarScene
{
    protected override void Build()
    {
        base.Build();
        Calendar.Tabs[1].Press();
    }
}
