using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Waits: moments at which something ends, stored as texts so that they run on while the game is closed. A clock that is set back
/// takes them along, so that each lasts as long as it should. What belongs to a day is kept by <see cref="Days"/>.
/// </summary>
public sealed partial class Timers
{
    /// <summary>An end further ahead than this comes from a clock that was set wrong, and counts as over.</summary>
    public static readonly TimeSpan Longest = TimeSpan.FromDays(50);

    /// <summary>A timer has another end now. Its key.</summary>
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

    /// <summary>When it ends or ended; null when there is no such timer or its end makes no sense.</summary>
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

    /// <summary>Nothing once it is over.</summary>
    public TimeSpan Left(string key) => End(key) is { } end && end > calendar.Now ? end - calendar.Now : TimeSpan.Zero;

    /// <summary>From now on it has so long to run.</summary>
    /// <param name="asTicks">Stores the end as a count of ticks, for the keys that have always held one.</param>
    public void SetTimer(string key, TimeSpan time, bool asTicks = false)
    {
        var end = calendar.Now + time;
        Store(key, asTicks ? end.Ticks.ToString(CultureInfo.InvariantCulture) : Text(end));
    }

    /// <summary>A countdown that is stored nowhere: to the end of an event, or of a wait between two requests.</summary>
    public Vexo_BaseTimer CountDown(TimeSpan left, Life life, Action? over = null, Action<TimeSpan>? tick = null)
    {
        var timer = new Vexo_BaseTimer(calendar, clock, log, life, over, tick);
        timer.UpdateTimeSpan(left);
        return timer;
    }

    /// <summary>A running timer runs so much longer; any other starts now.</summary>
    internal void AddInExistingTimer(string key, int minutes)
    {
        var left = Left(key) + TimeSpan.FromMinutes(minutes);
        SetEnd(key, calendar.Now + (left < Longest ? left : Longest));
    }

    public void SetEnd(string key, DateTime end) => Store(key, Text(end));

    /// <summary>
    /// For a record of one's own with the moments from which something lasts so long: they move along too, when the clock is set back.
    /// The waits that are set here do so by themselves.
    /// </summary>
    public void Remember(params string[] keys)
    {
        var known = WaitsIn(prefs);
        if (keys.Except(known).ToList() is { Count: > 0 } more) prefs.SetRecord<List<string>>(WaitsKey, [.. known, .. more]);
    }

    /// <summary>Remembers that the clock has reached this moment, so that one set back later is noticed.</summary>
    public void NoteTheTime()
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

    /// <summary>The latest moment that the clock had reached when a wait was last set.</summary>
    internal static DateTime? LastSeen(SPrefs prefs) => Parse(prefs.GetString(SeenKey));

    /// <summary>The features' own.</summary>
    internal static IReadOnlyList<string> WaitsIn(SPrefs prefs) => prefs.GetRecord<List<string>>(WaitsKey) ?? [];

    private const string SeenKey = "LastSeenTime";
    private const string WaitsKey = "RunningWaits";

    private static readonly string[] Waits =
    [
        nameof(TimerKeys.TNTAndKnifeBoosterTimer), nameof(TimerKeys.FlyingWhiskBoosterTimer), nameof(TimerKeys.MagicBowlBoosterTimer),
        nameof(TimerKeys.UnlimitedPlayTimeTimer), nameof(TimerKeys.LifeTimer),
    ];

    /// <summary>Clocks are put right by a few seconds now and then.</summary>
    private static readonly TimeSpan SmallestStep = TimeSpan.FromMinutes(1);

    /// <summary>The latest moment that the clock has reached, in this run or the last.</summary>
    private DateTime seen;

    private void Store(string key, string end) => prefs.InOneWrite(() =>
    {
        NoteTheTime();
        if (!Waits.Contains(key)) Remember(key);
        prefs.SetString(key, end);
        prefs.AfterWrite(() => UpdateTimer.Raise(key));
    });

    // Between two runs nobody can say how long the player was away, but time never runs backwards:
    // when it seems to, every timer moves along and has as much left as before.
    private void FollowClockSetBack()
    {
        if (!calendar.IsServerTimeFatchComplete) return;
        var now = calendar.Now;
        var back = seen - calendar.Now;
        if (back < SmallestStep)
        {
            if (now > seen) seen = now;
            return;
        }
        seen = now;
        log.Warn($"The clock was set back by {back}: timers move along");
        prefs.InOneWrite(() =>
        {
            // After a leap, the features' own are those that the day it leads to had: see Days.
            foreach (var key in back > Longest ? Waits : Waits.Union(WaitsIn(prefs)))
            {
                var stored = prefs.GetString(key);
                var moved = Moments.Change(stored, moment => moment - DateTime.MinValue > back ? moment - back : moment);
                if (moved == stored) continue;
                prefs.SetString(key, moved);
                prefs.AfterWrite(() => UpdateTimer.Raise(key));
            }
            NoteTheTime();
        });
    }
}
