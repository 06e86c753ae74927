using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// The game's days, for all that comes once a day. They only go forward: a clock that is turned back brings no day again. Where there
/// is a server, its word counts: nothing is kept of a day before it was asked, and a day that was begun without it gives way to its.
/// </summary>
public sealed class Days
{
    private const string Key = "LatestDay";

    /// <summary>Two answers of a server differ by as much as they were under way.</summary>
    private static readonly TimeSpan SmallestStep = TimeSpan.FromMinutes(1);

    /// <summary>The latest day that the player has had.</summary>
    public DateOnly Today
    {
        get
        {
            var now = DateOnly.FromDateTime(calendar.Now).DayNumber;
            var latest = Latest;
            if (!calendar.IsServerTimeFatchComplete) return DateOnly.FromDayNumber(latest > 0 ? latest : now);
            if (now > latest || HasToGiveWay(latest)) prefs.InOneWrite(() =>
            {
                var isLeap = latest > 0 && Math.Abs(now - latest) > Timers.Longest.Days;
                prefs.SetInt(Key, latest = isLeap ? marks.Leap(latest, now) : now);
            });
            return DateOnly.FromDayNumber(latest);
        }
    }

    /// <summary>The moment to store with what was taken today. It always lies in <see cref="Today"/>, whatever the clock says.</summary>
    public DateTime Now
    {
        get
        {
            var now = calendar.Now;
            var end = Tomorrow;
            return now < end.AddDays(-1) ? end.AddDays(-1) : now < end ? now : end.AddSeconds(-1);
        }
    }

    /// <summary>When the next day begins.</summary>
    public DateTime Tomorrow => Today.AddDays(1).ToDateTime(TimeOnly.MinValue, DateTimeKind.Utc);

    public TimeSpan UntilTomorrow => Tomorrow - calendar.Now;

    /// <summary>0 when there is none, or none that makes sense.</summary>
    private int Latest => prefs.GetInt(Key) is > 0 and var day && day < LastDay ? day : 0;

    private static readonly int LastDay = new DateOnly(Vexo_ServerTimeCheckController.LastYear + 1, 1, 1).DayNumber;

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
        calendar.Corrected += () => prefs.InOneWrite(() => marks.PutRight(Today, calendar.Now));
    }

    /// <summary>
    /// A feature says, before it reads them, which keys hold what was taken or begun lately, and on which day. A clock that is wrong by
    /// more than <see cref="Timers.Longest"/>, and then right again, leaves them as they were. So nothing that is still owed may lie
    /// there. What a wrong clock has dated later than the server's now counts as taken now. For waits, see <see cref="Timers"/>.
    /// </summary>
    public void Remember(params string[] keys)
    {
        marks.Add(keys);
        if (calendar.IsServerTimeFatchComplete) _ = Today;
    }

    /// <summary>The same for a key that holds a day to come, at most so many days ahead.</summary>
    public void RememberEnd(string key, int daysAhead)
    {
        marks.MayLieAhead(key, daysAhead);
        Remember(key);
    }

    /// <summary>Whether a key was named to <see cref="Remember"/>: what it says may come again on another day.</summary>
    public bool IsRemembered(string key) => marks.Has(key);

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

    /// <summary>A clock that once stood years ahead must not cost the player all the days until then.</summary>
    private bool HasToGiveWay(int latest)
    {
        var ahead = DateOnly.FromDayNumber(latest).ToDateTime(TimeOnly.MinValue) - calendar.Now;
        return calendar.IsSure ? ahead > SmallestStep
            : ahead > Timers.Longest && calendar.Now.Year >= Vexo_ServerTimeCheckController.FirstYear;
    }

    private IEnumerable<Wait> Watch()
    {
        for (var known = Today; ;)
        {
            yield return Wait.Seconds(1);
            var before = known;
            known = Today;
            if (known != before) newDay.Raise();
        }
    }
}
