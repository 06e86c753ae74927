namespace Dornapel.Game.Events.Framework;

/// <summary>Additional days of an event, only for months of a certain length.</summary>
/// <param name="ActiveMonths">The length of those months, from 28 to 31 days.</param>
public sealed record ActiveMonthDate(int ActiveMonths)
{
    public IReadOnlyList<int> DateList { get; init; } = [];

    public IReadOnlyList<int[]> DateIntervalList { get; init; } = [];
}
