using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>Today's quests as they are stored: names and order are those of the text.</summary>
public sealed record DailyQuestData
{
    /// <summary>In the order in which they are shown.</summary>
    public IReadOnlyList<StoredQuest> storedRunningEvents { get; init; } = [];

    /// <summary>When they were drawn, or one was last exchanged.</summary>
    public string taskDate { get; init; } = "";

    /// <summary>The player's level at that moment.</summary>
    public int taskStartLevel { get; init; }

    public readonly record struct StoredQuest(QuestID id, int collectedAmount = 0, bool rewardCollected = false);
}
