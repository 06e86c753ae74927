/*
 * Stores one line of cartons as its first square, length and direction.
 */
namespace Dornapel.Game.Levels.Data;

/// <summary>A line of cartons.</summary>
public sealed class BlueCartoonBlockData
{
    public int x { get; set; }
    public int y { get; set; }
    public int BlueCartoonLength { get; set; }
    public BlockDirection Direction { get; set; }
}
