namespace Dornapel.Game.PlayerData;

/// <summary>
/// The entries that say what the player has claimed and started lately. When the clock leaps to a distant day, the entries are set aside
/// under the day it leaves, and restored once the clock is near that day again. So a clock that was wrong for a while pays no gift twice.
/// </summary>
internal sealed class DayMarks(SPrefs prefs)
{
    private const string Key = "LeftDays";
    private const int MaxLeft = 12;

    private readonly List<string> keys = [];

    /// <summary>The leaps of the clock in this run, for features that register their keys later.</summary>
    private readonly List<(int From, int? Back)> leaps = [];

    /// <summary>The keys that hold a future day, and how many days ahead that day may be.</summary>
    private readonly Dictionary<string, int> ahead = [];

    private (DateOnly Today, DateTime Now)? knownTime;

    public void MayLieAhead(string key, int days) => ahead[key] = days;

    public void Add(string[] more)
    {
        keys.AddRange(more);
        foreach (var leap in leaps) Exchange(more, leap);
        if (knownTime is { } known) Correct(more, known);
    }

    /// <summary>
    /// Corrects entries that a wrong clock has dated in the future: they count as claimed now. Timers correct their own entries.
    /// </summary>
    public void Correct(DateOnly today, DateTime now) => Correct(keys, (knownTime = (today, now)).Value);

    public bool Has(string key) => keys.Contains(key);

    /// <summary>Sets the entries aside, and restores those of a day near the new one.</summary>
    /// <returns>The day that counts as today: the latest stored day near the new one, or the new one if that is later.</returns>
    public int Leap(int from, int to)
    {
        var near = Left.Keys.Where(day => Math.Abs(day - to) <= Timers.Longest.Days).ToList();
        leaps.Add((from, near.Count > 0 ? near.Max() : null));
        Exchange(keys, leaps[^1]);
        return near.Append(to).Max();
    }

    private void Correct(IReadOnlyList<string> some, (DateOnly Today, DateTime Now) known)
    {
        foreach (var key in some.Except(Timers.WaitsIn(prefs)))
        {
            var stored = prefs.GetString(key);
            var latest = known.Now;
            if (ahead.TryGetValue(key, out var days)) latest = known.Today.AddDays(days).ToDateTime(TimeOnly.MinValue, DateTimeKind.Utc);
            if (Moments.Change(stored, moment => moment > latest ? latest : moment) is var changed && changed != stored)
                prefs.SetString(key, changed);
        }
    }

    private OrderedDictionary<int, Dictionary<string, string?>> Left =>
        prefs.GetRecord<OrderedDictionary<int, Dictionary<string, string?>>>(Key) ?? [];

    private void Exchange(IReadOnlyList<string> some, (int From, int? Back) leap)
    {
        var left = Left;
        if (!left.TryGetValue(leap.From, out var marks)) left[leap.From] = marks = [];
        foreach (var (name, entry) in prefs.Copy(some)) marks[name] = entry;
        if (leap.Back is { } day && left.TryGetValue(day, out var earlier)) prefs.PutBack(some, earlier);
        if (left.Count > MaxLeft) left.RemoveAt(0);
        prefs.SetRecord(Key, left);
    }
}
