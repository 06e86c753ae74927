using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>One quest, as its designer has made it.</summary>
/// <param name="TaskName">The key of its line, whose {0} is the required amount.</param>
/// <param name="TaskShortName">The key of its name in the inbox.</param>
/// <param name="TaskImage">As in "drops/RedColor".</param>
/// <param name="FromLevel">It is not drawn for a player below this level.</param>
public sealed record Vexo_QuestScriptable(
    QuestID TaskId, string TaskName, string TaskShortName, string TaskImage, int RequiredAmount, RewardList TaskRewards, int FromLevel = 0);
