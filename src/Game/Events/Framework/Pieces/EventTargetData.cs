namespace Dornapel.Game.Events.Framework;

/// <summary>The goals of one task.</summary>
public sealed partial record EventTargetData(IReadOnlyList<QuestTaskGoal> taskGoals);
