using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The table of a contest at one moment.</summary>
/// <param name="StartDate">The start of the group in ticks, which identifies the group.</param>
/// <param name="Rows">The rows in their stored order, with the player first.</param>
/// <param name="Sorted">The rows by place.</param>
/// <param name="IsTodaysData">Whether the contest's period is still running.</param>
public sealed partial record Standings(
    long StartDate, IReadOnlyList<IContestRow> Rows, IReadOnlyList<IContestRow> Sorted, bool IsTodaysData)
{
    public IContestRow Player => Rows[0];

    /// <summary>The prize that the player can claim now.</summary>
    public RewardList Prize { get; init; } = [];

    /// <summary>Whether it is settled who gets a prize.</summary>
    public bool IsEventFinished { get; init; }

    /// <inheritdoc cref="EventUserClass{TRow}.BaseTime"/>
    public int BaseTime { get; init; }

    /// <summary>Whether a screen would show this table and the other one the same way.</summary>
    public bool LooksLike(Standings? other) =>
        other is not null
        && other.StartDate == StartDate
        && other.IsTodaysData == IsTodaysData
        && other.Prize.Count == Prize.Count
        && other.Rows.Select(row => (row.Gain, row.Rank)).SequenceEqual(Rows.Select(row => (row.Gain, row.Rank)));
}
