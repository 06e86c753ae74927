using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Levels;

/// <summary>
/// Stores which level the player plays next. Whenever that changes, the level's newest version is downloaded ahead of time.
/// </summary>
public sealed partial class MyMockScoreManager(MyDB db, SPrefs prefs, LoadLevelFromScriptable levels)
{
    /// <summary>The player's level. A new player starts at 1.</summary>
    public int GetLevel()
    {
        if (db.GetIntData(DBKeys.Level) < 1) db.SETDATA(DBKeys.Level, 1);
        return db.CurrentLevel;
    }

    public void IncreaseAndCommitLevel()
    {
        db.SETDATA(DBKeys.Level, db.CurrentLevel + 1);
        FetchNext();
    }

    /// <summary>For testers: sets the level that the player plays next.</summary>
    public void SetLevelCheat(int number)
    {
        db.SetLevel(number);
        FetchNext();
    }

    private void FetchNext() => prefs.AfterWrite(() => levels.Downloads?.FatchLevel(db.CurrentLevel));
}
