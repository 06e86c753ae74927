/*
 * Follows the daily gifts, the VIP pass and the treasure over long stretches of time and through
 * wrong clocks. The thirty-day test visits the game each morning but one and compares coins and
 * streaks with figures worked out from the day number. The clock tests move time to and fro with
 * MoveClockOf and count with TakeAllGifts what can still be claimed, which has to be nothing on a
 * day already used. Several tests run both with the game left open and with a restart, since the
 * two ways notice a new day differently.
 */
using Dornapel.Game.Economy;
using Dornapel.Game.Events.DailyQuests;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Economy;

public sealed class ThirtyDaysTests
{
    private const int MissedDay = 21;
    private const int VipDay = 8;
    private const int PriceOfMoves = 200;

    /// <summary>The game's own figures, because the test adds up the coins from all gifts.</summary>
    private static readonly string[] GiftFiles = ["daily-reward.json", "daily-bonus.json", "free-coins.json", "endless-treasure.json"];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_gift_is_right_for_thirty_days_with_one_missed(bool staysOpen)
    {
        using var game = Customer.At();
        foreach (var file in GiftFiles) game.Data[file] = File.ReadAllText(Path.Combine(TestBoard.Assets, "data", file));
        game.Drive("home");
        var visits = 0;
        var coinsFromGifts = 0;
        for (var day = 1; day <= 30; day++)
        {
            if (day != MissedDay) Visit(day);
            // Each restart returns to the exact morning hour, whatever the visit took, so the
            // times don't drift apart over the month.
            var nextMorning = Customer.Morning.AddDays(day);
            if (staysOpen) game.Drive("skip 1d; wait 2");
            else game.Quit(away: nextMorning - game.Now);
        }
        // The streak runs from day 1 to day 20 and breaks on the missed day 21. The nine days
        // after it can't beat that.
        Assert.Equal(MissedDay - 1, game.Feature<DailyBonusFeature>().Bonus!.GetMyBestStreak());
        // The coins pay for extra moves about every second day.
        Assert.InRange(coinsFromGifts / PriceOfMoves, 12, 18);

        void Visit(int day)
        {
            var before = game.Coins;
            // The pass bought on day 8 covers seven days, and so the days 9 to 14 count here. On
            // day 15 it must have run out.
            var isAlreadyVip = day is > VipDay and < VipDay + 7;
            // The VIP chest opens by itself only after a restart.
            game.Drive(staysOpen && isAlreadyVip ? "press VIP pass; home" : "home");
            if (day == VipDay) game.Drive("press VIP pass; press Weekly; press Free; home");
            // The weekly pass pays 1500 coins at once, and 75 on each of its days.
            var vipCoins = day == VipDay ? 1500 + 75
                : isAlreadyVip ? 75
                : 0;
            Assert.Equal(vipCoins, game.Coins - before);
            Assert.Equal(isAlreadyVip || day == VipDay, game.Feature<VipPassFeature>().Pass!.IsVIPOfferPurchased);

            before = game.Coins;
            var ladder = game.Feature<DailyRewardFeature>().Ladder!;
            var bonus = game.Feature<DailyBonusFeature>().Bonus!;
            // The streak begins again at 1 on day 22, but the reward ladder goes by visits and
            // loses nothing. On day 22 there have been 20 visits, so the ladder stands at 20 % 7 +
            // 1 = 7.
            var streakDay = day < MissedDay ? day : day - MissedDay;
            Assert.Equal(visits % 7 + 1, ladder.CurrentDay);
            Assert.Equal(streakDay, bonus.GetMyClaimedIndex());
            Assert.Equal(streakDay - 1, bonus.Streak);
            game.Drive("press Daily reward; home; press Daily bonus; home; press Free coins; home");
            // Pressing the three buttons has to use up the gifts, so none of them may still be
            // due.
            Assert.False(ladder.IsDue || bonus.CanCollectReward || game.Feature<FreeCoinsFeature>().Coins!.CanCollectFreeCoins);
            Assert.Equal(streakDay, bonus.Streak);

            // The treasure starts a new turn on a homecoming, which is why the player comes home
            // again before its button is expected.
            Assert.True(game.ComeHomeAgain().Shows(EndlessTreasureFeature.ButtonName));
            game.Drive("home; press Endless treasure; press Offer 1; home");
            visits++;
            coinsFromGifts += game.Coins - before;
        }
    }

    [Fact]
    public void Nothing_needs_an_advertisement_when_there_are_none()
    {
        using var game = new DrivenGame { Level = 30, Now = Customer.Morning, Data = { ["ads.json"] = """{ "Formats": [] }""" } };
        var treasure = game.Drive("home; press Endless treasure; press Offer 1; home").Feature<EndlessTreasureFeature>().Treasure!;
        // The offer after the claimed one needs an advertisement, and is skipped.
        Assert.Equal(2, treasure.GetCurrentOfferCount(SidePanels.MainPanel));
        Assert.DoesNotContain(
            Enumerable.Range(0, 20), slot => treasure.OfferAt(SidePanels.MainPanel, slot).OfferType == SaleOfferCardType.watchAd);
        Assert.False(game.Feature<DailyQuestsFeature>().Quests!.CanExchange);
    }

    /// <summary>
    /// Goes to one minute before each change and then past it: 719 minutes is 11 hours and 59
    /// minutes. The treasure's panel is left open on purpose, because it has to close by itself
    /// when the turn ends.
    /// </summary>
    [Fact]
    public void The_treasure_runs_for_twelve_hours_rests_for_twelve_and_then_restarts_its_chains()
    {
        using var game = Customer.At().Drive("home; press Endless treasure; press Offer 1; home");
        var treasure = game.Feature<EndlessTreasureFeature>().Treasure!;

        game.Drive("skip 719m; press Endless treasure");
        Assert.Equal((IsOpen: true, Claimed: 1), (treasure.Periods.IsOpen, Claimed: treasure.GetCurrentOfferCount(SidePanels.MainPanel)));
        game.Drive("skip 1m; wait 2").Expect(look => look.Open.Count == 0);
        game.Drive("skip 719m; wait 2").ComeHomeAgain();
        Assert.Equal(StaticEndlessTreasureEventTimer.State.Finished, treasure.Periods.GetCurrentState());
        game.Drive("skip 1m; wait 2");
        Assert.Equal(StaticEndlessTreasureEventTimer.State.None, treasure.Periods.GetCurrentState());
        // The next turn starts when the player comes home.
        game.Drive("press Events; press Home");
        Assert.Equal((IsOpen: true, IsEventFreshUnlocked: true, Claimed: 0),
            (treasure.Periods.IsOpen, treasure.Periods.IsEventFreshUnlocked, Claimed: treasure.GetCurrentOfferCount(SidePanels.MainPanel)));
    }

    /// <summary>
    /// Gifts are taken on two days in a row, which gives a streak of 2. Counted from the second
    /// day, the jumps then lead to -1, 0, -3, -1 and 0, so no new day is reached and nothing may be
    /// paid. The step after them opens a really new day.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Turning_the_clock_back_and_forth_pays_nothing_twice(bool restarts)
    {
        using var game = Customer.At().Drive("home; press VIP pass; press Free; home");
        TakeAll();
        MoveClock(1);
        TakeAll();
        var coins = game.Coins;

        // No jump leads beyond the day of the last gifts.
        foreach (var days in (int[])[-1, 1, -3, 2, 1])
        {
            MoveClock(days);
            Assert.Equal(0, TakeAll());
        }
        Assert.Equal((coins, 2), (game.Coins, game.Feature<DailyBonusFeature>().Bonus!.Streak));
        MoveClock(1);
        // The VIP chest may have opened by itself.
        Assert.InRange(TakeAll(), 3, 4);

        void MoveClock(int days) => MoveClockOf(game, days, restarts);

        int TakeAll() => TakeAllGifts(game);
    }

    /// <summary>
    /// The clock goes 400 days wrong and comes back, twice over. What can be claimed on the wrong
    /// date isn't checked, but back on the true day nothing may be left to claim. The open
    /// treasure, the streak and the pass have to be as they were, and the next day continues the
    /// streak at 2.
    /// </summary>
    [Theory]
    [InlineData(400, true)]
    [InlineData(400, false)]
    [InlineData(-400, true)]
    [InlineData(-400, false)]
    public void A_clock_that_was_wrong_for_a_while_repeats_no_gift_and_costs_neither_streak_nor_pass(int days, bool restarts)
    {
        using var game = Customer.At().Drive("home; press VIP pass; press Free; home; press Endless treasure; press Offer 1; home");
        TakeAllGifts(game);
        for (var times = 0; times < 2; times++)
        {
            MoveClockOf(game, days, restarts);
            TakeAllGifts(game);
            MoveClockOf(game, -days, restarts);
            Assert.Equal(0, TakeAllGifts(game));
        }

        Assert.Equal(1, game.Feature<DailyBonusFeature>().Bonus!.Streak);
        var treasure = game.Feature<EndlessTreasureFeature>().Treasure!;
        Assert.True(treasure.Periods.IsOpen);
        Assert.Equal(1, treasure.GetCurrentOfferCount(SidePanels.MainPanel));
        MoveClockOf(game, 1, restarts);
        // The VIP chest may have opened by itself.
        Assert.InRange(TakeAllGifts(game), 3, 4);
        Assert.Equal(
            (2, true), (game.Feature<DailyBonusFeature>().Bonus!.Streak, game.Feature<VipPassFeature>().Pass!.IsVIPOfferPurchased));
    }

    private static void MoveClockOf(DrivenGame game, int days, bool restarts)
    {
        // With a restart, time passes while the game is closed. Otherwise the calendar jumps while
        // the game runs, and the short wait gives it a chance to notice.
        if (restarts) game.Quit(TimeSpan.FromDays(days));
        else game.Game.Calendar.Jump(TimeSpan.FromDays(days));
        game.Drive("wait 2; home");
    }

    /// <returns>The number of gifts that could be claimed. After a restart, the VIP chest has opened by itself.</returns>
    private static int TakeAllGifts(DrivenGame game)
    {
        var bonus = game.Feature<DailyBonusFeature>().Bonus!;
        // The array is filled before anything is counted, so all four gifts are tried even if the
        // first is refused. A refused claim returns null, which makes 4 the highest possible
        // result.
        return new[]
        {
            bonus.CollectedTodayReward(bonus.GetMyClaimedIndex()),
            game.Feature<DailyRewardFeature>().Ladder!.Take(),
            game.Feature<FreeCoinsFeature>().Coins!.Claim(),
            game.Feature<VipPassFeature>().Pass!.OnTodayRewardCollect(),
        }.Count(granted => granted is not null);
    }
}
