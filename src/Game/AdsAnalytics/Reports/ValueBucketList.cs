using System.Globalization;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Ranges, both ends included, that turn a number into a class for a report.</summary>
public sealed record ValueBucketList(IReadOnlyList<(int LowerRange, int UpperRange)> Buckets)
{
    /// <summary>From a table with a range in each line: its two ends, with a tab between them.</summary>
    public static ValueBucketList ExtractValueData(string table) => new(
    [
        .. from line in table.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries)
           let ends = line.Split('\t')
           select (int.Parse(ends[0], CultureInfo.InvariantCulture), int.Parse(ends[1], CultureInfo.InvariantCulture)),
    ]);

    /// <summary>The number of the first range that holds the value, from 1; of the last when none does.</summary>
    public int GetBucketList(int value) => Math.Min(PlaceOf(value) + 1, Buckets.Count);

    /// <summary>The answer at the place of that range; the last answer when there is no such range or answer.</summary>
    public int GetBucketList(int value, IReadOnlyList<int> returnValues) =>
        PlaceOf(value) is var place && place < Math.Min(Buckets.Count, returnValues.Count) ? returnValues[place] : returnValues[^1];

    private int PlaceOf(int value) => Buckets.TakeWhile(bucket => value < bucket.LowerRange || value > bucket.UpperRange).Count();
}
