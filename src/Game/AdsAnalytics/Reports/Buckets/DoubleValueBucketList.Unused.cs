namespace Dornapel.Game.AdsAnalytics;

/// <summary>Ranges with a result for each.</summary>
public sealed record DoubleValueBucketList(IReadOnlyList<ValueBucket> valueBucketLists, IReadOnlyList<int> returnValues)
{
    /// <summary>The result of the first range that contains the value. If there is none, the last result.</summary>
    public int GetBucketList(int value) => valueBucketLists.Zip(returnValues)
        .Where(pair => pair.First.IsValueInRange(value)).Select(pair => pair.Second).FirstOrDefault(returnValues[^1]);
}
