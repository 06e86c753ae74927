using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.DailyQuests;

public enum QuestStatus
{
    /// <summary>It is none of today's.</summary>
    notActive = 0,
    Active = 1,

    /// <summary>Its reward waits.</summary>
    Completed = 2,
    Collected = 3,
}
