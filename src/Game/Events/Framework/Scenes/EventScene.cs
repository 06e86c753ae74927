using Dornapel.Game.App;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>A small scene with the events framework, and only those events that the scene plugs in.</summary>
public abstract class EventScene : AppScene
{
    protected Vexo_EventsStarterController Events => field ??= App.Plug(new EventsFeature()).Events!;

    /// <summary>Raises the player to the event's level if necessary, and moves the calendar to a day on which the event runs.</summary>
    protected void Reach(string eventName)
    {
        var timer = Events.Store.GetTimerInstance(eventName);
        if (!timer.IsEventIsUnlocked) Game.SPrefs.SetInt(DBKeys.Level, timer.UnlockedAt);
        if (!timer.IsEventIsActive && timer.Next is { } next) Game.Calendar.Jump(next.Start - Game.Calendar.Now.Date);
        Events.CheckForTodayEvents();
    }
}
