/*
 * Stores one chocolate box by its position, the way it lies and item amount.
 */
namespace Dornapel.Game.Levels.Data;

/// <summary>A box of chocolates.</summary>
public sealed class ChocolateBlockItemData
{
    public int positionX { get; set; }
    public int positionY { get; set; }
    public ChocolateType cakeType { get; set; }
    public int itemAmount { get; set; }
}
