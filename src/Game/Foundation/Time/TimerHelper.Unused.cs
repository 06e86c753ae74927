using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>Named stopwatches, to measure where the time goes. Each can have parts with stopwatches of their own.</summary>
public sealed class TimerHelper(Clock clock)
{
    public const string TIMER_POSTFIX_MANAGER_WAIT = "_Wait";
    public const string TIMER_POSTFIX_MANAGER_INIT = "_Init";
    public const string TIMER_POSTFIX_MANAGER_READY = "_Ready";
    public const string TIMER_POSTFIX_MANAGER_DURATION = "_Duration";

    private readonly Dictionary<string, double> startTimerDict = [], elapsedTimeDict = [], timeStampDict = [];
    private readonly Dictionary<string, double> subStartTimerDict = [], subElapsedTimeDict = [];
    private readonly Dictionary<string, int> finishCountDict = [];

    /// <summary>Starts a stopwatch, unless it is running.</summary>
    public void StartTimer(string key, string subKey = "")
    {
        startTimerDict.TryAdd(key, clock.Now);
        if (subKey != "") subStartTimerDict.TryAdd($"{key}.{subKey}", clock.Now);
    }

    /// <summary>
    /// Stops a stopwatch, and adds its time to its total. With a <paramref name="subKey"/>, stops only that part: the stopwatch
    /// itself keeps running, and its total becomes the time since its start.
    /// </summary>
    public void EndTimer(string key, string subKey = "")
    {
        var isOnlyPart = subKey != "";
        if (startTimerDict.TryGetValue(key, out var start))
        {
            var earlierTime = isOnlyPart ? 0 : elapsedTimeDict.GetValueOrDefault(key);
            elapsedTimeDict[key] = clock.Now - start + earlierTime;
            if (!isOnlyPart) startTimerDict.Remove(key);
            finishCountDict[key] = finishCountDict.GetValueOrDefault(key) + 1;
        }
        var part = $"{key}.{subKey}";
        if (subStartTimerDict.Remove(part, out start))
            subElapsedTimeDict[part] = subElapsedTimeDict.GetValueOrDefault(part) + clock.Now - start;
    }

    public void MarkTime(string key) => timeStampDict[key] = clock.Now;

    /// <summary>Returns -1 if the stopwatch was never stopped.</summary>
    public double GetElapsedTime(string key) => elapsedTimeDict.GetValueOrDefault(key, -1);

    public double GetFinishedTimerInfo(string logKey, bool clear)
    {
        var time = elapsedTimeDict.GetValueOrDefault(logKey);
        if (clear) elapsedTimeDict.Remove(logKey);
        return time;
    }

    /// <summary>Resets the stopwatches, but keeps their counts, the times of their parts and the marks.</summary>
    public void Clear()
    {
        startTimerDict.Clear();
        elapsedTimeDict.Clear();
        subStartTimerDict.Clear();
    }

    /// <summary>Returns all times for a report, including the parts of the named stopwatches.</summary>
    public Dictionary<string, object> GetTimesAsExtra(params IEnumerable<string> includeSubKeys)
    {
        var times = elapsedTimeDict.ToDictionary(time => time.Key, time => (object)time.Value);
        foreach (var key in includeSubKeys)
        {
            var parts = subElapsedTimeDict.Where(part => part.Key.StartsWith($"{key}.", StringComparison.Ordinal))
                .ToDictionary(part => part.Key[(key.Length + 1)..], part => part.Value);
            if (parts.Count == 0) continue;
            parts["_Total"] = parts.Values.Sum();
            parts["_FinishCount"] = finishCountDict.GetValueOrDefault(key);
            times[$"{key}_Details"] = parts;
        }
        if (timeStampDict.Count > 0) times["markedTimes"] = new Dictionary<string, double>(timeStampDict);
        return times;
    }
}
