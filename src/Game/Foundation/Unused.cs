using System.Globalization;
using System.Text.Json;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

// Members that nothing calls. The rest of each class is in its own file.

public static partial class AwaitHelper
{
    /// <summary>Logs a failure, and throws it again.</summary>
    public static async Task<bool> TryCatch(this Task task, string context, Log log)
    {
        try
        {
            await task;
            return true;
        }
        catch (Exception e)
        {
            log.Error($"[AwaitHelper] Exception in {context}", e);
            throw;
        }
    }

    public static async Task<T> TryCatch<T>(this Task<T> task, string context, Log log)
    {
        await TryCatch((Task)task, context, log);
        return await task;
    }
}

public static partial class EventTally
{
    public static void ModifyCountToEventData(this List<EventCountData> list, string name, int count) =>
        list.Entry(name).Event_Count = count;
}

public sealed partial class GameConfigManager
{
    /// <summary>Returns a new list every time, which the caller may change.</summary>
    public List<T> GetListConfiguration<T>(string name, IEnumerable<T> defaultValue) =>
        GetJsonConfiguration<List<T>>(name, [.. defaultValue]);
}

public sealed partial class Globalvariables
{
    public const uint VersionNumberStatic = 2;
}

public static partial class LumoExtensionsMethods
{
    public static bool ParseBoolean(this string? text, bool defaultValue = false) => text?.Trim().ToLowerInvariant() switch
    {
        "true" or "yes" => true,
        "false" or "no" => false,
        _ => defaultValue,
    };

    public static bool IsApproximately(this float a, float b, float tolerance) => Math.Abs(a - b) < tolerance;

    /// <summary>Returns a random sample in the list's order, or the whole list if it is too short.</summary>
    public static IReadOnlyList<T> SelectSample<T>(this IReadOnlyList<T> list, int sampleCount, Dice dice)
    {
        if (list.Count < sampleCount) return list;
        var sample = new List<T>();
        for (var i = 0; sample.Count < sampleCount; i++)
        {
            var itemsLeft = list.Count - i;
            var stillNeeded = sampleCount - sample.Count;
            if (dice.Next() * itemsLeft <= stillNeeded) sample.Add(list[i]);
        }
        return sample;
    }

    /// <summary>Turns weights into running totals, in place.</summary>
    public static void ConvertToWeightedArray(this IList<int> weights)
    {
        for (var i = 1; i < weights.Count; i++) weights[i] += weights[i - 1];
    }

    /// <summary>Does the same as <see cref="Dice.PickWeighted"/>, but takes the running totals of the weights.</summary>
    public static int GetRandomWeightedIndex(this IReadOnlyList<int> totals, Dice dice)
    {
        var weights = totals.Select((total, i) => i == 0 ? total : total - totals[i - 1]);
        return dice.PickWeighted([.. weights]);
    }

    public static int GetRandomSeed(this Dice dice) => dice.Next(100_000);

    public static Moment CallAfterNFrame(this Clock clock, int frameCount, Action callback, Life? life = null) =>
        clock.After(frameCount * Clock.Frame, callback, life);

    /// <summary>The names from the root down to the node, as in "Panels/Shop/Close".</summary>
    public static string GetHierarchyPath(this Node node)
    {
        var name = node.Name != "" ? node.Name : node.GetType().Name;
        return node.Parent is { } parent ? $"{parent.GetHierarchyPath()}/{name}" : name;
    }
}

public sealed partial class RemoteConfiguration
{
    public bool CanShowStartingInterstialAd => Values.GetBoolConfiguration("InterstialAdAtStartConfig", true);
    public bool CanShowStartingInterstialAdFirstTime => Values.GetBoolConfiguration("InterstialAdAtStartFirstTimeConfig", true);
    public bool isStartingFlowAvalible => Values.GetBoolConfiguration("StartingFlowConfig", false);
}

public partial record RewardDataScriptable
{
    /// <summary>Null if the index is outside the list.</summary>
    public RewardDataType? Item(int index) => index >= 0 && index < giveRewards.Count ? giveRewards[index] : null;
}

public static partial class TimeUtils
{
    public static long DateTimeToMilliseconds(DateTime time) => (long)Math.Round((time - DateTime.UnixEpoch).TotalMilliseconds);
    public static DateTime MillisecondsToDateTime(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);
}

public static partial class TimerTexts
{
    /// <summary>Formats two numbers, such as minutes and seconds, as in 05:09.</summary>
    public static string FormatDuration(int large, int small) => $"{large:D2}:{small:D2}";
}

public sealed partial class Timestamp
{
    public DateTime GetServerDateTime => TimeUtils.SecondsToDateTime(GetServerTimeInSeconds);
}

public static partial class Utils
{
    /// <summary>Reads "31/12/2025 23:59:00"; any other text means now.</summary>
    public static DateTime GetDateTimeParse(string? text, Timestamp clock) =>
        DateTime.TryParseExact(text, "dd/MM/yyyy HH:mm:ss", CultureInfo.InvariantCulture, DateTimeStyles.None, out var time)
            ? time
            : clock.GetServerDateTime;
}
