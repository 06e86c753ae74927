using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <param name="MinRequiredLevelForGettingReward">The number of levels that a member must have won to get a reward.</param>
/// <param name="TeamTreasureGiftBoxesAr">The jars on the team's bar, in the order of their scores.</param>
/// <param name="TeamTreasureUserReward">The prizes at the end, for the members who have won the most levels.</param>
public sealed record TeamTreasureData(
    int MinRequiredLevelForGettingReward, IReadOnlyList<TeamTreasureGiftBox> TeamTreasureGiftBoxesAr,
    IReadOnlyList<RewardList> TeamTreasureUserReward) : IFigures
{
    private const float MinFill = 0.05f;

    public static string File => "team-treasure.json";

    /// <summary>The highest score that a team can reach.</summary>
    public int Goal => TeamTreasureGiftBoxesAr[^1].GoalScore;

    /// <param name="rank">The member's rank, from 0.</param>
    public RewardList PrizeOf(int rank) => TeamTreasureUserReward.ElementAtOrDefault(rank) ?? [];

    /// <summary>
    /// Returns the filled part of the bar, from 0 to 1. It reaches every jar that is won, and never passes a jar that isn't.
    /// </summary>
    public float FillOf(double score)
    {
        if (score <= 0) return 0;
        var reached = TeamTreasureGiftBoxesAr.Count(jar => jar.GoalScore <= score);
        if (reached == TeamTreasureGiftBoxesAr.Count) return 1;

        var reachedFill = reached == 0 ? MinFill : TeamTreasureGiftBoxesAr[reached - 1].FillerAmount;
        var nextFill = TeamTreasureGiftBoxesAr[reached].FillerAmount;
        return Math.Min(Math.Max((float)score / Goal, reachedFill), nextFill);
    }

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(MinRequiredLevelForGettingReward, 1, "minRequiredLevelForGettingReward"),
        .. Check.Each(TeamTreasureGiftBoxesAr, "teamTreasureGiftBoxesAr", JarFaults, min: 2),
        .. TeamShares.OrderFaults(TeamTreasureGiftBoxesAr.Where(jar => jar is not null).Select(jar => (jar.GoalScore, jar.FillerAmount)),
            "teamTreasureGiftBoxesAr"),
        .. Check.Each(TeamTreasureUserReward, "teamTreasureUserReward", PrizeFaults, min: 0),
    ];

    private static IEnumerable<string> JarFaults(TeamTreasureGiftBox jar, string at) =>
        jar.ContainsRewards.ShareFaults(Vexo_TeamFortuneController.Parts, at);

    private static IEnumerable<string> PrizeFaults(RewardList prize, string at) =>
        [.. prize.Faults(at), .. Check.Within(prize.Count, 0, 1, $"{at}, the number of rewards")];
}
