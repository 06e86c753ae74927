using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Levels;

/// <summary>How the player's last plays went, and whether the next one should be kinder.</summary>
public sealed class MyMatch3LevelResultTracker(SPrefs prefs, MyDB db, GameConfigManager settings, TrustedCalendar calendar)
{
    private const int MaximumResultCount = 10;
    private const int PatienceInTries = 24;
    private const int ManyMoves = 6;
    private const int ManyLosses = 3;

    private const string TryCountKey = "TriesSinceLastWin";
    private const string LastWinKey = "LastWinTime";

    /// <summary>The last plays of this run, the oldest first.</summary>
    public IReadOnlyList<Match3LevelResultData> AllResults => results;

    /// <summary>Plays that counted since the last win.</summary>
    public int TotalTryCount => prefs.GetInt(TryCountKey);

    private readonly List<Match3LevelResultData> results = [];

    /// <summary>
    /// A player who has been stuck for long, or away for days, gets a kinder board.
    /// </summary>
    public bool IsEasyModeAvailable =>
        db.CurrentLevel >= settings.GetIntConfiguration("EasyMode.minLevel", 30)
        && (TotalTryCount > PatienceInTries || Now >= prefs.GetInt(LastWinKey) + settings.GetIntConfiguration("EasyMode.lastWinMargin", 259200));

    private int Now => (int)(calendar.Now - DateTime.UnixEpoch).TotalSeconds;

    public void IncreaseTryCount() => prefs.SetInt(TryCountKey, TotalTryCount + 1);

    public void OnMatch3LevelEnd(Match3LevelResultData result)
    {
        results.Add(result);
        if (results.Count > MaximumResultCount) results.RemoveAt(0);
        if (result.LevelResult != LevelResultType.Win) return;
        prefs.InOneWrite(() =>
        {
            prefs.SetInt(LastWinKey, Now);
            prefs.SetInt(TryCountKey, 0);
        });
    }

    public Match3LevelResultType GetPlayPerformance()
    {
        if (results.Count == 0) return Match3LevelResultType.None;
        return results[^1] switch
        {
            { LevelResult: LevelResultType.Win, MovesRemaining: 0 } => Match3LevelResultType.LastMoveWin,
            { LevelResult: LevelResultType.Win, MovesRemaining: >= ManyMoves } => Match3LevelResultType.EasyWin,
            { LevelResult: LevelResultType.Win } => Match3LevelResultType.Win,
            { LevelResult: LevelResultType.Lose } => GetLoseStreak >= ManyLosses ? Match3LevelResultType.LosesInRow : Match3LevelResultType.Lose,
            _ => Match3LevelResultType.Quit,
        };
    }

    public int GetWinStreak => Enumerable.Reverse(results).TakeWhile(result => result.LevelResult == LevelResultType.Win).Count();

    public int GetLoseStreak => Enumerable.Reverse(results).TakeWhile(result => result.LevelResult != LevelResultType.Win).Count();

    /// <summary>How often a level was lost of late.</summary>
    public int GetLevelFailCount(int level) =>
        Enumerable.Reverse(results).TakeWhile(result => result.ResultLevel >= level)
            .Count(result => result.ResultLevel == level && result.LevelResult == LevelResultType.Lose);
}
