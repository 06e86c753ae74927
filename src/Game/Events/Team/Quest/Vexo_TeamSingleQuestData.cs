using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <param name="QuestInfoString">The key of the description, in which {0} and {1} are the goals' amounts.</param>
/// <param name="QuestReward">The reward for a member who completes the quest.</param>
public sealed record Vexo_TeamSingleQuestData(
    string QuestInfoString, RewardList QuestReward, IReadOnlyList<Vexo_TaskSingleQuestGoalData> TaskSingleQuestGoalDatas)
{
    public int StarRewardOfQuest { get; init; } = 1;

    /// <summary>The number of members of one team who may take the quest.</summary>
    public int TotalNumberOfTasks { get; init; } = 5;

    public int TotalTarget => TaskSingleQuestGoalDatas.Sum(goal => goal.RequiredAmount);

    internal IEnumerable<string> Faults(string at) =>
    [
        .. QuestReward.Faults(at),
        .. Check.Within(QuestReward.Count, 0, 1, $"{at}, the number of rewards"),
        .. Check.Within(StarRewardOfQuest, 1, 100, $"{at}, starRewardOfQuest"),
        .. Check.Within(TotalNumberOfTasks, 1, 10, $"{at}, totalNumberOfTasks"),
        .. Check.Within(TaskSingleQuestGoalDatas.Count, 1, 2, $"{at}, the number of goals"),
        // The line above reports an empty list.
        .. Check.Each(TaskSingleQuestGoalDatas, at, GoalFaults, min: 0),
    ];

    private static IEnumerable<string> GoalFaults(Vexo_TaskSingleQuestGoalData goal, string at) => TeamQuest.CanBeMet(goal.TaskTarget)
        ? Check.Within(goal.RequiredAmount, 1, 100_000, at)
        : [$"{at}: nothing counts {goal.TaskTarget} for a team quest."];
}
