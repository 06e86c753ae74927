namespace Dornapel.Game.Levels.Data;

/// <summary>The goals of many levels, for a designer's spreadsheet.</summary>
public sealed record LevelTargetData(IReadOnlyList<TargetData> data);
