namespace Dornapel.Game.PlayerData;

/// <summary>
/// What the player has taken and begun lately, by the keys that say so. When the clock leaps, all of it is put aside with the day that
/// it leaves. It is back once the clock is near that day again, so one that was wrong for a while brings no gift twice.
/// </summary>
internal sealed class DayMarks(SPrefs prefs)
{
    private const string Key = "LeftDays";
    private const int MostLeft = 12;

    private readonly List<string> keys = [];

    /// <summary>Of this run, for features that are plugged in after a leap.</summary>
    private readonly List<(int From, int? Back)> leaps = [];

    /// <summary>Those that hold a day to come, and how far it may lie ahead.</summary>
    private readonly Dictionary<string, int> ahead = [];

    private (DateOnly Today, DateTime Now)? right;

    public void MayLieAhead(string key, int days) => ahead[key] = days;

    public void Add(string[] more)
    {
        keys.AddRange(more);
        foreach (var leap in leaps) Exchange(more, leap);
        if (right is { } known) PutRight(more, known);
    }

    /// <summary>What a wrong clock has dated later than now was taken now. What waits for its end is put right by its timer.</summary>
    public void PutRight(DateOnly today, DateTime now) => PutRight(keys, (right = (today, now)).Value);

    public bool Has(string key) => keys.Contains(key);

    /// <returns>The day that it is now: the one on which the player was last in these weeks, if that is later.</returns>
    public int Leap(int from, int to)
    {
        var near = Left.Keys.Where(day => Math.Abs(day - to) <= Timers.Longest.Days).ToList();
        leaps.Add((from, near.Count > 0 ? near.Max() : null));
        Exchange(keys, leaps[^1]);
        return near.Append(to).Max();
    }

    private void PutRight(IReadOnlyList<string> some, (DateOnly Today, DateTime Now) known)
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
        if (left.Count > MostLeft) left.RemoveAt(0);
        prefs.SetRecord(Key, left);
    }
}
