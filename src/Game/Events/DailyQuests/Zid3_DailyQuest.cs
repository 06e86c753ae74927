using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>Counts what happens in levels, won or not. Sweets are too many to store one by one: they are handed over in heaps.</summary>
public sealed class Zid3_DailyQuest(GameRoot game, Life life) : ILevelListener
{
    public const int Run = 5;

    /// <summary>No sweet waits longer to be stored, in seconds.</summary>
    private const double HeapTime = 1;

    /// <summary>The wins of the present run. It is stored, so that a run can be played in several sittings.</summary>
    public int levelWinInSequnce
    {
        get => game.SPrefs.GetInt("dailyQuestWinsInSequence");
        set => game.SPrefs.SetInt("dailyQuestWinsInSequence", value);
    }

    /// <summary>A lost level ends the run. Its count hears of that with the next win.</summary>
    public int WinsThatStand => game.MyDB.GetIntData(DBKeys.TotalTryToCompleteLevel) == 0 ? levelWinInSequnce : 0;

    /// <summary>What was counted for a kind of quest, and is not yet handed over.</summary>
    public int this[QuestID kind] => counts.GetValueOrDefault(kind);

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

    /// <summary>A level is won.</summary>
    public void IncreaseScore(bool isWinStreakContined)
    {
        levelWinInSequnce = isWinStreakContined ? levelWinInSequnce + 1 : 1;
        if (levelWinInSequnce == Run) Count(QuestID.completeLevelsWithoutFail);
        Count(QuestID.completeLevels);
    }

    /// <summary>Today's quests take what is theirs. The rest is dropped: a quest that is drawn later starts from nothing.</summary>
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
        if (wasEmpty && counts.Count > 0) game.Clocks.Real.After(HeapTime, HandOver, life);
    }

    void ILevelListener.BoosterUsed(Match3BoosterType booster)
    {
        IncreaseScore(booster);
        HandOver();
    }

    void ILevelListener.LevelEnded(LevelOutcome outcome)
    {
        if (outcome.IsWon) IncreaseScore(outcome.IsFirstTry);
        HandOver();
    }

    void ILevelListener.FireworksEnded() => HandOver();

    void ILevelListener.LevelVoided() => HandOver();

    private void Count(QuestID? kind)
    {
        if (kind is { } known) counts[known] = this[known] + 1;
    }
}
