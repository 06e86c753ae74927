namespace Dornapel.Game.Economy;

/// <summary>Stores which of the four levels with a new booster the player has reached.</summary>
public sealed class BoosterUnlockCondition(GameRoot game)
{
    private const int StoredWhenReached = 4;
    private const int HighestLevel = 500;

    private static readonly (int Level, string Key, int Booster)[] Levels =
        [(10, "HammerUnlocked", 2), (13, "BoxingGloveUnlocked", 4), (17, "AnvilUnlocked", 3), (20, "ShuffleUnlocked", 9)];

    /// <summary>Returns the id of the level's booster on the first call for that level, and otherwise 0.</summary>
    public int GetUnlockedBooster(int lastUnlockedlevelNo)
    {
        var (_, key, booster) = Levels.FirstOrDefault(row => row.Level == lastUnlockedlevelNo);
        if (booster == 0 || game.SPrefs.GetInt(key) != 0) return 0;
        game.SPrefs.SetInt(key, StoredWhenReached);
        return booster;
    }

    public void checkBoosterUnclock()
    {
        var booster = GetUnlockedBooster(Math.Min(game.MyDB.CurrentLevel + 1, HighestLevel));
        if (booster != 0) game.Log.Info("Unlocked new booster panel");
    }
}
