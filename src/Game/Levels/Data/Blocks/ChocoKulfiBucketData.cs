/*
 * Stores one ice cream bucket by its position, item amount and durability.
 */
namespace Dornapel.Game.Levels.Data;

/// <summary>A bucket of ice cream.</summary>
public sealed class ChocoKulfiBucketData
{
    public int positionX { get; set; }
    public int positionY { get; set; }
    public int itemAmount { get; set; }
    public int durability { get; set; }
}
