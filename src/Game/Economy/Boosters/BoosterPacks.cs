using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Sells boosters to a player who has run out of them.</summary>
public sealed class BoosterPacks(Rewards rewards)
{
    /// <summary>The number of boosters in a pack.</summary>
    public const int Size = 3;

    /// <summary>
    /// Takes the price of a pack and grants its boosters. Returns null, and takes nothing, if the player has too few coins.
    /// </summary>
    public Granted? Buy(Booster booster) => rewards.Buy(booster.Price, [new(booster.Reward, Size)]);
}
