namespace Dornapel.Game.Foundation;

/// <summary>The kinds of reward. The amount of an unlimited kind is in minutes.</summary>
public enum RewardTypes
{
    None = -1,
    Star = 0,
    TapBreaker = 1,
    CrossCutter = 2,
    GasBurst = 3,
    PowerGlove = 4,
    Coin = 5,
    FlyingWhisk = 6,
    TNTAndKnife = 7,
    MagicBowl = 8,
    Unlimited_Life = 9,
    Unlimited_TNTAndKnife = 10,
    Unlimited_FlyingWhisk = 11,
    Unlimited_MagicBowl = 12,
    Life = 13,
    CoinBunch = 14,
    Jackpot = 15,
    Coal = 16,
}
