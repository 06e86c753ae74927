using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>Moments at which something ends, stored as texts so that they run on while the game is closed.</summary>
public sealed class Timers
{
    /// <summary>An end further ahead than this comes from a clock that was set wrong, and counts as over.</summary>
    public static readonly TimeSpan Longest = TimeSpan.FromDays(50);

    /// <summary>A timer has another end now. Its key.</summary>
    public Signal<string> Changed { get; }

    private readonly SPrefs prefs;
    private readonly TrustedCalendar calendar;
    private readonly Log log;

    public Timers(SPrefs prefs, TrustedCalendar calendar, Log log)
    {
        this.prefs = prefs;
        this.calendar = calendar;
        this.log = log;
        Changed = new(log);
        FollowClockSetBack();
    }

    /// <summary>When it ends or ended; null when there is no such timer or its end makes no sense.</summary>
    public DateTime? End(string key)
    {
        var text = prefs.GetString(key);
        if (text == "") return null;
        if (Parse(text) is not { } end)
        {
            log.Error($"The stored end of {key} is no date: {text}");
            return null;
        }
        return end - calendar.Now <= Longest ? end : null;
    }

    /// <summary>Nothing once it is over.</summary>
    public TimeSpan Left(string key) => End(key) is { } end && end > calendar.Now ? end - calendar.Now : TimeSpan.Zero;

    /// <summary>A running timer runs so much longer; any other starts now.</summary>
    internal void Extend(string key, int minutes)
    {
        var left = Left(key) + TimeSpan.FromMinutes(minutes);
        SetEnd(key, calendar.Now + (left < Longest ? left : Longest));
    }

    public void SetEnd(string key, DateTime end) => prefs.InOneWrite(() =>
    {
        prefs.SetString(key, Text(end));
        NoteTheTime();
        prefs.AfterWrite(() => Changed.Raise(key));
    });

    /// <summary>Remembers that the clock has reached this moment, so that one set back later is noticed.</summary>
    public void NoteTheTime() => prefs.SetString(SeenKey, Text(calendar.Now));

    public static string Text(DateTime time) => time.ToString(CultureInfo.InvariantCulture);

    public static DateTime? Parse(string text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time) ? time : null;

    private const string SeenKey = "LastSeenTime";

    // Between two runs nobody can say how long the player was away, but time never runs backwards:
    // when it seems to, every timer moves along and has as much left as before.
    private void FollowClockSetBack()
    {
        if (Parse(prefs.GetString(SeenKey)) is not { } seen || seen <= calendar.Now) return;
        var back = seen - calendar.Now;
        log.Warn($"The clock was set back by {back}: timers move along");
        prefs.InOneWrite(() =>
        {
            foreach (var key in Enum.GetNames<TimerKeys>())
            {
                if (Parse(prefs.GetString(key)) is { } end && end - DateTime.MinValue > back) prefs.SetString(key, Text(end - back));
            }
            NoteTheTime();
        });
    }
}
