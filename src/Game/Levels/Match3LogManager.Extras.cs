using System.Globalization;
using Dornapel.Game.Foundation;
using static Dornapel.Game.Board.DropItemType;
using static Dornapel.Game.Foundation.Match3BoosterType;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Levels;

// The play as one record for statistics.
public sealed partial class Match3LogManager
{
    /// <summary>Stands for moves that an advertisement paid for.</summary>
    public const int AdvertisementOffer = 100;

    /// <summary>For these, a hit that collects nothing yet is progress too.</summary>
    private static readonly Goal[] MeasuredByWork =
    [
        Goal.SimpleBox, Goal.HoneyBee, Goal.PinkJelly, Goal.ChocoKulfi, Goal.PinkFruit, Goal.BlueCup, Goal.Penguin, Goal.LeafAndTeddy,
        Goal.StraberryPie,
    ];

    /// <summary>The rung of the last offer that was taken.</summary>
    public int SpecialOfferIndex { get; set; }

    public bool IsUseBoosterInThisLevel => GetTotalUsedBoosterAmount > 0;

    private readonly Dictionary<Match3TargetItemBaseModel, int> m_startingDurabilityScoreList = [];

    /// <summary>Notes how much there is to do, once the board is built.</summary>
    public void PrepareInitialTargetAmountList(Match3MyTargetItemManager goals)
    {
        foreach (var goal in goals.Targets.Where(goal => MeasuredByWork.Contains(goal.Type)))
            m_startingDurabilityScoreList[goal] = WorkOn(goal);
    }

    /// <summary>How much of a goal is done, from 0 to 1.</summary>
    public double GetTargetDoneRatio(Match3TargetItemBaseModel goal)
    {
        if (m_startingDurabilityScoreList.GetValueOrDefault(goal) is > 0 and var work) return (work - WorkOn(goal)) / (double)work;
        return goal.Amount == 0 ? 1 : goal.Current / (double)goal.Amount;
    }

    /// <param name="tryNumber">How many plays have counted since the last win.</param>
    public OrderedDictionary<string, object> GenerateLogExtras(
        Match3MyTargetItemManager goals, Match3LimitsDataManager moves, int tryNumber)
    {
        Match3BoosterType[] all = [CrossCutter, GasBurst, TNTAndKnife, FlyingWhisk, MagicBowl, TapBreaker, PowerGlove];
        var extras = new OrderedDictionary<string, object>
        {
            ["anyBoostersUsed"] = IsUseBoosterInThisLevel,
            ["boosterStats"] = all.ToDictionary(booster => booster, GetUsedBooster),
            ["extraMovesUsed"] = GetExtraMovePurchaseAmount > 0,
            ["extraMovesTotal"] = GetExtraMovePurchaseAmount,
            ["movesLeft"] = moves.GetRemainingMoves,
            ["movesMade"] = moves.GetMadeMoves,
            ["movesBegin"] = moves.GetInitialMoves,
            ["powerupUsed"] = GetUsedPowerUpAmount,
            ["powerupCombo"] = m_usedComboAmount,
            ["MultiColorBoosterComboTotal"] = GetUsedMultiColorBoosterComboAmount,
            ["MultiColorBoosterComboBomb"] = GetUsedMultiColorBoosterBombAmount,
            ["MultiColorBoosterComboPropeller"] = GetUsedMultiColorBoosterPropellerAmount,
            ["MultiColorBoosterComboMultiColorBooster"] = GetUsedMultiColorBoosterMultiColorBoosterAmount,
            ["MultiColorBoosterComboRocket"] = GetUsedMultiColorBoosterRocketAmount,
            // Readers of the record expect these keys, and that they count nothing.
            ["bomb"] = 0,
            ["Propeller"] = 0,
            ["Rocket"] = 0,
            ["crossbooster"] = RainbowsWith(FourSideRocket),
        };
        if (moves.GetMadeMoves > 0) extras["MultiColorBoosterComboRatio"] = GetUsedMultiColorBoosterComboAmount / (float)moves.GetMadeMoves;
        extras["randomLevel"] = false;
        if (moves.GetMadeMoves > 0) extras["powerupRatio"] = Text(GetMadePowerupAmount / (double)moves.GetMadeMoves);
        extras["shuffle"] = m_shuffleAmount;
        foreach (var (place, goal) in goals.Targets.Index()) extras[$"target{place + 1}"] = Text(GetTargetDoneRatio(goal));
        extras["tryNumber"] = tryNumber;
        extras["easyMode"] = level.Difficulty.isEasyMode;
        extras["hardMode"] = level.Difficulty.isHardMode;
        extras["streakNumber"] = 0;
        return extras;
    }

    public OrderedDictionary<string, object> GenerateTipDebugExtras() => new() { ["shuffle"] = m_shuffleAmount };

    private int WorkOn(Match3TargetItemBaseModel goal) => new GoalWork(level).GetDurabilityScore(goal);

    private static string Text(double ratio) => ratio.ToString("0.00", CultureInfo.InvariantCulture);
}
