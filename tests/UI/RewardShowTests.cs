/*
 * Plays the game's reward shows on a test stage and checks that they call back once, clean up
 * after themselves and leave the coin counter equal to the stock. A typical test makes rewards
 * with Grant, hands them to a show through Start, moves time on with Wait and taps with Press.
 * Start passes a callback that raises the shared count of calls, which AssertEnded compares
 * together with stock and counter. The tests expect the stock to hold the whole grant at once,
 * while the counter catches up as the show plays.
 */
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;
using Dornapel.Tests.Platform;
using static Dornapel.Game.Foundation.RewardTypes;

namespace Dornapel.Tests.UI;

public sealed class RewardShowTests : IDisposable
{
    /// <summary>
    /// Start switches on these names. The last has no case of its own there, so a misspelled name
    /// would play the trophies show instead of failing.
    /// </summary>
    private static readonly string[] Shows = ["chest", "cart", "counters", "backpack", "rising", "summary", "trophies"];

    private readonly TestStage stage = new();
    private readonly Ui ui;
    private readonly RewardCounter coins;
    /// <summary>
    /// xUnit creates a new instance for each case, so this begins at 0. A test that plays several
    /// shows must reset it or expect the sum.
    /// </summary>
    private int calls;

    public static TheoryData<string, int> ShowsAndCounts =>
        [.. from show in Shows from count in new[] { 0, 1, 3, 12 } select (show, count)];

    public static TheoryData<string> EveryShow => [.. Shows];

    /// <summary>
    /// Read from the player's data, whereas coins.Value is what the counter displays. The two
    /// differ while coins are in flight.
    /// </summary>
    private int Stock => ui.Game.MyDB.GetRewardData(Coin);

    public RewardShowTests()
    {
        ui = stage.NewUi();
        coins = ui.SceneLayer.Add(new RewardCounter(ui, Coin) { Place = new(300, 74) });
    }

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// The presses come at 0.4, 0.8 and 1.2 seconds, so the callback must have come by 1.3. An
    /// empty grant has to call back, too.
    /// </summary>
    [Theory]
    [MemberData(nameof(ShowsAndCounts))]
    public void Presses_skip_a_reward_show_which_calls_back_once_and_leaves_nothing_behind(string show, int count)
    {
        Start(show, Grant(count));
        var stockAfterGrant = Stock;

        for (var press = 0; press < 3; press++)
        {
            Wait(0.4);
            Press();
        }
        Wait(0.1);
        Assert.Equal(1, calls);

        // Leaves time for a second callback or a late change of the counter to show up.
        Wait(10);
        AssertEnded(stockAfterGrant);
    }

    [Theory]
    [MemberData(nameof(EveryShow))]
    public void A_reward_show_removed_at_any_moment_still_calls_back_once(string show)
    {
        foreach (var seconds in new[] { 0, 0.5, 1.5, 2.6 })
        {
            calls = 0;
            Start(show, Grant(3));
            Wait(seconds);
            // The last time, the show is removed soon after a press.
            if (seconds > 2) Press();

            // The list is a copy, because removing a node changes the collections that are being
            // walked.
            foreach (var node in ui.PanelLayer.Children.Concat(ui.FlightLayer.Children).Where(node => node is not Bubble).ToList())
                node.Remove();
            Wait(5);

            // Stock is read only now, so what this checks is that the counter has caught up with
            // it although its show was torn down.
            AssertEnded(Stock);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(5)]
    [InlineData(12)]
    [InlineData(30)]
    public void A_chest_lays_out_any_number_of_rewards_between_the_ribbon_and_the_chest(int count)
    {
        Start("chest", Grant(count));
        Wait(4);

        const float belowRibbon = 310;
        const float aboveChest = 900;
        var cells = ((Vexo_RewardChestClaimUI)ui.Panels[0]).seasonPassInfoPopUpRewards;

        Assert.All(cells, cell =>
        {
            // Place is the centre of a cell, hence the half sizes: a cell 200 wide must have its X
            // between 100 and Stage.Width - 100.
            Assert.InRange(cell.X, cell.Width / 2, Stage.Width - cell.Width / 2);
            Assert.InRange(cell.Y, belowRibbon + cell.Height / 2, aboveChest - cell.Height / 2);
            Assert.DoesNotContain(cells, other => other != cell && Vector2.Distance(other.Place, cell.Place) < cell.Width);
        });
    }

    [Fact]
    public void Chests_wait_for_each_other_and_take_presses_while_their_caller_holds_the_input()
    {
        var hold = ui.Block("a step on coming home", stage.Root.Life);
        Start("chest", Grant(1));
        Start("chest", Grant(3));

        // Both chests were started at once, yet only one panel may be open in each round, and each
        // round adds one callback.
        for (var chest = 1; chest <= 2; chest++)
        {
            Wait(3);
            Assert.Single(ui.Panels);
            Press();
            Wait(2);
            Assert.Equal(chest, calls);
        }

        // Only the test's own block is left, so the chests have released whatever they held.
        Assert.Equal([hold], ui.Input.Blocks.Current);
    }

    [Fact]
    public void The_counter_adds_coins_only_as_they_land()
    {
        var before = Stock;
        var seen = new List<int>();
        ui.Rewards.FlyToCounters(ui.Game.Rewards.Grant([new(Coin, 505)]), then: () => calls++);

        while (calls == 0)
        {
            Wait(0.05);
            // Sampled after each step, so the last sample includes the coin that ends the loop.
            // Distinct keeps the order of first appearance, so a skipped or extra amount fails the
            // comparison.
            seen.Add(coins.Value - before);
        }

        // Ten coins fly. The first nine are worth 50 each, and the last one 55.
        Assert.Equal([0, 50, 100, 150, 200, 250, 300, 350, 400, 450, 505], seen.Distinct());
    }

    [Theory]
    [MemberData(nameof(EveryShow))]
    public void The_counter_never_goes_down_and_the_game_can_end_in_mid_flight(string show)
    {
        var seen = new List<int> { coins.Value };
        Start(show, Grant(3));
        var stockAfterGrant = Stock;

        for (var tenth = 1; tenth <= 12; tenth++)
        {
            Wait(0.1);
            if (tenth is 5 or 10) Press();
            seen.Add(coins.Value);
        }

        // Equal neighbours pass; only a drop between two samples changes the sorted order.
        Assert.Equal(seen.Order(), seen);
        // Removes the whole scene 1.2 seconds into the show. The stock must not depend on the
        // flight being finished.
        stage.Root.Remove();
        Assert.Equal(stockAfterGrant, Stock);
        Assert.Empty(stage.Log);
    }

    [Fact]
    public void Every_reward_and_every_counted_item_has_a_picture()
    {
        const RewardTypes unknownKind = (RewardTypes)99;
        // Nothing looks at the sprites returned here. The check is that asking for them, even for
        // an undefined kind, logs nothing.
        foreach (var kind in Enum.GetValues<RewardTypes>().Append(unknownKind)) ui.Art.GetRewardSprite(kind);
        foreach (var goal in Enum.GetValues<EventGoalTarget>()) ui.Art.GetTargetSpirteForCollection(goal);
        foreach (var chest in Enum.GetValues<RewardChestType>())
            Assert.NotSame(ui.Art.GetChestSpirte(chest), ui.Art.GetChestSpirte(chest, isOpen: true));

        Assert.Empty(stage.Log);
    }

    /// <summary>Grants this number of rewards, each of them 20 pieces of one kind, beginning with coins.</summary>
    private Granted Grant(int count)
    {
        // Kinds are taken in order from Coin and wrap to 0 after Life, so a large count repeats
        // kinds.
        const int kinds = (int)RewardTypes.Life + 1;
        return ui.Game.Rewards.Grant(
            [.. Enumerable.Range((int)Coin, count).Select(i => new RewardDataType((RewardTypes)(i % kinds), 20))]);
    }

    private void Start(string show, Granted granted)
    {
        Action then = () => calls++;
        switch (show)
        {
            case "chest": ui.Rewards.PlayRewardChestAnimation(granted, then); break;
            case "cart": ui.Rewards.OnPlayAnimations(granted, then); break;
            case "counters": ui.Rewards.FlyToCounters(granted, then: then); break;
            case "backpack": ui.Rewards.PlayRewardCollectAnimation(granted, then: then, hasBackdrop: true); break;
            case "rising": ui.Rewards.OnPlayClaimAnimation(granted, coins, then); break;
            case "summary": ui.Rewards.OnShowRewardsCollectionSummary(granted.Rewards, then); break;
            default: ui.ItemMover.PlayTrophiesCollectAnimation(granted.Rewards.Count, coins, then); break;
        }
    }

    private void AssertEnded(int stock)
    {
        // Compared as one tuple, so a failure shows all three values together.
        Assert.Equal((calls: 1, Stock: stock, Value: stock), (calls, Stock, coins.Value));
        Assert.Empty(ui.PanelLayer.Children.Concat(ui.FlightLayer.Children).Where(node => node is not (Particles or Bubble))
            .Select(node => $"{node}").ToList());
        Assert.Empty(stage.Log);
    }

    private void Wait(double seconds) => stage.Clocks.Advance(seconds);

    /// <summary>
    /// Down and up arrive at the same point with no time between them, which makes a tap and not a
    /// drag.
    /// </summary>
    private void Press()
    {
        ui.Input.Take(new Pointer(PointerPhase.Down, new(100, 1500)));
        ui.Input.Take(new Pointer(PointerPhase.Up, new(100, 1500)));
    }
}
