using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Timers that keep running while the game is closed, because their end is stored. When the clock is set back, the ends move with it, so
/// that each timer lasts as long as it should. For what belongs to a day, see <see cref="Days"/>.
/// </summary>
public sealed partial class Timers
{
    /// <summary>The longest timer. An end further ahead comes from a wrong clock, and counts as over.</summary>
    public static readonly TimeSpan Longest = TimeSpan.FromDays(50);

    /// <summary>Raised with a timer's key when its end has changed.</summary>
    public Signal<string> UpdateTimer { get; }

    private readonly SPrefs prefs;
    private readonly Vexo_ServerTimeCheckController calendar;
    private readonly Clock clock;
    private readonly Log log;

    public Timers(SPrefs prefs, Vexo_ServerTimeCheckController calendar, Clock clock, Log log)
    {
        this.prefs = prefs;
        this.calendar = calendar;
        this.clock = clock;
        this.log = log;
        UpdateTimer = new(log);
        calendar.Corrected += FollowClockSetBack;
        if (Parse(prefs.GetString(SeenKey)) is not { } lastRun) return;
        seen = lastRun;
        if (calendar.Now - seen > TimeSpan.FromDays(365)) log.Warn($"The clock is more than a year ahead of the last run, at {Text(seen)}");
        FollowClockSetBack();
    }

    /// <summary>The time at which a timer ends or ended. Null when it doesn't exist or its end makes no sense.</summary>
    public DateTime? End(string key)
    {
        FollowClockSetBack();
        var text = prefs.GetString(key);
        if (text == "") return null;
        if (Parse(text) is not { } end)
        {
            log.Error($"Error : Can't Read Stored Targeted Time for : {key} , Stored Time : {text} !");
            prefs.DeleteKey(key);
            return null;
        }
        return end - calendar.Now <= Longest ? end : null;
    }

    /// <summary>The time left. Zero once the timer is over.</summary>
    public TimeSpan Left(string key) => End(key) is { } end && end > calendar.Now ? end - calendar.Now : TimeSpan.Zero;

    /// <summary>Starts a timer, or restarts it with this time.</summary>
    /// <param name="asTicks">Stores the end in ticks, for keys that have always used them.</param>
    public void SetTimer(string key, TimeSpan time, bool asTicks = false)
    {
        var end = calendar.Now + time;
        Store(key, asTicks ? end.Ticks.ToString(CultureInfo.InvariantCulture) : Text(end));
    }

    /// <summary>Starts a countdown that is not stored, such as the time to the end of an event or between two requests.</summary>
    public Vexo_BaseTimer CountDown(TimeSpan left, Life life, Action? over = null, Action<TimeSpan>? tick = null)
    {
        var timer = new Vexo_BaseTimer(calendar, clock, log, life, over, tick);
        timer.UpdateTimeSpan(left);
        return timer;
    }

    /// <summary>Extends a running timer, or starts a new one.</summary>
    internal void AddInExistingTimer(string key, int minutes)
    {
        var left = Left(key) + TimeSpan.FromMinutes(minutes);
        SetEnd(key, calendar.Now + (left < Longest ? left : Longest));
    }

    public void SetEnd(string key, DateTime end) => Store(key, Text(end));

    /// <summary>
    /// Registers entries in which a feature stores the start of something that is still running. When the clock is set back, all times in
    /// these entries move with it. Timers that are set here are registered automatically.
    /// </summary>
    public void Remember(params string[] keys)
    {
        var known = RegisteredKeys(prefs);
        var added = keys.Except(known).ToList();
        if (added.Count > 0) prefs.SetRecord<List<string>>(RegisteredKeysKey, [.. known, .. added]);
    }

    /// <summary>Stores the current time, so that a clock that is set back later is noticed.</summary>
    public void StoreTime()
    {
        if (!calendar.IsServerTimeFatchComplete) return;
        FollowClockSetBack();
        prefs.SetString(SeenKey, Text(calendar.Now));
    }

    public static string Text(DateTime time) => time.ToString(CultureInfo.InvariantCulture);

    public static DateTime? Parse(string text)
    {
        const DateTimeStyles universal = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
        if (long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var ticks))
            return ticks <= DateTime.MaxValue.Ticks ? new(ticks, DateTimeKind.Utc) : null;
        return DateTime.TryParse(text, CultureInfo.InvariantCulture, universal, out var time) ? time : null;
    }

    /// <summary>The time that was last stored by <see cref="StoreTime"/>.</summary>
    internal static DateTime? LastSeen(SPrefs prefs) => Parse(prefs.GetString(SeenKey));

    /// <summary>The keys that features have registered.</summary>
    internal static IReadOnlyList<string> RegisteredKeys(SPrefs prefs) => prefs.GetRecord<List<string>>(RegisteredKeysKey) ?? [];

    private const string SeenKey = "LastSeenTime";
    private const string RegisteredKeysKey = "RunningWaits";

    /// <summary>The timers that need no registration.</summary>
    private static readonly string[] BuiltInTimers =
    [
        nameof(TimerKeys.TNTAndKnifeBoosterTimer), nameof(TimerKeys.FlyingWhiskBoosterTimer), nameof(TimerKeys.MagicBowlBoosterTimer),
        nameof(TimerKeys.UnlimitedPlayTimeTimer), nameof(TimerKeys.LifeTimer),
    ];

    /// <summary>Smaller steps are ordinary corrections of the clock, and are ignored.</summary>
    private static readonly TimeSpan SmallestStep = TimeSpan.FromMinutes(1);

    /// <summary>The latest time that the clock has reached since it was last set back, in this run or an earlier one.</summary>
    private DateTime seen;

    private void Store(string key, string end) => prefs.InOneWrite(() =>
    {
        StoreTime();
        if (!BuiltInTimers.Contains(key)) Remember(key);
        prefs.SetString(key, end);
        prefs.AfterWrite(() => UpdateTimer.Raise(key));
    });

    // If time seems to run backwards, the clock was set back. Every timer then moves with it, and keeps its time left.
    // The time for which the game was closed isn't subtracted, because it is unknown.
    private void FollowClockSetBack()
    {
        if (!calendar.IsServerTimeFatchComplete) return;
        var now = calendar.Now;
        var back = seen - now;
        if (back < SmallestStep)
        {
            if (now > seen) seen = now;
            return;
        }
        seen = now;
        log.Warn($"The clock was set back by {back}: all timers are adjusted");
        prefs.InOneWrite(() =>
        {
            // After a step back by more than Longest, the entries of features don't move: the class Days restores earlier copies, if any.
            IEnumerable<string> keys = back > Longest ? BuiltInTimers : BuiltInTimers.Union(RegisteredKeys(prefs));
            var earliestMovable = DateTime.MinValue + back;
            foreach (var key in keys)
            {
                var stored = prefs.GetString(key);
                var moved = Moments.Change(stored, moment => moment > earliestMovable ? moment - back : moment);
                if (moved == stored) continue;
                prefs.SetString(key, moved);
                prefs.AfterWrite(() => UpdateTimer.Raise(key));
            }
            StoreTime();
        });
    }
}
