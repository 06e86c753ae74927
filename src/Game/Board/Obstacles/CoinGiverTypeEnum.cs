namespace Dornapel.Game.Board;

/// <summary>The source of a coin. Each special sweet has the same number as in <see cref="DropItemType"/>.</summary>
public enum CoinGiverTypeEnum
{
    None = 0,
    Bomb = 100,
    RocketHorizontal = 200,
    RocketVertical = 300,
    MultiColorBooster = 400,
    Propeller = 500,
    MoneyBank = 600,
    Chest = 700,
}
