using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Levels won in a row. The streak is put aside during a level, so any end but a win ends it, closing the game too.</summary>
public sealed class WinStreakController(MyDB db) : ILevelListener
{
    private const int FirstLevel = Globalvariables.ShowInStreakAfterLevel;
    private const int ShownFrom = 5;
    private const string PutAsideKey = "OnLevelStartWinStreak";

    public int GetWinStreak => db.GetIntData(DBKeys.levelWinStreakCount);

    public int GetLevelStartWinStreak => db.GetIntData(PutAsideKey);

    public int Best => db.GetIntData(DBKeys.highestLevelWinStreakCount);

    /// <summary>It is long enough to be shown.</summary>
    public bool topActive => IsLong(GetWinStreak);

    /// <summary>The streak that ends unless the running level is won; 0 while it is too short to be shown.</summary>
    public int AtStake => IsLong(GetLevelStartWinStreak) ? GetLevelStartWinStreak : 0;

    public void ResetWinStreak() => db.SETDATA(DBKeys.levelWinStreakCount, 0);

    public void OnLevelStart()
    {
        db.SETDATA(PutAsideKey, GetWinStreak);
        ResetWinStreak();
    }

    /// <param name="level">The one that was won.</param>
    public void OnLevelWin(int level)
    {
        if (level < FirstLevel) return;
        db.SETDATA(DBKeys.levelWinStreakCount, GetLevelStartWinStreak + 1);
        if (GetWinStreak > Best) db.SETDATA(DBKeys.highestLevelWinStreakCount, GetWinStreak);
    }

    void ILevelListener.LevelStarted(int level) => OnLevelStart();

    void ILevelListener.LevelEnded(LevelOutcome outcome)
    {
        if (outcome.IsWon) OnLevelWin(outcome.Level);
    }

    void ILevelListener.LevelVoided() => db.SETDATA(DBKeys.levelWinStreakCount, GetLevelStartWinStreak);

    private bool IsLong(int streak) => streak >= ShownFrom && db.CurrentLevel >= FirstLevel;
}
