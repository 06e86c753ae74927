using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Framework;

/// <summary>A goal of a task, and the amount that it needs.</summary>
public sealed record QuestTaskGoal(string iconImage, EventGoalTarget taskTarget, int requiredAmount);
