using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.DailyQuests;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class Vexo_CollectItemQuest
{
    /// <summary>For <see cref="QuestID.stayActive"/>: the minutes that the player still has to spend in the game.</summary>
    public int GetRemaningTime() => taskInfo.RequiredAmount - currentColletedCount;
}
