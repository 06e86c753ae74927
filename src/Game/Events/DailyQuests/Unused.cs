using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.DailyQuests;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class Vexo_CollectItemQuest
{
    /// <summary>The minutes that a quest of staying in the game still asks for.</summary>
    public int GetRemaningTime() => taskInfo.RequiredAmount - currentColletedCount;
}
