namespace Dornapel.Game.Foundation;

/// <summary>Checks for the figures of many features.</summary>
public static class Check
{
    /// <summary>Reports a list that is too short, and the faults of its entries.</summary>
    public static IEnumerable<string> Each<T>(
        IReadOnlyList<T> list, string place, Func<T, string, IEnumerable<string>> faults, int min = 1)
    {
        if (list.Count < min) yield return $"{place}: the list has {list.Count} entries. Write {min} or more.";
        foreach (var (i, entry) in list.Index())
        {
            var at = $"{place}, entry {i + 1}";
            var entryFaults = entry is null ? [$"{at}: it is empty. Fill it in, or take it out."] : faults(entry, at);
            foreach (var fault in entryFaults) yield return fault;
        }
    }

    public static IEnumerable<string> Each(IReadOnlyList<RewardList> lists, string place, int min = 1) =>
        Each(lists, place, (list, at) => list.Faults(at), min);

    public static IEnumerable<string> AtLeast(double number, double min, string place) =>
        number >= min ? [] : [$"{place}: {number} is too little. Write {min} or more."];

    /// <summary>Reports a number outside its limits. Times need an upper limit, because they must fit into the calendar.</summary>
    public static IEnumerable<string> Within(double number, double min, double max, string place) =>
        number <= max ? AtLeast(number, min, place) : [$"{place}: {number} is too much. Write {max} or less."];
}
