using Dornapel.Game.App;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>A small scene of an event: the machine is there, and no event but those that the scene plugs in.</summary>
public abstract class EventScene : AppScene
{
    protected Vexo_EventsStarterController Events => field ??= App.Plug(new EventsFeature()).Events!;

    /// <summary>Gives the player the event's level, if he lacks it, and moves the calendar to a day on which it runs.</summary>
    protected void Reach(string eventName)
    {
        var timer = Events.Store.GetTimerInstance(eventName);
        if (!timer.IsEventIsUnlocked) Game.SPrefs.SetInt(DBKeys.Level, timer.UnlockedAt);
        if (!timer.IsEventIsActive && timer.Next is { } next) Game.Calendar.Jump(next.Start - Game.Calendar.Now.Date);
        Events.CheckForTodayEvents();
    }
}
