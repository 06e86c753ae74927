namespace Dornapel.Game.Events.MiniGames;

/// <summary>What a slot holds. But for the jackpot, each pays the reward of its name.</summary>
public enum SpinWheelItemType
{
    None = 0,
    Jackpot = 1,
    Coin = 2,
    TapBreaker = 3,
    PowerGlove = 4,
    FlyingWhisk = 5,
    MagicBowl = 6,
    TNTAndKnife = 7,
    GasBurst = 8,
    CrossCutter = 9,
    Unlimited_Life = 10,
}
