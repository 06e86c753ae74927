namespace Dornapel.Game.Events.Framework;

/// <summary>The goals of one task.</summary>
public sealed record EventTargetData(IReadOnlyList<QuestTaskGoal> taskGoals)
{
    public bool AreAllAmountSame => taskGoals.DistinctBy(goal => goal.requiredAmount).Count() <= 1;
}
