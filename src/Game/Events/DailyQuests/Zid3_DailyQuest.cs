using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>
/// Counts what happens in levels, won or not. Destroyed sweets are too many to store one by one, so they are stored in batches.
/// </summary>
public sealed class Zid3_DailyQuest(GameRoot game, Life life) : ILevelListener
{
    public const int StreakLength = 5;

    /// <summary>The maximum time before counted sweets are stored, in seconds.</summary>
    private const double MaxStoreDelay = 1;

    /// <summary>The number of wins in a row. It is stored, so that a streak continues in the next session.</summary>
    public int levelWinInSequnce
    {
        get => game.SPrefs.GetInt("dailyQuestWinsInSequence");
        set => game.SPrefs.SetInt("dailyQuestWinsInSequence", value);
    }

    /// <summary>
    /// The wins in a row that still count. A lost level ends the streak, but <see cref="levelWinInSequnce"/> is only reset by the next win.
    /// </summary>
    public int ValidWinStreak => HasLostSinceLastWin ? 0 : levelWinInSequnce;

    /// <summary>The amount counted for a kind of quest since the last <see cref="HandOver"/>.</summary>
    public int this[QuestID kind] => counts.GetValueOrDefault(kind);

    private bool HasLostSinceLastWin => game.MyDB.GetIntData(DBKeys.TotalTryToCompleteLevel) != 0;

    private readonly Dictionary<QuestID, int> counts = [];

    public void IncreaseScore(DropItemType drop) => Count(drop switch
    {
        DropItemType.RedColor => QuestID.collectRedCubes,
        DropItemType.BlueColor => QuestID.collectBlueCubes,
        DropItemType.YellowColor => QuestID.collectYellowCubes,
        DropItemType.GreenColor => QuestID.collectGreenCubes,
        _ => null,
    });

    public void IncreaseScore(Match3BoosterType booster) => Count(booster switch
    {
        Match3BoosterType.PowerGlove => QuestID.usePowerGlove,
        Match3BoosterType.TapBreaker => QuestID.useTapBreaker,
        Match3BoosterType.FlyingWhisk => QuestID.useFlyingWhisk,
        _ => null,
    });

    /// <summary>Counts a won level.</summary>
    public void IncreaseScore(bool isWinStreakContined)
    {
        levelWinInSequnce = isWinStreakContined ? levelWinInSequnce + 1 : 1;
        if (levelWinInSequnce == StreakLength) Count(QuestID.completeLevelsWithoutFail);
        Count(QuestID.completeLevels);
    }

    /// <summary>Passes the counts to today's quests and clears the counts, because a quest that is chosen later starts from zero.</summary>
    public void HandOver()
    {
        if (counts.Count > 0) game.SPrefs.InOneWrite(game.Vexo_GameDelegates.Raise_DailyQuestDataAdded);
        Clear();
    }

    public void Clear() => counts.Clear();

    void ILevelListener.DropDestroyed(DropItemType drop)
    {
        var wasEmpty = counts.Count == 0;
        IncreaseScore(drop);
        if (wasEmpty && counts.Count > 0) game.Clocks.Real.After(MaxStoreDelay, HandOver, life);
    }

    void ILevelListener.BoosterUsed(Match3BoosterType booster)
    {
        IncreaseScore(booster);
        HandOver();
    }

    void ILevelListener.LevelEnded(LevelOutcome outcome)
    {
        if (outcome.IsWon) IncreaseScore(isWinStreakContined: outcome.IsFirstTry);
        HandOver();
    }

    void ILevelListener.FireworksEnded() => HandOver();

    void ILevelListener.LevelVoided() => HandOver();

    private void Count(QuestID? kind)
    {
        if (kind is { } known) counts[known] = this[known] + 1;
    }
}
