/*
 * Runs short simulations with fixed seeds, so that a failure repeats, and prints all their faults
 * as the message of the failed assertion. The other tests feed known cases to the detectors, the
 * ledger of rewards and the check for nonsense texts, and compare what they report.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;

namespace Dornapel.Tests.Year;

/// <summary>Simulates for a few days what <c>./play measure year</c> simulates for a year.</summary>
public sealed class YearTests
{
    [Theory]
    [InlineData(nameof(Temper.Keen), 1, 6)]
    [InlineData(World.Team, 50, 2)]
    public void Days_with_kills_and_lost_connections_cause_no_faults(string cast, int level, int days)
    {
        var findings = new Findings();
        using var world = new World(cast, seed: 1, level, findings);
        while (world.Day < days)
        {
            world.LiveADay();
            // LiveADay has already raised Day, so this happens once, after the first day's
            // sessions and before the second's.
            if (world.Day == 1) world.Players[0].Device.Stop(kills: true);
        }

        Assert.True(findings.Faults.Count == 0, string.Join("\n\n", findings.Faults));
        // Without this, a run in which nobody gets anywhere would pass too, as it finds no faults.
        Assert.Contains(world.Players, player => player.Level > level);
    }

    [Fact]
    public void After_a_few_days_both_devices_of_a_player_have_everything_that_was_done_on_either()
    {
        var findings = new Findings();
        using var week = new Week(seed: 2, findings);
        week.Live(days: 4);

        Assert.True(findings.Faults.Count == 0, string.Join("\n\n", findings.Faults));
    }

    [Fact]
    public void The_ledger_reports_double_unmarked_undeserved_and_lost_rewards()
    {
        List<string> complaints = [];
        var ledger = new Ledger(complaints.Add, () => GameOptions.FirstDayOfTests);
        using DrivenGame driven = new() { Features = () => [] };
        var game = driven.Game;
        RewardList gift = [new(RewardTypes.Coin, 5)];
        ledger.Open(game, new Occasions(driven.App, complaints.Add, new Findings()));
        game.Preferences.Written += () => ledger.Written(game);

        game.Rewards.ClaimOnce("Gift", gift);
        game.Rewards.ClaimOnce("Other gift", gift);
        ledger.Audit();
        // Even after a payment under a wrong clock, the ledger must recognise the repeated "Gift" below.
        game.Calendar.Jump(TimeSpan.FromDays(400));
        game.Rewards.ClaimOnce("Gift under a wrong clock", gift);
        // Jumps back by the same 400 days, so that the rest runs under the first clock.
        game.Calendar.Jump(TimeSpan.FromDays(-400));
        Assert.Empty(complaints);

        // Without its key the game no longer knows that "Gift" was paid and pays again; only the
        // ledger's own record can tell.
        game.SPrefs.DeleteKey("Gift");
        game.Rewards.ClaimOnce("Gift", gift);
        // The empty mark leaves no trace of the payment, and the Grant after it has no claim at
        // all.
        game.Rewards.Claim(gift, isDue: () => true, mark: () => { });
        game.Rewards.Grant(gift);
        ledger.Audit();
        using DrivenGame drivenWithoutRewards = new() { Features = () => [] };
        // This fresh game has none of the rewards that the ledger saw paid, which stands for a
        // loss.
        ledger.Open(drivenWithoutRewards.Game, new Occasions(drivenWithoutRewards.App, complaints.Add, new Findings()));

        // Demands exactly four complaints in this order, so the steps above must keep theirs.
        Assert.Collection(
            complaints,
            paidTwice => Assert.Contains("pays twice", paidTwice),
            unmarked => Assert.Contains("marks nothing", unmarked),
            undeserved => Assert.Contains("for nothing", undeserved),
            lost => Assert.Contains("starts with", lost));
    }

    /// <summary>
    /// A wait of 56 days is nonsense unless "ago" or "hace" puts it in the past; an unfilled
    /// placeholder is nonsense even then.
    /// </summary>
    [Theory]
    [InlineData("56d 13h", true, true)]
    [InlineData("56d 13h ago", true, false)]
    [InlineData("hace 56d 13h", false, false)]
    [InlineData("hace [[time]]", false, true)]
    public void Placeholders_and_long_waits_are_nonsense_but_times_long_ago_are_not(string text, bool isEnglish, bool isNonsense) =>
        Assert.Equal(isNonsense, Device.IsNonsense(text, isEnglish));
}
