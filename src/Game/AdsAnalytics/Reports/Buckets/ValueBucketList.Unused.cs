using System.Globalization;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Ranges that turn a number into a class for a report.</summary>
public sealed record ValueBucketList(IReadOnlyList<ValueBucket> valueBucketLists)
{
    /// <summary>From a table with a range in each line: its two ends, with a tab between them.</summary>
    public static ValueBucketList ExtractValueData(string valueDataToExtract) => new(
    [
        .. from line in valueDataToExtract.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries)
           let ends = line.Split('\t')
           select new ValueBucket(int.Parse(ends[0], CultureInfo.InvariantCulture), int.Parse(ends[1], CultureInfo.InvariantCulture)),
    ]);

    /// <summary>The number of the first range that holds the value, from 1; of the last when none does.</summary>
    public int GetBucketList(int value) =>
        Math.Min(valueBucketLists.TakeWhile(bucket => !bucket.IsValueInRange(value)).Count() + 1, valueBucketLists.Count);
}
