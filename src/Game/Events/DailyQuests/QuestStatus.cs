namespace Dornapel.Game.Events.DailyQuests;

public enum QuestStatus
{
    /// <summary>The quest isn't one of today's.</summary>
    notActive = 0,
    Active = 1,

    /// <summary>The reward can be claimed.</summary>
    Completed = 2,
    Collected = 3,
}
