using System.Globalization;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Ranges that group numbers for a report.</summary>
public sealed record ValueBucketList(IReadOnlyList<ValueBucket> valueBucketLists)
{
    /// <summary>Reads a table with a range on each line: its two ends, separated by a tab.</summary>
    public static ValueBucketList ExtractValueData(string valueDataToExtract) => new(
    [
        .. from line in valueDataToExtract.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries)
           let ends = line.Split('\t')
           select new ValueBucket(int.Parse(ends[0], CultureInfo.InvariantCulture), int.Parse(ends[1], CultureInfo.InvariantCulture)),
    ]);

    /// <summary>The number of the first range that contains the value, counted from 1. If there is none, that of the last range.</summary>
    public int GetBucketList(int value) =>
        Math.Min(valueBucketLists.TakeWhile(bucket => !bucket.IsValueInRange(value)).Count() + 1, valueBucketLists.Count);
}
