using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>A bag that opens every few levels. However far the player has gone beyond its level, there is one bag.</summary>
public sealed class FestiveBag(GameRoot game, FestiveBagData data)
{
    private const int FirstTarget = 25;

    /// <summary>The level at which it opens: the one before the stored target.</summary>
    public int OpensAt => Math.Max(2, game.SPrefs.GetInt(DBKeys.SantaBagTargetLevel, FirstTarget) - 1);

    public bool CanOpen => Level >= OpensAt;

    private int Level => game.MyDB.CurrentLevel;

    public static int GetRewardNumberByLevel(int level) => (level - 14) / 10;

    public int GetSantaNextTarget() =>
        OpensAt + 1 + (CanOpen ? ((Level - OpensAt) / data.SantaBagLevelGap + 1) * data.SantaBagLevelGap : 0);

    public Granted? Open() => game.Rewards.Claim(
        data.Bags[Math.Clamp(GetRewardNumberByLevel(Level), 1, data.Bags.Count) - 1],
        () => CanOpen,
        () => game.SPrefs.SetInt(DBKeys.SantaBagTargetLevel, GetSantaNextTarget()));
}
