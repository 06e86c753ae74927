/*
 * Finds the reward that stands for a booster type, and counts or spends it in the player's
 * database.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.PowerUps;

/// <summary>The player's own boosters.</summary>
public sealed class PlayerBoosters(MyDB db, GameDelegates events) : IBoosterStock
{
    public int Count(Match3BoosterType type) => Booster.Of(type) is { } booster ? db.GetRewardData(booster.Reward) : 0;

    public bool IsUnlocked(Match3BoosterType type) => db.IsUnlocked(type);

    public bool Take(Match3BoosterType type)
    {
        // A type without a booster entry, or a failed spend, ends here, so the event is raised
        // only after a booster was paid.
        if (Booster.Of(type) is not { } booster || !db.Spend(booster.Reward, 1)) return false;
        events.RaiseOnMultipleBoosterUsed(type);
        return true;
    }
}
