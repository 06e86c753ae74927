using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Levels;

/// <summary>
/// How the player's last plays went, and whether the next one should be kinder. Every start of the game begins with a clean sheet: from
/// some level on the boards are kind until the first win.
/// </summary>
public sealed partial class MyMatch3LevelResultTracker(MyDB db, GameConfigManager settings, Vexo_ServerTimeCheckController calendar)
{
    private const int MaximumResultCount = 10;
    private const int PatienceInTries = 24;
    private const int ManyMoves = 6;
    private const int ManyLosses = 3;

    /// <summary>The last plays of this run, the oldest first.</summary>
    public IReadOnlyList<Match3LevelResultData> GetAllResults => allResults;

    /// <summary>Plays that counted since the last win.</summary>
    public int TotalTryCount { get; private set; }

    /// <summary>In seconds since the start of 1970; 0 before the first win.</summary>
    public int Get_LastWinTime { get; private set; }

    /// <summary>No board is made harder behind the player's back.</summary>
    public bool IsHardModeAvailable => false;

    /// <summary>For the next play.</summary>
    public LevelDifficultyAdjustment Adjustment =>
        new(IsEasyModeAvailable, IsHardModeAvailable, IsHardModeAvailable ? GetHardnessFactor() : 0);

    /// <summary>
    /// A player who has been stuck for long, or away for days, gets a kinder board.
    /// </summary>
    public bool IsEasyModeAvailable =>
        db.CurrentLevel >= settings.GetIntConfiguration("EasyMode.minLevel", 30)
        && (TotalTryCount > PatienceInTries || Now - Get_LastWinTime >= settings.GetIntConfiguration("EasyMode.lastWinMargin", 259200));

    // From 2038 on it stands still, and only the tries count.
    private int Now => (int)(calendar.Now - DateTime.UnixEpoch).TotalSeconds;

    private readonly List<Match3LevelResultData> allResults = [];

    public void Increase_TryCount() => TotalTryCount++;

    public void Reset_TryCount() => TotalTryCount = 0;

    public void RegisterLevelWinTime() => SetEasy_Mode(Now);

    /// <summary>For testers: a last win long ago makes the next boards kinder.</summary>
    public void SetEasy_Mode(int lastWinTime = 0) => Get_LastWinTime = lastWinTime;

    /// <summary>For testers: as if the last plays had all been won with ease.</summary>
    public void SetHard_Mode()
    {
        for (var i = 0; i < settings.GetIntConfiguration("HardMode.lastNWin", 5); i++)
            Note(new(LevelResultType.Win, 5, 10, db.CurrentLevel));
    }

    /// <summary>How well the last plays went, the newest weighing most. The oldest never counts.</summary>
    public int GetHardnessFactor()
    {
        var weighed = settings.GetIntConfiguration("HardMode.lastN", 5);
        return GetAllResults.Skip(1).Reverse().Take(weighed).Select((result, age) => (weighed - age) * result.LevelResult switch
        {
            LevelResultType.Win => 1,
            LevelResultType.Lose or LevelResultType.Quit => -1,
            _ => 0,
        }).Sum();
    }

    public void OnMatch3LevelEnd(Match3LevelResultData result)
    {
        Note(result);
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

    private void Note(Match3LevelResultData result)
    {
        allResults.Add(result);
        if (allResults.Count > MaximumResultCount) allResults.RemoveAt(0);
    }
}
