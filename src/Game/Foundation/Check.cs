namespace Dornapel.Game.Foundation;

/// <summary>The faults that the figures of most offers and gifts can have.</summary>
public static class Check
{
    /// <summary>A list that is too short, and whatever is wrong with its entries.</summary>
    public static IEnumerable<string> Each<T>(
        IReadOnlyList<T> list, string place, Func<T, string, IEnumerable<string>> faults, int least = 1)
    {
        if (list.Count < least) yield return $"{place}: the list has {list.Count} entries. Write {least} or more.";
        foreach (var (i, entry) in list.Index())
        {
            var at = $"{place}, entry {i + 1}";
            foreach (var fault in entry is null ? [$"{at}: it is empty. Fill it in, or take it out."] : faults(entry, at))
                yield return fault;
        }
    }

    public static IEnumerable<string> Each(IReadOnlyList<RewardList> lists, string place, int least = 1) =>
        Each(lists, place, (list, at) => list.Faults(at), least);

    public static IEnumerable<string> AtLeast(double number, double least, string place) =>
        number >= least ? [] : [$"{place}: {number} is too little. Write {least} or more."];

    /// <summary>For a time, which must fit into the calendar.</summary>
    public static IEnumerable<string> Within(double number, double least, double most, string place) =>
        number <= most ? AtLeast(number, least, place) : [$"{place}: {number} is too much. Write {most} or less."];
}
