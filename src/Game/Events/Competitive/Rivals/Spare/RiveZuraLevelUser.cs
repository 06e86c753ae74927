namespace Dornapel.Game.Events.Competitive;

/// <summary>A row for a contest in a level of the season pass: that of a bonus level, with a place.</summary>
public sealed class RiveZuraLevelUser : BonusLevelUser, IContestRow
{
    public int Rank { get; set; }
}
