using System.Text.Json.Serialization;

namespace Dornapel.Game.Home;

/// <summary>The player's progress in one room. The names and the order of the members are stored.</summary>
public sealed class AreaSaveData
{
    /// <summary>In the order in which they were done.</summary>
    [JsonPropertyName("completedTasks")]
    public List<int> CompletedTasks { get; init; } = [];

    /// <summary>The tasks on offer, in the order in which they were offered.</summary>
    [JsonPropertyName("activatedTask")]
    public List<int> ActivatedTask { get; set; } = [];

    [JsonPropertyName("taskChoices")]
    public List<TaskChoice> TaskChoices { get; init; } = [];

    /// <summary>Contains this room's own number once its introduction was shown.</summary>
    [JsonPropertyName("shownIntroductions")]
    public List<int> IntroducedAreas { get; init; } = [];

    /// <summary>Offers only the first task.</summary>
    public AreaSaveData GenerateDefaultData()
    {
        ActivatedTask = [1];
        return this;
    }

    public bool IsTaskActivated(int task) => ActivatedTask.Contains(task);

    public void ActivateTask(int task) => AddOnce(ActivatedTask, task);

    public void RemoveActivateTask(int task) => ActivatedTask.Remove(task);

    public bool IsTaskCompleted(int task) => CompletedTasks.Contains(task);

    /// <param name="choice">Stored only if it isn't the first look.</param>
    public void CompleteTask(int task, int choice)
    {
        AddOnce(CompletedTasks, task);
        if (choice > 0) SetTaskChoice(task, choice);
    }

    /// <param name="choice">A number below 0 removes the choice.</param>
    public void SetTaskChoice(int task, int choice)
    {
        TaskChoices.RemoveAll(made => made.LocalTaskId == task);
        if (choice >= 0) TaskChoices.Add(new(task, choice));
    }

    /// <summary>Returns -1 if no choice is stored.</summary>
    public int GetTaskChoice(int task) => TaskChoices.Find(made => made.LocalTaskId == task)?.ChoiceIndex ?? -1;

    public void MarkIntroductionShown(int area) => AddOnce(IntroducedAreas, area);

    public bool IsIntroductionShown(int area) => IntroducedAreas.Contains(area);

    public bool ShouldTriggerIntroduction(int area) => !IsIntroductionShown(area);

    public IReadOnlyList<int> GetRemainingTasks(int totalTasks) => [.. Enumerable.Range(1, totalTasks).Except(CompletedTasks)];

    public string GetFormattedString(int area, int totalTasks) =>
        $"Area {area}\nCompleted tasks {{{string.Join(',', CompletedTasks)}}}"
        + $" and remaining {{{string.Join(',', GetRemainingTasks(totalTasks))}}}";

    private static void AddOnce(List<int> list, int number)
    {
        if (!list.Contains(number)) list.Add(number);
    }

    public sealed record TaskChoice(
        [property: JsonPropertyName("localTaskId")] int LocalTaskId, [property: JsonPropertyName("choiceIndex")] int ChoiceIndex);
}
