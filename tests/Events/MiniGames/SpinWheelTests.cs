/*
 * Checks the lucky wheel from its table of chances to the payment, the turning view and the times
 * of free spins. The manager holds the wheel that is due and its Spin returns null if none is,
 * while the rotator only has to stop on a slot that it's given. The tests start at 23:20 on a
 * Monday unless they need their own data, and move the clock with skip or with time away. Manager
 * fetches the manager at each call, so it's also right after a restart.
 */
using System.Text.Json.Nodes;
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.Events.MiniGames;

public class SpinWheelTests
{
    [Fact]
    public void A_hundred_thousand_spins_agree_with_the_table()
    {
        // For a chance of 0.1, 10,000 wins are expected and the tolerance is 4 * sqrt(9,000),
        // about 379. A slot with a chance of 0 has no tolerance and must not win at all.
        const int Spins = 100_000;
        using var game = NewGame();
        foreach (var wheel in Manager(game).spinWheelDataSO.Wheels)
        {
            // The fixed seed repeats the same spins in each run, so this test can't fail by bad
            // luck now and then.
            var dice = new Dice(5);
            var won = new int[wheel.Items.Count];
            for (var i = 0; i < Spins; i++)
            {
                var slot = wheel.GetProbability(dice)!.Value;
                won[slot]++;
            }

            // Each slot may differ from its chance by four standard deviations.
            foreach (var (slot, chance) in wheel.Chances().Index())
                Assert.Equal(chance * Spins, won[slot], 4 * Math.Sqrt(Spins * chance * (1 - chance)));
        }
    }

    [Fact]
    public void A_wheel_without_a_slot_that_can_win_is_faulty_and_does_not_spin()
    {
        using var game = NewGame();
        var wheelForAds = Manager(game).spinWheelDataSO.GetSpinWheelSO(SpinWheelType.WATCHAD)!;
        // A negative probability takes a slot out of the draw, and here it's the only slot.
        var slot = new Vexo_SpinWheelItem(SpinWheelItemType.Coin, ItemAmount: 1, ItemName: "", Probabilty: -1);
        // The copy made by "with" leaves the loaded table as it is.
        var wheelWithoutChances = wheelForAds with { Items = [slot] };
        Assert.Null(wheelWithoutChances.GetProbability(new Dice(1)));
        Assert.NotEmpty(wheelWithoutChances.Faults("wheel"));
    }

    [Fact]
    public void The_wheel_stops_on_the_slot_that_it_pays()
    {
        using var game = NewGame().Drive("press Lucky spin");
        var rotator = ((Vexo_SpinWheelView)game.App.Ui.Panels[^1]).spinWheelRotator;
        // The wheel has to turn to a lower slot, to a higher one and, with the second 3, to the
        // slot where it already stands.
        foreach (var slot in (int[])[0, 7, 3, 3, 4])
        {
            // No slot has the number -1, so the assertion also fails if the stopped callback
            // doesn't come.
            var stoppedAt = -1;
            rotator.StartSpinner(slot, stopped: () => stoppedAt = rotator.Slot, ended: () => { });
            game.WaitUntil(() => !rotator.isSpinnerRunning);
            Assert.Equal(slot, stoppedAt);
        }
    }

    [Theory]
    [InlineData("Spin")]
    [InlineData("Free spin")]
    public void An_interrupted_spin_is_paid_and_used_up(string button)
    {
        using var game = NewGame();
        var coins = game.Look.Coins;
        var paid = default(RewardDataType);
        // The manager reports the slot while the wheel on the screen is still turning, so the
        // reward is known before the kill.
        Manager(game).onSpinWheelUsed += (wheel, slot) => paid = wheel.RewardOf(slot);
        game.Drive($"press Lucky spin; press {button}").Kill().Drive("home");
        // The advertisement's wheel is due next, which shows that the restart didn't give the free
        // spin back.
        Assert.Equal(SpinWheelType.WATCHAD, Manager(game).DueType);
        // A reward that isn't coins is either a time of unlimited use or a number of items, so one
        // of the two must be there.
        if (paid.SelectRewardType == RewardTypes.Coin) Assert.Equal(coins + paid.Amount, game.Look.Coins);
        else Assert.True(game.Game.MyDB.IsUnlimited(paid.SelectRewardType) || game.Game.MyDB.GetRewardData(paid.SelectRewardType) > 0);
    }

    // Both times are in hours since midnight. For a free spin at 16:00, the last one must be 7 hours old, at 17:00 only 6. So a spin at
    // 10:30 is followed by one at 17:00.
    [Theory]
    [InlineData(10, 17)]
    [InlineData(10.5, 17)]
    [InlineData(9.5, 16.5)]
    [InlineData(17, 20)]
    [InlineData(22, 23)]
    [InlineData(23, 24 + 11)]
    [InlineData(23.5, 24 + 11.5)]
    public void The_wait_for_the_next_free_spin_gets_shorter_with_every_hour_of_the_day(double spun, double next)
    {
        var midnight = new DateTime(2025, 1, 6);
        // The rows fit a needed age of 23 hours minus the current hour. A spin at 17:00 is 2 hours
        // old at 19:00, where 4 are needed, and 3 hours old at 20:00, where 3 are enough. After a
        // spin at 23:00, the age reaches the 12 hours needed at 11:00 on the next day.
        Assert.Equal(midnight.AddHours(next), Vexo_SpinWheelManager.FreeSpinAfter(midnight.AddHours(spun)));
    }

    [Fact]
    public void The_free_spin_comes_when_the_countdown_ends_and_is_kept_after_midnight()
    {
        // The game begins at 23:20, so it is now 10:00. The next free spin comes at 17:00.
        using var game = NewGame().Drive("skip 640m; wait 1");
        // The free spin, and the one for an advertisement
        Manager(game).Spin(Manager(game).Wheel);
        Manager(game).Spin(Manager(game).Wheel);
        game.Drive("press Lucky spin").Expect(look => look.Texts.Any(text => text.StartsWith("Next free spin in 6h : 59m")));
        // This leads to 16:58, two minutes before the free spin, so nothing may be due yet.
        game.Drive("skip 418m; wait 2");
        Assert.Null(Manager(game).Spin(Manager(game).Wheel));
        game.Drive("skip 2m; wait 2").Expect(look => look.Texts.Contains("Free spin"));
        Assert.Equal(EventStatus.canCollect, Manager(game).thisEvent.status);
        // From 17:00, this leads to 0:30 on the next day. The spin that was due in the evening
        // must still be there.
        var untilAfterMidnight = TimeSpan.FromHours(7.5);
        game.Kill(away: untilAfterMidnight).Drive("home");
        Assert.Equal(SpinWheelType.FREE, Manager(game).DueType);
    }

    [Fact]
    public void Without_advertisements_the_wheel_shows_the_wait_for_the_next_free_spin()
    {
        // Without advertisement formats no wheel for an advertisement can follow the free spin, so
        // the countdown has to appear at once.
        using var game = new DrivenGame { Level = 23, Data = { ["ads.json"] = """{ "Formats": [] }""" } };
        game.Drive("home; press Lucky spin; press Free spin; wait 7; home; press Lucky spin");
        game.Expect(look => look.Texts.Any(text => text.StartsWith("Next free spin in ")));
    }

    [Fact]
    public void A_special_wheel_stays_selected_and_uses_up_the_stored_spin()
    {
        using var game = new DrivenGame { Level = 23 };
        var figures = JsonNode.Parse(File.ReadAllText(Path.Combine(AssetFolder.Find(), "data", Vexo_SpinWheelDataSO.File)))!;
        // A JSON node that has a parent can't be added to another place, so the wheel is cloned
        // before it's changed and appended.
        var diamond = figures["wheels"]![0]!.DeepClone();
        diamond["spinWheelType"] = "DIAMOND";
        // Only the first slot, the jackpot of 5,000 coins, can win.
        foreach (var item in diamond["items"]!.AsArray().Skip(1)) item!["probabilty"] = -1;
        figures["wheels"]!.AsArray().Add(diamond);
        game.Data[Vexo_SpinWheelDataSO.File] = figures.ToJsonString();
        var coins = game.Drive("home").Look.Coins;

        Manager(game).SetAndInitSpin(SpinWheelType.DIAMOND);
        game.Drive("press Lucky spin; press Spin; wait 7; home").Expect(look => look.Coins == coins + 5000);

        Assert.Equal(SpinWheelType.DIAMOND, Manager(game).currentSelectedSpinType);
        // Every player starts with one stored spin.
        Assert.Equal(0, Manager(game).FreeSpinCount);
    }

    [Fact]
    public void Each_evening_has_a_free_spin_and_a_like_and_the_fourth_like_earns_another_spin()
    {
        // Ends the loop below even if Spin doesn't return null. The comparison then fails instead
        // of the test hanging.
        const int TooManySpins = 9;
        using var game = NewGame();
        var manager = Manager(game);
        var winners = game.App.Find<SpinWheelFeature>()!.Winners!;
        // Seven days include the fourth like but not an eighth, so exactly one day has an extra
        // spin.
        for (var day = 1; day <= 7; day++)
        {
            var hasEarnedSpin = winners.Like(card: 0);
            Assert.Equal(day == 4, hasEarnedSpin);
            // A second like on the same evening comes too soon.
            Assert.Null(winners.Like(card: 1));

            List<SpinWheelType> spun = [];
            while (spun.Count < TooManySpins)
            {
                // A spin changes the wheel that is due, so the wheel must be read before it.
                var wheel = manager.Wheel;
                if (manager.Spin(wheel) is null) break;
                spun.Add(wheel.SpinWheelType);
            }

            // The spin earned on the fourth day comes before the one for an advertisement, which
            // is due when no free spin is left.
            Assert.Equal([.. Enumerable.Repeat(SpinWheelType.FREE, day == 4 ? 2 : 1), SpinWheelType.WATCHAD], spun);
            game.Drive("skip 1d; wait 1");
        }
    }

    [Fact]
    public void The_latest_winners_survive_a_restart_and_change_the_next_day()
    {
        using var game = NewGame();
        var winner = Winners()[0];
        // Five minutes after 23:20 it's still the same day, so the list must not change yet.
        game.Kill(away: TimeSpan.FromMinutes(5)).Drive("home");
        Assert.Equal(winner, Winners()[0]);
        game.Kill(away: TimeSpan.FromDays(1)).Drive("home");
        // Made-up winners have always won 10 to 50 minutes before they first appear.
        var timeSinceWin = game.Game.Calendar.Now - Winners()[0].WonAt;
        Assert.InRange(timeSinceWin, TimeSpan.FromMinutes(10), TimeSpan.FromMinutes(50));

        JackpotWinners Winners() => game.App.Find<SpinWheelFeature>()!.Winners!;
    }

    private static DrivenGame NewGame() => new DrivenGame
    {
        Level = 8,
        Now = new(2025, 1, 6, 23, 20, 0, DateTimeKind.Utc),
        Features = () => (IFeature[])[new EventsFeature(), new SpinWheelFeature()],
    }.Drive("home");

    private static Vexo_SpinWheelManager Manager(DrivenGame game) => game.App.Find<SpinWheelFeature>()!.Manager!;
}
