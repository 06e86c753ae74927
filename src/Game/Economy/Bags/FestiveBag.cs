using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>A bag that can be opened every few levels. A player who has missed several bags still gets only one.</summary>
public sealed class FestiveBag(GameRoot game, FestiveBagData data)
{
    private const int FirstTarget = 25;

    /// <summary>The level at which the bag opens. The stored target is one level later.</summary>
    public int OpensAt => Math.Max(2, game.SPrefs.GetInt(DBKeys.SantaBagTargetLevel, FirstTarget) - 1);

    public bool CanOpen => Level >= OpensAt;

    private int Level => game.MyDB.CurrentLevel;

    /// <summary>Returns 1 for the bag of level 24, 2 for that of level 34, and so on.</summary>
    public static int GetRewardNumberByLevel(int level) => (level - 14) / 10;

    /// <summary>
    /// Returns the target to store next. If the bag can be opened now, this skips the targets that the player has already passed.
    /// </summary>
    public int GetSantaNextTarget()
    {
        var currentTarget = OpensAt + 1;
        if (!CanOpen) return currentTarget;
        var passedTargets = (Level - OpensAt) / data.SantaBagLevelGap + 1;
        return currentTarget + passedTargets * data.SantaBagLevelGap;
    }

    /// <summary>Grants what is in the bag. Returns null if it can't be opened yet.</summary>
    public Granted? Open()
    {
        var bagNumber = Math.Clamp(GetRewardNumberByLevel(Level), 1, data.Bags.Count);
        return game.Rewards.Claim(
            data.Bags[bagNumber - 1],
            () => CanOpen,
            () => game.SPrefs.SetInt(DBKeys.SantaBagTargetLevel, GetSantaNextTarget()));
    }
}
