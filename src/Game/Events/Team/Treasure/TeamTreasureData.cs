using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <param name="MinRequiredLevelForGettingReward">The levels that a member has to win for any reward.</param>
/// <param name="TeamTreasureUserReward">For the members who have won the most, at the end.</param>
public sealed record TeamTreasureData(
    int MinRequiredLevelForGettingReward, IReadOnlyList<TeamTreasureGiftBox> TeamTreasureGiftBoxesAr,
    IReadOnlyList<RewardList> TeamTreasureUserReward) : IFigures
{
    private const float LeastFill = 0.05f;

    public static string File => "team-treasure.json";

    /// <summary>The team's score goes no higher.</summary>
    public int Goal => TeamTreasureGiftBoxesAr[^1].GoalScore;

    /// <param name="rank">From 0.</param>
    public RewardList PrizeOf(int rank) => TeamTreasureUserReward.ElementAtOrDefault(rank) ?? [];

    /// <summary>How full the bar is: never behind a jar that is reached, never past one that is not.</summary>
    public float FillOf(double score)
    {
        var reached = TeamTreasureGiftBoxesAr.Count(box => box.GoalScore <= score);
        if (score <= 0 || reached == TeamTreasureGiftBoxesAr.Count) return score <= 0 ? 0 : 1;
        var lower = reached == 0 ? LeastFill : TeamTreasureGiftBoxesAr[reached - 1].FillerAmount;
        return Math.Min(Math.Max((float)score / Goal, lower), TeamTreasureGiftBoxesAr[reached].FillerAmount);
    }

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(MinRequiredLevelForGettingReward, 1, "minRequiredLevelForGettingReward"),
        .. Check.Each(TeamTreasureGiftBoxesAr, "teamTreasureGiftBoxesAr",
            (box, at) => box.ContainsRewards.ShareFaults(Vexo_TeamFortuneController.Parts, at), least: 2),
        .. TeamShares.OrderFaults(TeamTreasureGiftBoxesAr.Where(box => box is not null).Select(box => (box.GoalScore, box.FillerAmount)),
            "teamTreasureGiftBoxesAr"),
        .. Check.Each(TeamTreasureUserReward, "teamTreasureUserReward",
            (prize, at) => [.. prize.Faults(at), .. Check.Within(prize.Count, 0, 1, $"{at}, the number of rewards")], least: 0),
    ];
}
