namespace Dornapel.Game.Board;

/// <summary>What a coin came from. The special sweets have the numbers of their drops.</summary>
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
