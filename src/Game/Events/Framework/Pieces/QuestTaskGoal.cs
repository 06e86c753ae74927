using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Framework;

/// <summary>One thing that a task asks for, and how much of it.</summary>
public sealed record QuestTaskGoal(string iconImage, EventGoalTarget taskTarget, int requiredAmount);
