using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Levels;

/// <summary>
/// A block as a designer writes it. All kinds have the same form here. The letters on the board give the block's place and length.
/// </summary>
public sealed class BlockSheet : SquareGroupBlockData
{
    /// <summary>The number of hits that open a bucket of kulfis.</summary>
    public int durability { get; set; } = 1;

    /// <summary>For a block that is a line of squares: the direction in which it leads away from its head.</summary>
    public BlockDirection Direction { get; set; }

    /// <summary>The goal whose items a collector takes.</summary>
    public Match3TargetItemEnum targetType { get; set; }
}
