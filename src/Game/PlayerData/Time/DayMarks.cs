namespace Dornapel.Game.PlayerData;

/// <summary>
/// The entries that say what the player has claimed and started lately. When the clock leaps to a distant day, they are copied, and the
/// copy is restored once the clock is near the old day again. So a clock that was wrong for a while pays no gift twice.
/// </summary>
internal sealed class DayMarks(SPrefs prefs)
{
    private const string Key = "LeftDays";
    private const int MaxCopies = 12;

    private readonly List<string> keys = [];

    /// <summary>
    /// The leaps of the clock in this run, for features that register their keys later: the day that the clock left, and the day whose
    /// entries were restored, if any.
    /// </summary>
    private readonly List<(int LeftDay, int? RestoredDay)> leaps = [];

    /// <summary>The keys that hold a future day, and how many days ahead that day may be.</summary>
    private readonly Dictionary<string, int> maxDaysAhead = [];

    private (DateOnly Today, DateTime Now)? knownTime;

    /// <summary>The copies of the entries, by the day that the clock left.</summary>
    private OrderedDictionary<int, Dictionary<string, string?>> Copies =>
        prefs.GetRecord<OrderedDictionary<int, Dictionary<string, string?>>>(Key) ?? [];

    public void MayLieAhead(string key, int days) => maxDaysAhead[key] = days;

    public void Add(string[] newKeys)
    {
        keys.AddRange(newKeys);
        foreach (var leap in leaps) Exchange(newKeys, leap.LeftDay, leap.RestoredDay);
        if (knownTime is { } known) Correct(newKeys, known.Today, known.Now);
    }

    /// <summary>
    /// Corrects entries that a wrong clock has dated in the future: they count as claimed now. Timers correct their own entries.
    /// </summary>
    public void Correct(DateOnly today, DateTime now)
    {
        knownTime = (today, now);
        Correct(keys, today, now);
    }

    public bool Has(string key) => keys.Contains(key);

    /// <summary>Copies the entries, and restores those of a day near the new one.</summary>
    /// <returns>The day that counts as today: the latest stored day near the new one, or the new one if that is later.</returns>
    public int Leap(int from, int to)
    {
        var nearDays = Copies.Keys.Where(day => Math.Abs(day - to) <= Timers.Longest.Days).ToList();
        int? restoredDay = nearDays.Count > 0 ? nearDays.Max() : null;
        leaps.Add((from, restoredDay));
        Exchange(keys, from, restoredDay);
        return Math.Max(to, restoredDay ?? to);
    }

    private void Correct(IReadOnlyList<string> keysToCorrect, DateOnly today, DateTime now)
    {
        foreach (var key in keysToCorrect.Except(Timers.RegisteredKeys(prefs)))
        {
            var latest = now;
            if (maxDaysAhead.TryGetValue(key, out var days)) latest = today.AddDays(days).ToDateTime(TimeOnly.MinValue, DateTimeKind.Utc);
            var stored = prefs.GetString(key);
            var corrected = Moments.Change(stored, moment => moment > latest ? latest : moment);
            if (corrected != stored) prefs.SetString(key, corrected);
        }
    }

    /// <summary>Copies entries under the day that the clock left, and restores those of another day, if given.</summary>
    private void Exchange(IReadOnlyList<string> keysToExchange, int leftDay, int? restoredDay)
    {
        var copies = Copies;
        if (!copies.TryGetValue(leftDay, out var entries))
        {
            entries = [];
            copies[leftDay] = entries;
        }
        foreach (var (name, entry) in prefs.Copy(keysToExchange)) entries[name] = entry;
        if (restoredDay is { } day && copies.TryGetValue(day, out var restored)) prefs.PutBack(keysToExchange, restored);

        if (copies.Count > MaxCopies) copies.RemoveAt(0);
        prefs.SetRecord(Key, copies);
    }
}
