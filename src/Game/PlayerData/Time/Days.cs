using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// The game's current day, for everything that comes once a day. Days only move forward, so turning the clock back repeats no day. A
/// server's time takes precedence: no day is stored before the server was asked, and a day that was started without it is corrected.
/// </summary>
public sealed class Days
{
    private const string Key = "LatestDay";

    /// <summary>Two answers of a server can differ by their travel time.</summary>
    private static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(1);

    /// <summary>The latest day that the player has reached.</summary>
    public DateOnly Today
    {
        get
        {
            var clockDay = DateOnly.FromDateTime(calendar.Now).DayNumber;
            var latest = Latest;
            if (!calendar.IsServerTimeFatchComplete) return DateOnly.FromDayNumber(latest > 0 ? latest : clockDay);
            if (clockDay > latest || IsWrong(latest))
            {
                prefs.InOneWrite(() =>
                {
                    var isDistantDay = latest > 0 && Math.Abs(clockDay - latest) > Timers.Longest.Days;
                    // Leap returns the clock's day, or a later one near it that the player has already reached.
                    latest = isDistantDay ? marks.Leap(latest, clockDay) : clockDay;
                    prefs.SetInt(Key, latest);
                });
            }
            return DateOnly.FromDayNumber(latest);
        }
    }

    /// <summary>The time to store with anything claimed today. It always lies in <see cref="Today"/>, even if the clock doesn't.</summary>
    public DateTime Now
    {
        get
        {
            var now = calendar.Now;
            var end = Tomorrow;
            var start = end.AddDays(-1);
            if (now < start) return start;
            return now < end ? now : end.AddSeconds(-1);
        }
    }

    /// <summary>The time at which the next day starts.</summary>
    public DateTime Tomorrow => Today.AddDays(1).ToDateTime(TimeOnly.MinValue, DateTimeKind.Utc);

    public TimeSpan UntilTomorrow => Tomorrow - calendar.Now;

    /// <summary>The stored day. 0 when there is none, or it makes no sense.</summary>
    private int Latest
    {
        get
        {
            var day = prefs.GetInt(Key);
            return day > 0 && day < FirstInvalidDay ? day : 0;
        }
    }

    private static readonly int FirstInvalidDay = new DateOnly(Vexo_ServerTimeCheckController.LastYear + 1, 1, 1).DayNumber;

    private readonly SPrefs prefs;
    private readonly Vexo_ServerTimeCheckController calendar;
    private readonly Clock clock;
    private readonly Signal newDay;
    private readonly DayMarks marks;
    private Routine? watch;

    public Days(SPrefs prefs, Vexo_ServerTimeCheckController calendar, Clock clock, Log log)
    {
        this.prefs = prefs;
        this.calendar = calendar;
        this.clock = clock;
        newDay = new(log);
        marks = new(prefs);
        calendar.Corrected += () => prefs.InOneWrite(() => marks.Correct(Today, calendar.Now));
    }

    /// <summary>
    /// Registers the keys that hold what the player has claimed or started lately. A feature calls this before it reads them. For running
    /// timers use <see cref="Timers.Remember"/>.
    /// </summary>
    /// <remarks>
    /// When a wrong clock is corrected, entries that lie in the future get the present time. If the clock was wrong by more than
    /// <see cref="Timers.Longest"/>, all entries return to their state from before the error, so don't register anything that the player is
    /// still owed.
    /// </remarks>
    public void Remember(params string[] keys)
    {
        marks.Add(keys);
        // Reading the day also handles a leap of the clock, which may change the feature's entries.
        if (calendar.IsServerTimeFatchComplete) _ = Today;
    }

    /// <summary>Registers a key that holds a future day, at most this many days ahead.</summary>
    public void RememberEnd(string key, int daysAhead)
    {
        marks.MayLieAhead(key, daysAhead);
        Remember(key);
    }

    /// <summary>
    /// Whether a key was registered with <see cref="Remember"/>. The reward of such a key can be claimed again on another day.
    /// </summary>
    public bool IsRemembered(string key) => marks.Has(key);

    /// <summary>Whether a stored time lies in <see cref="Today"/>. False for an unreadable one.</summary>
    public bool IsToday(string? stored) => Timers.Parse(stored ?? "") is { } moment && DateOnly.FromDateTime(moment) == Today;

    /// <summary>
    /// Notifies the listener within a second after <see cref="Today"/> has changed, and only once if several days have passed. Days that
    /// passed while the game was closed are not reported: compare <see cref="Today"/> with your own stored day at the start.
    /// </summary>
    public IDisposable OnNewDay(Action hear, Life? life = null)
    {
        watch ??= clock.Run(Watch());
        return newDay.Listen(hear, life);
    }

    /// <summary>Whether the stored day comes from a clock that was ahead. The player must not have to wait for that day.</summary>
    private bool IsWrong(int storedDay)
    {
        var ahead = DateOnly.FromDayNumber(storedDay).ToDateTime(TimeOnly.MinValue) - calendar.Now;
        if (calendar.IsSure) return ahead > Tolerance;
        return ahead > Timers.Longest && calendar.Now.Year >= Vexo_ServerTimeCheckController.FirstYear;
    }

    private IEnumerable<Wait> Watch()
    {
        var known = Today;
        while (true)
        {
            yield return Wait.Seconds(1);
            var today = Today;
            if (today == known) continue;
            known = today;
            newDay.Raise();
        }
    }
}
