using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// A countdown, created by <see cref="Timers"/>. It reads the calendar at every tick, so it is correct after the device has slept.
/// A countdown of three seconds ticks with 2, 1 and 0, and ends a second later.
/// </summary>
public sealed partial class Vexo_BaseTimer : IDisposable
{
    /// <summary>The time left in whole seconds. Zero once the countdown is over.</summary>
    public TimeSpan remainingTimeSpan => TimeSpan.FromSeconds(Math.Max(0, SecondsLeft));

    internal Life Life { get; }

    private double SecondsLeft => Math.Round((targetedTime - calendar.Now).TotalSeconds);

    private readonly Vexo_ServerTimeCheckController calendar;
    private readonly Clock clock;
    private readonly Signal<TimeSpan> actionToCallOnTimeUpdate;
    private readonly Signal actionToCallTimerOver;
    private DateTime targetedTime;
    private Routine? routine;

    internal Vexo_BaseTimer(Vexo_ServerTimeCheckController calendar, Clock clock, Log log, Life life, Action? over, Action<TimeSpan>? tick)
    {
        this.calendar = calendar;
        this.clock = clock;
        Life = new(life);
        actionToCallOnTimeUpdate = new(log, "a countdown's tick");
        actionToCallTimerOver = new(log, "a countdown's end");
        if (tick is not null) actionToCallOnTimeUpdate.Listen(tick, Life);
        if (over is not null) actionToCallTimerOver.Listen(over, Life);
    }

    /// <summary>Restarts the countdown with this time. A negative time stops it.</summary>
    public void UpdateTimeSpan(TimeSpan left)
    {
        StopTimer();
        targetedTime = calendar.Now + left;
        if (left < TimeSpan.Zero) return;
        var maxSeconds = Math.Max(left.TotalSeconds + 1, Timers.Longest.TotalSeconds);
        routine = clock.Run(Count(maxSeconds), Life);
    }

    /// <summary>Stops without calling the listeners, until the countdown is restarted.</summary>
    public void StopTimer() => routine?.Stop();

    public void Dispose() => Life.End();

    internal void TimerCompleted()
    {
        StopTimer();
        targetedTime = calendar.Now;
        actionToCallTimerOver.Raise();
    }

    /// <param name="maxSeconds">A clock that is set back lengthens the countdown. Beyond this limit, the countdown counts as over.</param>
    private IEnumerable<Wait> Count(double maxSeconds)
    {
        yield return Wait.Seconds(1);
        while (SecondsLeft >= 0 && SecondsLeft <= maxSeconds)
        {
            actionToCallOnTimeUpdate.Raise(remainingTimeSpan);
            yield return Wait.Seconds(1);
        }
        TimerCompleted();
    }
}
