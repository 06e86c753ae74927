namespace Dornapel.Game.Events.Competitive;

/// <summary>A row for a contest in a level of the season pass. It adds a rank to the row of a bonus level.</summary>
public sealed class RiveZuraLevelUser : BonusLevelUser, IContestRow
{
    public int Rank { get; set; }
}
