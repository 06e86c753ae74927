using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>A rectangular block, given by two corners, that takes a number of items of one kind.</summary>
public sealed partial class CandyCollectorBlockData
{
    public int primaryX { get; set; }
    public int primaryY { get; set; }
    public int secondaryX { get; set; }
    public int secondaryY { get; set; }
    public Match3TargetItemEnum targetType { get; set; }
    public int amount { get; set; }
}
