using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>A small scene on the day of one of the weekly challenges.</summary>
public abstract class WeeklyMenuSceneBase : EconomyScene
{
    protected WeeklyMenuFeature Feature { get; } = new();

    protected Vexo_WeeklyMenuManager Menu => Feature.Menu!;

    /// <summary>Moves the calendar to this weekday, and gives the player some progress in its challenge.</summary>
    protected Vexo_BaseWeeklyMenu Serve(DayOfWeek day, int progress)
    {
        Game.Calendar.Jump(TimeSpan.FromDays(EventPeriod.DaysBetween(Game.Days.Today.DayOfWeek, day)));
        Plug(new EventsFeature());
        Plug(Feature);
        var today = Menu.GetCurrentActiveEvent()!;
        today.AddCheatProgress(progress);
        // The progress stays, but no longer has to fly to the button.
        today.ClearLastAddedProgressData();
        return today;
    }
}
