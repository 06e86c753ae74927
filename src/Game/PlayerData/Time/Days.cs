using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// The game's days, for all that comes once a day. They only go forward: a clock that is turned back brings no day again.
/// </summary>
public sealed class Days(SPrefs prefs, Vexo_ServerTimeCheckController calendar, Clock clock, Log log)
{
    private const string Key = "LatestDay";

    /// <summary>A clock before this has lost its battery. To believe it would end the season pass and all that runs.</summary>
    private const int FirstYear = 2023;

    /// <summary>The latest day that the player has had.</summary>
    public DateOnly Today
    {
        get
        {
            var (now, latest) = (DateOnly.FromDateTime(calendar.Now).DayNumber, prefs.GetInt(Key));
            // A clock that once stood years ahead must not cost the player all the days until then.
            if (now > latest || (latest - now > Timers.Longest.Days && calendar.Now.Year >= FirstYear)) prefs.InOneWrite(() =>
            {
                var isLeap = latest > 0 && Math.Abs(now - latest) > Timers.Longest.Days;
                prefs.SetInt(Key, latest = isLeap ? marks.Leap(latest, now) : now);
            });
            return DateOnly.FromDayNumber(latest);
        }
    }

    /// <summary>The moment to store with what was taken today: never earlier than today, whatever the clock says.</summary>
    public DateTime Now => Tomorrow.AddDays(-1) is var start && start > calendar.Now ? start : calendar.Now;

    /// <summary>When the next day begins.</summary>
    public DateTime Tomorrow => Today.AddDays(1).ToDateTime(TimeOnly.MinValue, DateTimeKind.Utc);

    public TimeSpan UntilTomorrow => Tomorrow - calendar.Now;

    private readonly Signal newDay = new(log);
    private readonly DayMarks marks = new(prefs);
    private Routine? watch;

    /// <summary>
    /// A feature says, before it reads them, which keys hold what was taken or begun lately. A clock that is wrong by more than
    /// <see cref="Timers.Longest"/>, and then right again, leaves them as they were. So nothing that is still owed may lie there.
    /// </summary>
    public void Remember(params string[] keys)
    {
        marks.Add(keys);
        if (calendar.IsServerTimeFatchComplete) _ = Today;
    }

    /// <summary>Whether a stored moment lies in <see cref="Today"/>. One that can't be read does not.</summary>
    public bool IsToday(string? stored) => Timers.Parse(stored ?? "") is { } moment && DateOnly.FromDateTime(moment) == Today;

    /// <summary>
    /// Tells, within a second, that <see cref="Today"/> is another day: once, however many have passed. It says nothing of the days
    /// before the game was started; compare <see cref="Today"/> with the day in your own record, then and at each tick.
    /// </summary>
    public IDisposable OnNewDay(Action hear, Life? life = null)
    {
        watch ??= clock.Run(Watch());
        return newDay.Listen(hear, life);
    }

    private IEnumerable<Wait> Watch()
    {
        for (var known = Today; ;)
        {
            yield return Wait.Seconds(1);
            (var before, known) = (known, Today);
            if (known != before) newDay.Raise();
        }
    }
}
