/*
 * Checks two rules without starting a game: which players are matched by level, and how the rows
 * of a reward sheet become prizes. Matching needs a common range and the unlock level: 39 shares
 * the range of 57 but lies below 40. 200 and 199 are neighbours, yet fall into different ranges.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using static Dornapel.Game.Events.Framework.EventLevelGroupType;

namespace Dornapel.Tests.Events.Framework;

public class EventRecordTests
{
    // The ranges are 0 to 99, 100 to 199 and so on. An extra range of 50 makes the first one end at 149.
    [Theory]
    [InlineData(IN_GROUP_OF_NUMBER, 57, 39, 0, false)]
    [InlineData(IN_GROUP_OF_NUMBER, 57, 40, 0, true)]
    [InlineData(IN_GROUP_OF_NUMBER, 57, 100, 0, false)]
    [InlineData(IN_GROUP_OF_NUMBER, 57, 149, 50, true)]
    [InlineData(IN_GROUP_OF_NUMBER, 200, 199, 0, false)]
    [InlineData(SAME_LEVEL, 57, 57, 0, true)]
    [InlineData(SAME_LEVEL, 57, 58, 0, false)]
    public void Players_are_matched_within_a_range_of_levels_but_not_below_the_events_unlock_level(
        EventLevelGroupType kind, int ownLevel, int otherLevel, int extraRange, bool areMatched) =>
        Assert.Equal(areMatched, new Vexo_EventLevelGroup(kind, eventUnlockLevel: 40).IsInGroup(ownLevel, otherLevel, extraRange));

    [Fact]
    public void The_rows_of_a_sheet_are_combined_into_prizes_and_its_mistakes_are_reported()
    {
        var sheet = Figures.FromJson<RewardSheet>("""
            { "SheetName": "League", "Data": [
              { "Rank": 1, "RewardType": "Coin", "RewardAmount": 500 }, { "Rank": 2, "RewardType": "Cake", "RewardAmount": 1 },
              { "Rank": 1, "RewardType": "TapBreaker", "RewardAmount": 2 } ] }
            """, out _)!;
        // Fold groups by rank even when the rows aren't adjacent: the first and third row make one
        // prize with two rewards.
        var prizes = sheet.Fold<EventRewardClass>("rewardList", out _)!;
        Assert.Equal([(1, "Coin 500, TapBreaker 2"), (2, "")], prizes.Select(prize => (prize.Rank, $"{prize.rewardList}")));
        // An unknown reward leaves the list of rank 2 empty but isn't lost, as Faults still
        // reports it.
        Assert.Contains("Cake is no reward", Assert.Single(prizes[1].rewardList.Faults("rank 2")));

        // An EventsCommonRewardData has no rank.
        Assert.Null(sheet.Fold<EventsCommonRewardData>("givenRewards", out var fault));
        Assert.Matches("^League: .*Rank", fault);
    }
}
