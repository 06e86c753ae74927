using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>A quest as defined in the figures.</summary>
/// <param name="TaskName">The text key of its task, with the required amount in {0}.</param>
/// <param name="TaskShortName">The text key of its name in the inbox.</param>
/// <param name="TaskImage">The path of its picture, such as "drops/RedColor".</param>
/// <param name="FromLevel">The level from which the quest can be drawn.</param>
public sealed record Vexo_QuestScriptable(
    QuestID TaskId, string TaskName, string TaskShortName, string TaskImage, int RequiredAmount, RewardList TaskRewards, int FromLevel = 0);
