namespace Dornapel.Game.Events.Framework;

/// <summary>Further days of an event, for the months of one length only.</summary>
/// <param name="ActiveMonths">From 28 to 31 days.</param>
public sealed record ActiveMonthDate(int ActiveMonths)
{
    public IReadOnlyList<int> DateList { get; init; } = [];

    public IReadOnlyList<int[]> DateIntervalList { get; init; } = [];
}
