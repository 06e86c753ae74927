namespace Dornapel.Game.AdsAnalytics;

/// <summary>Ranges, each with an answer of its own.</summary>
public sealed record DoubleValueBucketList(IReadOnlyList<ValueBucket> valueBucketLists, IReadOnlyList<int> returnValues)
{
    /// <summary>The answer of the first range that holds the value; the last answer when there is no such range or answer.</summary>
    public int GetBucketList(int value) => valueBucketLists.Zip(returnValues)
        .Where(pair => pair.First.IsValueInRange(value)).Select(pair => pair.Second).FirstOrDefault(returnValues[^1]);
}
