/*
 * Turns the counts gathered during a play into totals, ratios and a dictionary of log entries.
 * Nothing here changes a count: the power-up and booster figures are read from the dictionaries
 * that the event handlers fill, and the rainbow figures go through RainbowsWith.
 * PrepareInitialTargetAmountList has to run at the start of the play, or GetTargetDoneRatio
 * measures goals only by their collected items.
 */
using System.Globalization;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using static Dornapel.Game.Board.DropItemType;
using static Dornapel.Game.Foundation.Match3BoosterType;

namespace Dornapel.Game.Levels;

// Members that nothing calls. The rest of the class is in Match3LogManager.cs and Match3LogManager.Extras.cs.

public sealed partial class Match3LogManager
{
    /// <summary>The game time since the start of the play, in seconds.</summary>
    public double GetLevelPlayTime => level.Clock.Now - levelStartTime;

    /// <summary>
    /// A combination adds two to this sum, one for each of its sweets. Sweets that a combination
    /// created add nothing.
    /// </summary>
    public int GetUsedPowerUpAmount => m_usedPoweredUpAmountList.Values.Sum();
    public int GetTotalUsedBoosterAmount => m_usedBoosterAmountList.Values.Sum();

    /// <summary>The number of rainbows that were combined with another special sweet.</summary>
    public int GetUsedMultiColorBoosterAmount => rainbowPartners.Values.Sum();

    /// <summary>The number of rainbows that were combined with another special sweet, except with a four-sided rocket.</summary>
    public int GetUsedMultiColorBoosterComboAmount => GetUsedMultiColorBoosterAmount - RainbowsWith(FourSideRocket);

    public int GetUsedMultiColorBoosterBombAmount => RainbowsWith(Bomb);
    /// <summary>
    /// Rockets are counted by direction, so both kinds are added. The four-sided rocket is a
    /// separate kind and not part of this sum.
    /// </summary>
    public int GetUsedMultiColorBoosterRocketAmount => RainbowsWith(RocketHorizontal) + RainbowsWith(RocketVertical);
    public int GetUsedMultiColorBoosterPropellerAmount => RainbowsWith(Propeller);
    public int GetUsedMultiColorBoosterMultiColorBoosterAmount => RainbowsWith(MultiColorBooster);
    public int GetUsedBooster(Match3BoosterType type) => m_usedBoosterAmountList.GetValueOrDefault(type);
    private int RainbowsWith(DropItemType partner) => rainbowPartners.GetValueOrDefault(partner);
    public bool IsUseBoosterInThisLevel => GetTotalUsedBoosterAmount > 0;

    /// <summary>The share of a goal that is done, from 0 to 1.</summary>
    public double GetTargetDoneRatio(Match3TargetItemBaseModel goal)
    {
        // Only goals with stored work above 0 take this branch; a missing goal reads as 0 and
        // falls through. With 20 units of work at the start and 5 left, the result is 15 / 20 =
        // 0.75.
        if (m_startingDurabilityScoreList.GetValueOrDefault(goal) is > 0 and var workAtStart)
            return (workAtStart - WorkLeftFor(goal)) / (double)workAtStart;
        // A goal of 0 items counts as done, which also avoids dividing by zero. Otherwise 3 of 12
        // items give 0.25.
        return goal.Amount == 0 ? 1 : goal.Current / (double)goal.Amount;
    }

    /// <param name="tryNumber">The number of tries since the last win.</param>
    public OrderedDictionary<string, object> GenerateLogExtras(
        Match3MyTargetItemManager goals, Match3LimitsDataManager moves, int tryNumber)
    {
        // Each booster listed here gets an entry in boosterStats, with 0 if it was not used.
        Match3BoosterType[] boosters = [CrossCutter, GasBurst, TNTAndKnife, FlyingWhisk, MagicBowl, TapBreaker, PowerGlove];
        var extras = new OrderedDictionary<string, object>
        {
            ["anyBoostersUsed"] = IsUseBoosterInThisLevel,
            ["boosterStats"] = boosters.ToDictionary(booster => booster, GetUsedBooster),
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
            // These three are always 0, but readers of the log expect their keys.
            ["bomb"] = 0,
            ["Propeller"] = 0,
            ["Rocket"] = 0,
            ["crossbooster"] = RainbowsWith(FourSideRocket),
        };
        // Before the first move there is nothing to divide by, so this key and powerupRatio are
        // left out of the log.
        if (moves.GetMadeMoves > 0) extras["MultiColorBoosterComboRatio"] = GetUsedMultiColorBoosterComboAmount / (float)moves.GetMadeMoves;
        extras["randomLevel"] = false;
        // Logged as text with two decimals, while the ratio above stays a number: 1 special sweet
        // in 4 moves gives "0.25".
        if (moves.GetMadeMoves > 0) extras["powerupRatio"] = Text(GetMadePowerupAmount / (double)moves.GetMadeMoves);
        extras["shuffle"] = m_shuffleAmount;
        // Index counts from 0, so the keys follow the order of the goals and start at target1.
        foreach (var (place, goal) in goals.Targets.Index()) extras[$"target{place + 1}"] = Text(GetTargetDoneRatio(goal));
        extras["tryNumber"] = tryNumber;
        extras["easyMode"] = level.Difficulty.isEasyMode;
        extras["hardMode"] = level.Difficulty.isHardMode;
        extras["streakNumber"] = 0;
        return extras;
    }

    public OrderedDictionary<string, object> GenerateTipDebugExtras() => new() { ["shuffle"] = m_shuffleAmount };
    /// <summary>
    /// The invariant culture keeps the decimal point, whatever the language of the device.
    /// </summary>
    private static string Text(double ratio) => ratio.ToString("0.00", CultureInfo.InvariantCulture);
}
