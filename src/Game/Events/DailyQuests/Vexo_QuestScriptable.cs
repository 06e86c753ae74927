using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>A quest as defined in the figures.</summary>
/// <param name="TaskName">The text key of its task. In the text, {0} is the required amount, and {1} the current winning streak.</param>
/// <param name="TaskShortName">The text key of its name in the inbox.</param>
/// <param name="TaskImage">The path of its picture, such as "drops/RedColor".</param>
/// <param name="FromLevel">The first level at which the player can get the quest.</param>
public sealed record Vexo_QuestScriptable(
    QuestID TaskId, string TaskName, string TaskShortName, string TaskImage, int RequiredAmount, RewardList TaskRewards, int FromLevel = 0);
