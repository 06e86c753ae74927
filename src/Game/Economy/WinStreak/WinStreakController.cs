using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>
/// Counts the levels won in a row. During a level the streak is set aside. It comes back after a win, or when the level doesn't count.
/// So closing the game during a level ends the streak.
/// </summary>
public sealed class WinStreakController(MyDB db) : ILevelListener
{
    private const int FirstLevel = Globalvariables.ShowInStreakAfterLevel;
    private const int MinShownStreak = 5;
    private const string PutAsideKey = "OnLevelStartWinStreak";

    public int GetWinStreak => db.GetIntData(DBKeys.levelWinStreakCount);

    public int GetLevelStartWinStreak => db.GetIntData(PutAsideKey);

    public int Best => db.GetIntData(DBKeys.highestLevelWinStreakCount);

    /// <summary>Whether the streak is long enough to be shown.</summary>
    public bool topActive => IsLong(GetWinStreak);

    /// <summary>The streak that ends unless the player wins the current level, or 0 if it is too short to be shown.</summary>
    public int AtStake => IsLong(GetLevelStartWinStreak) ? GetLevelStartWinStreak : 0;

    public void ResetWinStreak() => db.SETDATA(DBKeys.levelWinStreakCount, 0);

    public void OnLevelStart()
    {
        db.SETDATA(PutAsideKey, GetWinStreak);
        ResetWinStreak();
    }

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

    private bool IsLong(int streak) => streak >= MinShownStreak && db.CurrentLevel >= FirstLevel;
}
