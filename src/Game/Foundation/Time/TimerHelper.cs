using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>Stopwatches with names, to find out where the time goes. A watch can have parts, each with a watch of its own.</summary>
public sealed class TimerHelper(Clock clock)
{
    public const string TIMER_POSTFIX_MANAGER_WAIT = "_Wait";
    public const string TIMER_POSTFIX_MANAGER_INIT = "_Init";
    public const string TIMER_POSTFIX_MANAGER_READY = "_Ready";
    public const string TIMER_POSTFIX_MANAGER_DURATION = "_Duration";

    private readonly Dictionary<string, double> starts = [], elapsed = [], partStarts = [], partElapsed = [], marks = [];
    private readonly Dictionary<string, int> finishes = [];

    /// <summary>A watch that runs already runs on.</summary>
    public void StartTimer(string key, string subKey = "")
    {
        starts.TryAdd(key, clock.Now);
        if (subKey != "") partStarts.TryAdd($"{key}.{subKey}", clock.Now);
    }

    /// <summary>The end of a part leaves the whole running.</summary>
    public void EndTimer(string key, string subKey = "")
    {
        if (starts.TryGetValue(key, out var start))
        {
            elapsed[key] = clock.Now - start + (subKey == "" ? elapsed.GetValueOrDefault(key) : 0);
            if (subKey == "") starts.Remove(key);
            finishes[key] = finishes.GetValueOrDefault(key) + 1;
        }
        var part = $"{key}.{subKey}";
        if (partStarts.Remove(part, out start)) partElapsed[part] = partElapsed.GetValueOrDefault(part) + clock.Now - start;
    }

    public void MarkTime(string key) => marks[key] = clock.Now;

    /// <summary>-1 when the watch was never stopped.</summary>
    public double GetElapsedTime(string key) => elapsed.GetValueOrDefault(key, -1);

    public double GetFinishedTimerInfo(string logKey, bool clear)
    {
        var time = elapsed.GetValueOrDefault(logKey);
        if (clear) elapsed.Remove(logKey);
        return time;
    }

    /// <summary>The counts, the times of parts and the marks stay.</summary>
    public void Clear()
    {
        starts.Clear();
        elapsed.Clear();
        partStarts.Clear();
    }

    /// <summary>All times for a report, with the parts of the watches that are named.</summary>
    public Dictionary<string, object> GetTimesAsExtra(params IEnumerable<string> includeSubKeys)
    {
        var times = elapsed.ToDictionary(time => time.Key, time => (object)time.Value);
        foreach (var key in includeSubKeys)
        {
            var parts = partElapsed.Where(part => part.Key.StartsWith($"{key}.", StringComparison.Ordinal))
                .ToDictionary(part => part.Key[(key.Length + 1)..], part => part.Value);
            if (parts.Count == 0) continue;
            parts["_Total"] = parts.Values.Sum();
            parts["_FinishCount"] = finishes.GetValueOrDefault(key);
            times[$"{key}_Details"] = parts;
        }
        if (marks.Count > 0) times["markedTimes"] = new Dictionary<string, double>(marks);
        return times;
    }
}
