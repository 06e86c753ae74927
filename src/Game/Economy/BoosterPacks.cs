using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Sells boosters to a player who has run out of them.</summary>
public sealed class BoosterPacks(MyDB db, SPrefs prefs)
{
    /// <summary>How many come at once.</summary>
    public const int Size = 3;

    /// <summary>Takes the coins and gives the boosters. False, and nothing is taken, when there are too few coins.</summary>
    public bool Buy(Match3BoosterType type)
    {
        var booster = Booster.Of(type) ?? throw new ArgumentException($"{type} is not for sale.", nameof(type));
        var isBought = false;
        prefs.InOneWrite(() =>
        {
            isBought = db.Spend(RewardTypes.Coin, booster.Price);
            if (isBought) db.Grant(booster.Reward, Size);
        });
        return isBought;
    }
}
