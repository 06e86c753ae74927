/*
 * Changes the lists in place: each public method gets its entry through FindOrAdd, which appends a
 * missing one, and then updates it. Names and kinds thus stay unique as long as entries are added
 * only here.
 */
namespace Dornapel.Game.Foundation;

/// <summary>Adds up counts in lists that have one entry for each name or kind of reward.</summary>
public static partial class EventTally
{
    public static void AddCountToEventData(this List<EventCountData> list, string name) => list.IncrementEventData(name, 1);

    public static void IncrementEventData(this List<EventCountData> list, string name, int increment) =>
        list.Entry(name).Event_Count += increment;

    public static void ReplaceIfGreaterThenEventData(this List<EventCountData> list, string name, int count)
    {
        // Starting at the count rather than 0 keeps a first count below zero: -3 is stored as -3.
        var entry = list.Entry(name, initialCount: count);
        entry.Event_Count = Math.Max(entry.Event_Count, count);
    }

    public static void AddLevelToEventData(this List<EventLevelData> list, string name, int level, bool canReplace)
    {
        var entry = list.FindOrAdd(entry => entry.Event_Name == name, () => new() { Event_Name = name, Level = level });
        // Without canReplace, the first level stays: 5, then 9, leaves 5. With it, the latest
        // wins, even if lower.
        if (canReplace) entry.Level = level;
    }

    public static void AddRewardsToRewardsCountData(this List<RewardsCollectData> list, params IEnumerable<RewardDataType> rewards)
    {
        foreach (var (kind, amount) in rewards)
        {
            // A kind that occurs twice in the rewards finds its entry again, so 10 and 5 add 15.
            list.FindOrAdd(entry => entry.Reward_Type == kind, () => new() { Reward_Type = kind }).Amount += amount;
        }
    }

    private static EventCountData Entry(this List<EventCountData> list, string name, int initialCount = 0) =>
        list.FindOrAdd(entry => entry.Event_Name == name, () => new() { Event_Name = name, Event_Count = initialCount });

    private static T FindOrAdd<T>(this List<T> list, Predicate<T> isMatch, Func<T> create)
    {
        // If a list already holds duplicates, only the first is found and updated.
        var index = list.FindIndex(isMatch);
        if (index >= 0) return list[index];
        var entry = create();
        list.Add(entry);
        return entry;
    }
}
