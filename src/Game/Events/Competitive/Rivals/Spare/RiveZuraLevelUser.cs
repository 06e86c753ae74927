namespace Dornapel.Game.Events.Competitive;

/// <summary>The player or a rival in a season pass contest with ranks.</summary>
public sealed class RiveZuraLevelUser : BonusLevelUser, IContestRow
{
    public int Rank { get; set; }
}
