using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Sells boosters to a player who has run out of them.</summary>
public sealed class BoosterPacks(Rewards rewards)
{
    /// <summary>How many come at once.</summary>
    public const int Size = 3;

    /// <summary>Takes the coins and gives the boosters. Null, and nothing is taken, when there are too few coins.</summary>
    public Granted? Buy(Booster booster) => rewards.Buy(booster.Price, [new(booster.Reward, Size)]);
}
