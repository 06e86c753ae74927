/*
 * Stores one balloon pillar as its first square, length and direction.
 */
namespace Dornapel.Game.Levels.Data;

/// <summary>A pillar of balloons.</summary>
public sealed class PillerBalloonBlockData
{
    public int x { get; set; }
    public int y { get; set; }
    public int PillerLength { get; set; }
    public BlockDirection Direction { get; set; }
}
