/*
 * Tests how goals and collectors count the items of a level. An item either counts at once or
 * flies first, and a flying item reserves a place that turns into a count when it lands. The tests
 * start flights, advance the clock of the level by hand and compare the current and pending
 * numbers with how often all goals were met.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Tests.Levels;

public class GoalTests
{
    private static readonly MyBoardItemSquarePosition Somewhere = new(1, 1);

    /// <summary>
    /// The colours alternate, so the board has no match of its own to disturb the counts.
    /// </summary>
    private readonly Level level = new TestBoard(["bgb", "gbg", "bgb"]).Level;
    private readonly Match3MyTargetItemManager goals;
    private int timesMet;

    public GoalTests()
    {
        goals = new(level);
        // The manager is built from the level, so the level can only be given its goals
        // afterwards.
        level.Goals = goals;
        goals.AllMet += () => timesMet++;
    }

    [Fact]
    public void Items_in_flight_reserve_their_place_in_a_goal_and_count_when_they_land()
    {
        goals.CreateTargetItemModel(RedColor, 2);
        Assert.True(goals.CreateTween(Somewhere, RedColor));
        Assert.True(goals.CreateTween(Somewhere, RedColor, delay: 0.3));
        // Both places are reserved, 0 landed + 2 in flight = 2, so a third item is refused.
        Assert.False(goals.CreateTween(Somewhere, RedColor));
        Assert.True(goals.AreTargetsCompleteWithIntCommitPairs);
        Assert.Equal((Current: 0, Pending: 2, timesMet: 0), (goals.Targets[0].Current, goals.Targets[0].Pending, timesMet));
        Assert.False(level.IsAtRest);
        // The first item has landed at 0.8 seconds, but the one delayed by 0.3 is still in flight.
        // It lands by 0.8 + 0.3 = 1.1 seconds.
        level.Clock.Advance(0.8);
        Assert.Equal((Current: 1, Pending: 1), (goals.Targets[0].Current, goals.Targets[0].Pending));
        level.Clock.Advance(0.3);
        Assert.Equal((IsMet: true, timesMet: 1), (goals.Targets[0].IsMet, timesMet));
        Assert.True(level.IsAtRest);
        Assert.Empty(level.Effects);
    }

    [Theory]
    [InlineData(Bomb, new[] { Bomb, AnyPowerUp }, AnyPowerUp)]
    [InlineData(BlueCup, new[] { BlueCup, BlueCup2 }, BlueCup2)]
    [InlineData(IceLayer, new[] { IceLayer, IceLayer2 }, IceLayer2)]
    [InlineData(IceLayer2, new[] { IceLayer, IceLayer2 }, IceLayer)]
    [InlineData(IceLayer2, new[] { IceLayer }, IceLayer)]
    [InlineData(RedColor, new[] { AnyPowerUp, RedColor }, RedColor)]
    public void An_item_counts_for_its_own_goal_only_if_no_other_goal_takes_it(
        Match3TargetItemEnum item, Match3TargetItemEnum[] types, Match3TargetItemEnum filled)
    {
        // An amount of 5 leaves room for both items, so a full goal never affects the choice.
        foreach (var type in types) goals.CreateTargetItemModel(type, 5);
        // One item counts at once, the other when it has landed.
        goals.AddToTargetItem(item, 1);
        goals.CreateTween(Somewhere, item);
        level.Clock.Advance(1);
        Assert.Equal(2, goals.Targets.Single(goal => goal.Type == filled).Current);
    }

    [Fact]
    public void A_collector_takes_nothing_while_another_area_is_in_play()
    {
        goals.RegisterCandyCollectorTargetItem(
            RedColor, new(level, SquareGroupBlockType.CandyCollectorBlock, [new(2, 0)]) { Durability = 9 });
        // Shows that the collector would take red, so the refusal below can only come from the
        // change of area.
        Assert.True(goals.CanAdd(RedColor));
        // The new area covers rows 3 to 5, while the collector stands in row 0.
        level.Board.ActiveArea = new(Index: 1, StartPosition: new(0, 3), EndPosition: new(2, 5), IsSeparated: true);
        Assert.False(goals.CreateTween(Somewhere, RedColor));
    }

    [Theory]
    [InlineData(PinkJelly, PinkFruit)]
    [InlineData(IceLayer, IceLayer2)]
    public void A_collector_takes_the_items_of_its_goal_until_it_is_full(Match3TargetItemEnum wanted, Match3TargetItemEnum item)
    {
        goals.RegisterCandyCollectorTargetItem(
            wanted, new(level, SquareGroupBlockType.CandyCollectorBlock, [new(2, 0)]) { Durability = 1 });
        // With a durability of 1, the first item takes the only place while still in flight. The
        // clock isn't advanced, so the second is refused before anything lands.
        Assert.True(goals.CreateTween(Somewhere, item));
        Assert.False(goals.CreateTween(Somewhere, item));
    }

    [Fact]
    public void A_met_goal_that_grows_is_open_again()
    {
        goals.CreateTargetItemModel(YellowJelly, 2);
        // Five items are collected, but only two are needed.
        goals.AddToTargetItem(YellowJelly, 5);
        // The count stops at the amount, so the three surplus items are lost. Once the goal has
        // grown to 2 + 3 = 5, one more item gives 3 and not 6.
        Assert.Equal((Current: 2, timesMet: 1), (goals.Targets[0].Current, timesMet));
        // The goal grows from two to five.
        goals.AddToGoalItem(YellowJelly, 3);
        goals.AddToTargetItem(YellowJelly, 1);
        Assert.Equal((Current: 3, Amount: 5, timesMet: 1), (goals.Targets[0].Current, goals.Targets[0].Amount, timesMet));
    }

    [Fact]
    public void Items_in_flight_can_be_counted_early_but_only_once()
    {
        goals.CreateTargetItemModel(RedColor, 2);
        goals.CreateTween(Somewhere, RedColor);
        // Turns the pending item into a counted one before it lands. The landing a moment later
        // must not raise the count to 2, which would meet the goal.
        goals.PushAllCommits();
        level.Clock.Advance(1);
        Assert.Equal((Current: 1, Pending: 0, timesMet: 0), (goals.Targets[0].Current, goals.Targets[0].Pending, timesMet));
    }
}
