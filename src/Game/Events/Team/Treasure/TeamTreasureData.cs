using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <param name="MinRequiredLevelForGettingReward">The levels that a member has to win for any reward.</param>
/// <param name="PlaceRewards">For the members who have won the most, at the end.</param>
public sealed record TeamTreasureData(
    int MinRequiredLevelForGettingReward, IReadOnlyList<TeamTreasureGiftBox> GiftBoxes, IReadOnlyList<RewardList> PlaceRewards) : IFigures
{
    private const float LeastFill = 0.05f;

    public static string File => "team-treasure.json";

    /// <summary>The team's score goes no higher.</summary>
    public int Goal => GiftBoxes[^1].GoalScore;

    /// <summary>How full the bar is: never behind a jar that is reached, never past one that is not.</summary>
    public float FillOf(double score)
    {
        var reached = GiftBoxes.Count(box => box.GoalScore <= score);
        if (score <= 0 || reached == GiftBoxes.Count) return score <= 0 ? 0 : 1;
        var lower = reached == 0 ? LeastFill : GiftBoxes[reached - 1].FillerAmount;
        return Math.Min(Math.Max((float)score / Goal, lower), GiftBoxes[reached].FillerAmount);
    }

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(MinRequiredLevelForGettingReward, 1, "minRequiredLevelForGettingReward"),
        .. Check.Each(GiftBoxes, "giftBoxes", (box, at) => box.ContainsRewards.ShareFaults(Vexo_TeamFortuneController.Parts, at), least: 2),
        .. TeamShares.OrderFaults(GiftBoxes.Where(box => box is not null).Select(box => (box.GoalScore, box.FillerAmount)), "giftBoxes"),
        .. Check.Each(PlaceRewards, "placeRewards", least: 0),
    ];
}
