using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>Today's quests in their stored form. The names and order of the properties are those of the stored text.</summary>
public sealed record DailyQuestData
{
    /// <summary>The quests in display order.</summary>
    public IReadOnlyList<StoredQuest> storedRunningEvents { get; init; } = [];

    /// <summary>The time at which the quests were chosen, or one was last exchanged.</summary>
    public string taskDate { get; init; } = "";

    /// <summary>The player's level at the time in <see cref="taskDate"/>.</summary>
    public int taskStartLevel { get; init; }

    public readonly record struct StoredQuest(QuestID id, int collectedAmount = 0, bool rewardCollected = false);
}
