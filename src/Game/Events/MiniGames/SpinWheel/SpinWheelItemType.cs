namespace Dornapel.Game.Events.MiniGames;

/// <summary>The content of a slot. Each pays the reward of the same name, except for the jackpot.</summary>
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
