/*
 * Ties a quest's figures to its stored entry and to what it listens for. A value without its own
 * case in Vexo_CollectItemQuest.Listen takes its amounts from the level counters.
 */
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>The kinds of daily quests. The numbers are stored.</summary>
public enum QuestID
{
    collectRedCubes = 0,
    collectBlueCubes = 1,
    collectYellowCubes = 2,
    collectGreenCubes = 3,
    usePowerGlove = 4,
    spendCoin = 5,
    useFlyingWhisk = 6,
    useTapBreaker = 7,
    completeAreaTask = 8,
    watchAdTask = 9,
    completeLevels = 10,
    completeLevelsWithoutFail = 11,
    sentHelp = 12,
    requestHelp = 13,
    stayActive = 14,
}
