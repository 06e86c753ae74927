using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Levels;

/// <summary>
/// Tracks the player's last plays, and decides whether the next board should be easier. The results aren't stored, so after every start of
/// the game, the boards from EasyMode.minLevel on are easy until the first win.
/// </summary>
public sealed partial class MyMatch3LevelResultTracker(MyDB db, GameConfigManager settings, Vexo_ServerTimeCheckController calendar)
{
    private const int MaximumResultCount = 10;
    private const int MaxTriesBeforeHelp = 24;
    private const int ManyMoves = 6;
    private const int ManyLosses = 3;
    private const int SecondsInThreeDays = 3 * 24 * 60 * 60;

    /// <summary>The last plays since the start of the game, the oldest first.</summary>
    public IReadOnlyList<Match3LevelResultData> GetAllResults => allResults;

    /// <summary>The number of plays since the last win. A play counts from its first move.</summary>
    public int TotalTryCount { get; private set; }

    /// <summary>The time of the last win, in seconds since the start of 1970; 0 before the first win.</summary>
    public int Get_LastWinTime { get; private set; }

    /// <summary>No board is made harder behind the player's back.</summary>
    public bool IsHardModeAvailable => false;

    /// <summary>How much easier or harder the next play will be than the level was designed.</summary>
    public LevelDifficultyAdjustment Adjustment =>
        new(IsEasyModeAvailable, IsHardModeAvailable, IsHardModeAvailable ? GetHardnessFactor() : 0);

    /// <summary>A player who has been stuck for long, or away for days, gets an easier board.</summary>
    public bool IsEasyModeAvailable =>
        db.CurrentLevel >= settings.GetIntConfiguration("EasyMode.minLevel", 30)
        && (TotalTryCount > MaxTriesBeforeHelp
            || Now - Get_LastWinTime >= settings.GetIntConfiguration("EasyMode.lastWinMargin", SecondsInThreeDays));

    // From 2038 on, this is always int.MaxValue.
    private int Now => (int)(calendar.Now - DateTime.UnixEpoch).TotalSeconds;

    private readonly List<Match3LevelResultData> allResults = [];

    public void Increase_TryCount() => TotalTryCount++;

    public void Reset_TryCount() => TotalTryCount = 0;

    public void RegisterLevelWinTime() => SetEasy_Mode(Now);

    /// <summary>Sets the time of the last win. With 0, the next boards are easier.</summary>
    public void SetEasy_Mode(int lastWinTime = 0) => Get_LastWinTime = lastWinTime;

    /// <summary>For testers: adds wins to the list of the last plays.</summary>
    public void SetHard_Mode()
    {
        for (var i = 0; i < settings.GetIntConfiguration("HardMode.lastNWin", 5); i++)
            Remember(new(LevelResultType.Win, MovesRemaining: 5, TotalLevelMoves: 10, db.CurrentLevel));
    }

    /// <summary>How well the last plays went. Newer plays weigh more, and the oldest never counts.</summary>
    public int GetHardnessFactor()
    {
        var resultCount = settings.GetIntConfiguration("HardMode.lastN", 5);
        var factor = 0;
        foreach (var (age, result) in GetAllResults.Skip(1).Reverse().Take(resultCount).Index())
            factor += (resultCount - age) * ScoreOf(result.LevelResult);
        return factor;
    }

    public void OnMatch3LevelEnd(Match3LevelResultData result)
    {
        Remember(result);
        if (result.LevelResult != LevelResultType.Win) return;
        RegisterLevelWinTime();
        Reset_TryCount();
    }

    public Match3LevelResultType GetPlayPerformanceConclusion() =>
        GetAllResults is [.., var newest] ? GetPlayPerformance(newest) : Match3LevelResultType.None;

    public int GetLoseStreak => Enumerable.Reverse(GetAllResults).TakeWhile(result => result.LevelResult != LevelResultType.Win).Count();

    private Match3LevelResultType GetPlayPerformance(Match3LevelResultData newest) => newest switch
    {
        { LevelResult: LevelResultType.Win, MovesRemaining: 0 } => Match3LevelResultType.LastMoveWin,
        { LevelResult: LevelResultType.Win, MovesRemaining: >= ManyMoves } => Match3LevelResultType.EasyWin,
        { LevelResult: LevelResultType.Win } => Match3LevelResultType.Win,
        { LevelResult: LevelResultType.Lose } =>
            GetLoseStreak >= ManyLosses ? Match3LevelResultType.LosesInRow : Match3LevelResultType.Lose,
        _ => Match3LevelResultType.Quit,
    };

    private static int ScoreOf(LevelResultType result) => result switch
    {
        LevelResultType.Win => 1,
        LevelResultType.Lose or LevelResultType.Quit => -1,
        _ => 0,
    };

    private void Remember(Match3LevelResultData result)
    {
        allResults.Add(result);
        if (allResults.Count > MaximumResultCount) allResults.RemoveAt(0);
    }
}
