using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A contest's table at one moment.</summary>
/// <param name="StartDate">Tells one group from the next.</param>
/// <param name="Rows">As they are stored: the player first.</param>
/// <param name="Sorted">The best first.</param>
/// <param name="IsTodaysData">Its period still runs.</param>
public sealed partial record Standings(
    long StartDate, IReadOnlyList<IContestRow> Rows, IReadOnlyList<IContestRow> Sorted, bool IsTodaysData)
{
    public IContestRow Player => Rows[0];

    /// <summary>What the player may claim now.</summary>
    public RewardList Prize { get; init; } = [];

    /// <summary>Nothing that happens from now on changes who is paid.</summary>
    public bool IsEventFinished { get; init; }

    public int BaseTime { get; init; }

    /// <summary>Whether a screen would show both alike.</summary>
    public bool LooksLike(Standings? other) =>
        (other?.StartDate, other?.IsTodaysData, other?.Prize.Count) == (StartDate, IsTodaysData, Prize.Count)
        && Rows.Select(row => (row.Gain, row.Rank)).SequenceEqual(other!.Rows.Select(row => (row.Gain, row.Rank)));
}
