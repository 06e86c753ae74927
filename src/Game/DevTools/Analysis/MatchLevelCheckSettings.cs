using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>What is played to learn about a level, and how often.</summary>
public sealed record MatchLevelCheckSettings(CandyLevelData Level, int LevelNo)
{
    public CandyLevelTypeEnum LevelType { get; init; } = CandyLevelTypeEnum.MainUser;

    public AIAgentKind Agent { get; init; } = AIAgentKind.SemiProfessional;

    public int AIautoPlayRepeatAmount { get; init; } = 1;

    /// <summary>The seed of the first play; each further one takes the next.</summary>
    public ulong Seed { get; init; } = 1;

    /// <summary>The moves of each play; 0: the level's own.</summary>
    public int MaximumMoves { get; init; }
}
