using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Levels;

/// <summary>
/// A block as a designer writes it, whichever list of the stored form its kind belongs to. The letters on the board give its place and
/// length.
/// </summary>
public sealed class BlockSheet : SquareGroupBlockData
{
    /// <summary>Hits that open a bucket of kulfis.</summary>
    public int durability { get; set; } = 1;

    /// <summary>Where a line leads from its head.</summary>
    public BlockDirection Direction { get; set; }

    /// <summary>What a collector takes.</summary>
    public Match3TargetItemEnum targetType { get; set; }
}
