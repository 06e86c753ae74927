/*
 * Stores one line of saws as its first square, length and direction.
 */
namespace Dornapel.Game.Levels.Data;

/// <summary>A line of saws.</summary>
public sealed class WoodCutterBlockData
{
    public int x { get; set; }
    public int y { get; set; }
    public int CutterLength { get; set; }
    public BlockDirection Direction { get; set; }
}
