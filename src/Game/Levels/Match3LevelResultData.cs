namespace Dornapel.Game.Levels;

/// <summary>The end of one play.</summary>
public readonly record struct Match3LevelResultData(LevelResultType LevelResult, int MovesRemaining, int TotalLevelMoves, int ResultLevel);
