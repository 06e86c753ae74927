/*
 * Holds the quests that a day can draw from and reports mistakes in them as texts. Faults asks for
 * at least as many quests as one day takes, and runs FaultsOf on the entries.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.DailyQuests;

/// <param name="TaskToNotSumAndAdd">Quests whose progress is the last reported amount instead of the sum.</param>
public sealed record DailyQuestsData(IReadOnlyList<QuestID> TaskToNotSumAndAdd, IReadOnlyList<Vexo_QuestScriptable> AllQuests) : IFigures
{
    public static string File => "daily-quests.json";

    public IEnumerable<string> Faults() => Check.Each(AllQuests, "allQuests", FaultsOf, min: Vexo_DailyQuests.QuestsPerDay);

    private IEnumerable<string> FaultsOf(Vexo_QuestScriptable quest, string at)
    {
        // The count includes the quest itself, so 1 means unique. Two quests that clash are both
        // reported.
        if (AllQuests.Count(other => other?.TaskId == quest.TaskId || other?.TaskShortName == quest.TaskShortName) > 1)
            yield return $"{at}: another quest has the same taskId or taskShortName. Take one of them out.";
        foreach (var fault in Check.AtLeast(quest.RequiredAmount, 1, $"{at}, requiredAmount").Concat(quest.TaskRewards.Faults(at)))
            yield return fault;
    }
}
