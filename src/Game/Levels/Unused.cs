using System.Text.Json;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Levels;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class LoadLevelFromScriptable
{
    public int GetLevelCollectionVersion() => index.Value.versionCode;
    public long GetLevelCollectionUpdateTime() => index.Value.updateTime;

    public bool IsSuperHardLevel(int number, CandyLevelTypeEnum type = CandyLevelTypeEnum.MainUser) =>
        GetLevelDifficulty(number, type) == CandyLevelDifficulty.SuperHardLevel;

    public int GetDebugLevelCount(CandyLevelTypeEnum type) => GetLevelsInfo(type).Count;
}

public sealed partial class MovesDownloader
{
    public void ClearAllData()
    {
        allLevelMoveDict.Clear();
        IsDataParsed = false;
    }

    public bool HasJson() => store.Has(Key);

    /// <summary>Converts a designer's CSV table to a JSON list of objects. The first line names the columns.</summary>
    public static string CSVToJson(string csv)
    {
        var lines = csv.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(line => line.Split(',')).ToList();
        return JsonSerializer.Serialize(lines.Skip(1).Select(cells => lines[0].Zip(cells).ToDictionary()));
    }
}

public readonly partial record struct Match3LevelResultData
{
    public static Match3LevelResultData Of(LumoMatch3ResultData saved) =>
        new((LevelResultType)saved.isWin, saved.remaningMoves, saved.totalMoves, saved.resultLevel);

    public LumoMatch3ResultData ToSaved() => new((int)LevelResult, ResultLevel, MovesRemaining, TotalLevelMoves);
}

public sealed partial class MyMatch3LevelResultTracker
{
    /// <summary>Whether the player plays random levels.</summary>
    public bool IsRandomModeOn { get; private set; }

    public void Register_RandomMode() => IsRandomModeOn = true;

    /// <summary>Ends the random mode once there are real levels again, and resets the number of tries.</summary>
    public void CheckMaxLevelRandomModeUpdate(bool isLevelRandom)
    {
        if (!IsRandomModeOn || isLevelRandom) return;
        IsRandomModeOn = false;
        Reset_TryCount();
    }

    public int GetWinStreak => Enumerable.Reverse(GetAllResults).TakeWhile(result => result.LevelResult == LevelResultType.Win).Count();

    /// <summary>How often the player has lost a level since they last played an earlier one.</summary>
    public int GetLevelFailCount(int level) =>
        Enumerable.Reverse(GetAllResults).TakeWhile(result => result.ResultLevel >= level)
            .Count(result => result.ResultLevel == level && result.LevelResult == LevelResultType.Lose);
}

public sealed partial class MyMockScoreManager
{
    public void ClearPlayerPrefData() => prefs.DeleteKey(DBKeys.Level);
}
