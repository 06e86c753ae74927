using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Levels;

/// <summary>Which level the player plays next. Whenever that changes, its newest form is fetched ahead.</summary>
public sealed partial class MyMockScoreManager(MyDB db, SPrefs prefs, LoadLevelFromScriptable levels)
{
    /// <summary>A player who has none yet is at the first from now on.</summary>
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

    /// <summary>For testers.</summary>
    public void SetLevelCheat(int number)
    {
        db.SetLevel(number);
        FetchNext();
    }

    private void FetchNext() => prefs.AfterWrite(() => levels.Downloads?.FatchLevel(db.CurrentLevel));
}
