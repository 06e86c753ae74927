using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The steps of the play-time ladder, from the lowest.</summary>
public sealed record Vexo_TargetAndRewardSO(IReadOnlyList<TargetAndReward> Goals) : IFigures
{
    private const int mileStonGap = 6;

    public static string File => "play-time.json";

    /// <summary>Returns the next milestone. Every sixth step is a milestone, and so is the last step.</summary>
    public TargetAndReward MilestoneAfter(int step) => Goals[Math.Min((step / mileStonGap + 1) * mileStonGap, Goals.Count) - 1];

    public IEnumerable<string> Faults()
    {
        var before = 0;
        return [.. Check.Each(Goals, "goals", (goal, place) =>
        {
            var min = before + 1;
            before = goal.TargetAmount;
            return [.. Check.Within(goal.TargetAmount, min, 100_000, $"{place}, targetAmount"), .. goal.Reward.Faults(place)];
        })];
    }
}
