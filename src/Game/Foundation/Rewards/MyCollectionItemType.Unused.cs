/*
 * Numbers the kinds explicitly, so that reordering the lines changes no value; 13 to 49 belong to
 * no kind.
 */
namespace Dornapel.Game.Foundation;

/// <summary>The kinds of <see cref="MyCollectionItem"/>.</summary>
public enum MyCollectionItemType
{
    None = 0,
    Coins = 1,
    Hammer = 2,
    ThunderBooster = 3,
    GunBooster = 4,
    Rocket = 5,
    Bomb = 6,
    Vexo_DancingBall = 7,
    Extra5Moves = 8,
    MagicWand = 9,
    UserType = 10,
    Stars = 11,
    Life = 12,
    PaintBrush = 50,
}
