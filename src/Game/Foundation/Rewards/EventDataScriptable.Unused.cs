namespace Dornapel.Game.Foundation;

/// <summary>Rewards for reaching a certain amount of a goal.</summary>
public sealed record EventDataScriptable(RewardList giveRewards, EventGoalTarget GoalType, int TargetAmount)
    : RewardDataScriptable(giveRewards)
{
    public override IEnumerable<string> Faults(string place) =>
        TargetAmount > 0 ? base.Faults(place) : base.Faults(place).Append($"{place}: the goal is {TargetAmount}. Write 1 or more.");
}
