using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// A countdown, made by <see cref="Timers"/>. It reads the calendar at every tick, so it is right after the machine's sleep too.
/// From three seconds it ticks 2, 1 and 0, and is over a second later.
/// </summary>
public sealed partial class Vexo_BaseTimer : IDisposable
{
    /// <summary>In whole seconds; nothing once it is over.</summary>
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

    /// <summary>Counts down from here instead. From less than nothing it does not count at all.</summary>
    public void UpdateTimeSpan(TimeSpan left)
    {
        StopTimer();
        targetedTime = calendar.Now + left;
        if (left >= TimeSpan.Zero) routine = clock.Run(Count(Math.Max(left.TotalSeconds + 1, Timers.Longest.TotalSeconds)), Life);
    }

    /// <summary>Nobody hears of it until it is given another time.</summary>
    public void StopTimer() => routine?.Stop();

    public void Dispose() => Life.End();

    internal void TimerCompleted()
    {
        StopTimer();
        targetedTime = calendar.Now;
        actionToCallTimerOver.Raise();
    }

    /// <param name="most">With more seconds left than these, it was set under a clock that stood far ahead, and is over.</param>
    private IEnumerable<Wait> Count(double most)
    {
        yield return Wait.Seconds(1);
        while (SecondsLeft >= 0 && SecondsLeft <= most)
        {
            actionToCallOnTimeUpdate.Raise(remainingTimeSpan);
            yield return Wait.Seconds(1);
        }
        TimerCompleted();
    }
}
