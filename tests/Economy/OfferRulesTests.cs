/*
 * Checks the rules for shop packs, timed offers and daily gifts by playing a simulated game with
 * short text commands. A test builds its own game through Customer.At or DrivenGame, then drives
 * it "home" and through button presses, and compares coins, buttons, open panels and logged errors
 * with the expected figures. Changes to a data file are made before the drive or restart that is
 * meant to read them. Time moves in three ways: "skip" and "wait" inside a drive, Quit with a time
 * away, and jumps of the game's calendar. After a restart the features are fetched again, so that
 * what they report comes from storage.
 */
using System.Text.RegularExpressions;
using Dornapel.Game;
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Economy;

public sealed class OfferRulesTests
{
    /// <summary>
    /// In each row, the pattern is replaced wherever it matches in the file's text, and the last
    /// column is a part of the expected message. For example, turning Coinbundle_2 into
    /// Coinbundle_1 gives two packs one name, and the log has to say so.
    /// </summary>
    [Theory]
    [InlineData("shop.json", "\"Coin\": 800", "\"Coin\": -800", "too little")]
    [InlineData("shop.json", "Coinbundle_2", "Coinbundle_1", "2 packs have this name")]
    [InlineData("free-coins.json", "Coin\"", "Cake\"", "Cake is no reward")]
    [InlineData("savings.json", "100", "-100", "too little")]
    [InlineData("daily-reward.json", @"\[[^\]]*\]", "[]", "has 0 entries")]
    [InlineData("daily-bonus.json", @"\[[^\]]*\]", "[ null ]", "is empty")]
    [InlineData("star-bag.json", @"\[[^\]]*\]", "[]", "has 0 entries")]
    [InlineData("festive-bag.json", "10,", "0,", "too little")]
    [InlineData("starter-packs.json", @"\[ 0,[^\]]*\]", "[]", "has 0 entries")]
    [InlineData("starter-offer.json", "150", "-1", "too little")]
    [InlineData("starter-bundles.json", "TapBreaker", "Spoon", "Spoon is no reward")]
    [InlineData("special-offer.json", "{ \"Coin[^}]*}", "{}", "there is no reward")]
    [InlineData("vip-pass.json", "Weekly", "Daily", "the Weekly pass is missing")]
    [InlineData("endless-treasure.json", "\"Booster\",[^\\]]*\\]", "\"Booster\", \"saleOfferDataByCategories\": []", "has 0 entries")]
    public void A_broken_file_is_named_and_switches_off_only_its_own_feature(string file, string pattern, string replacement, string fault)
    {
        using var game = Customer.At();
        game.Data[file] = Regex.Replace(TestFigures.Read(file)!, pattern, replacement);
        // The error is announced before the drive that causes it, so that the game's own check of
        // the log accepts it.
        game.ExpectedErrors.Add($"data/{file}");

        game.Drive("home");

        Assert.Contains(game.Log, line => line.Contains(file) && line.Contains(fault));
        // The shop door and the VIP button stand for the features that must survive. A broken
        // savings.json, for instance, leaves both in place, while a broken shop.json takes away
        // the door but not the VIP button.
        Assert.Equal(file != "shop.json", game.App.Doors.Has(Door.Shop));
        Assert.Equal(file != "vip-pass.json", game.Shows(VipPassFeature.ButtonName));
    }

    /// <summary>
    /// The player comes home five times, once at the start and four times in the loop, but the list
    /// holds three panels. So a visit opens at most one offer here, and the remaining visits open
    /// none once each offer has had its turn.
    /// </summary>
    [Fact]
    public void Coming_home_shows_one_offer_and_the_others_wait_their_turn()
    {
        using var game = Customer.At(level: 54, root =>
        {
            root.SPrefs.SetInt(DBKeys.LastTimeShowedSpecialOffer, 29);
            root.SPrefs.SetInt(DBKeys.PiggyBankStorage, 5000);
        });
        var seen = new List<string>();
        // The listener has to be in place before the first drive, because the first offer already
        // opens on that visit.
        game.App.Ui.PanelOpened.Listen(panel => seen.Add(panel.ScreenName));

        game.Drive("home");
        for (var visit = 0; visit < 4; visit++) game.ComeHomeAgain().Drive("home");

        Assert.Equal(["StarterOffer", "SpecialOffer", "Savings"], seen);
        // Each time the special offer is shown, this level rises by 15.
        Assert.Equal(29 + 15, game.Game.SPrefs.GetInt(DBKeys.LastTimeShowedSpecialOffer));
    }

    /// <summary>
    /// One game passes through the levels 1 to 50 by writing the level straight to storage. Two
    /// lists are collected on the way: the first level at which each side button is unlocked, and
    /// the levels at which the starter offer is due.
    /// </summary>
    [Fact]
    public void Each_offer_appears_at_its_level()
    {
        using var game = Customer.At(level: 1).Drive("home");
        var firstLevels = new Dictionary<string, int>();
        var starterLevels = new List<int>();
        for (var level = 1; level <= 50; level++)
        {
            game.Game.SPrefs.SetInt(DBKeys.Level, level);
            // No level is really won here, so the treasure is told to check its state for the new
            // level before the buttons are read.
            game.Feature<EndlessTreasureFeature>().Treasure!.Periods.CheckEventStatus();
            // A button whose state is null is hidden and doesn't match the pattern, and neither
            // does a locked one. TryAdd keeps the first level found for a name. The bundle buttons
            // share one entry, because which of them is on show can vary.
            foreach (var button in game.App.Sockets.SideButtons.All.Where(button => button.State() is { IsLocked: false }))
                firstLevels.TryAdd(button.Name.EndsWith("bundle", StringComparison.Ordinal) ? "Bundle" : button.Name, level);
            var starter = game.Feature<StarterOfferFeature>().Offer!;
            if (!starter.CanShowOfferInCurrentLevel) continue;
            starterLevels.Add(level);
            // The offer of level 24 stays unseen, so it is due again at level 25.
            if (level != 24) game.Game.SPrefs.SetInt(starter.GetOfferShowedSaveKey(), 1);
        }

        // The offer comes every five levels from 19 on. Level 25 is the exception: the offer of
        // level 24 wasn't marked as shown, so it is still due one level later. Once marked there,
        // it rests until 29.
        Assert.Equal([19, 24, 25, 29, 34, 39, 44, 49], starterLevels);
        Assert.Equal(
            "Free coins 1, Festive bag 1, Star bag 2, Daily reward 5, Daily bonus 5, Starter pack 5, Endless treasure 14, "
                + "Bundle 21, VIP pass 23, Savings 49",
            string.Join(", ", firstLevels.Select(first => $"{first.Key} {first.Value}")));

        // The starter offer gives its coins once, even if it is open twice, and never returns.
        var offer = game.Feature<StarterOfferFeature>().Offer!;
        var coins = game.Coins;
        offer.ShowOfferPackUI();
        offer.ShowOfferPackUI();
        game.Drive("press Free; press Free");
        const int nextOfferLevel = 54;
        game.Game.SPrefs.SetInt(DBKeys.Level, nextOfferLevel);
        // Two panels are open and Free is pressed in both, yet the coins rise by 150 and not by
        // 300. Level 54 would be next after 49, so a false value there shows that the claimed
        // offer is gone for good.
        Assert.Equal((coins + 150, false), (game.Coins, offer.CanShowOfferInCurrentLevel));
    }

    /// <summary>
    /// Assert.Single does two jobs here: it fails unless exactly one bundle button is visible, and
    /// it returns that button's name for the next press. After six claims no bundle is left, and a
    /// day later there is one again.
    /// </summary>
    [Fact]
    public void A_bundle_is_always_offered_until_all_of_them_are_taken_that_day()
    {
        using var game = Customer.At(level: 30);
        const int bundles = 6;
        for (var taken = 0; taken < bundles; taken++)
        {
            // Both without and with a new homecoming since the last one was taken.
            if (taken % 2 == 0) game.ComeHomeAgain();
            game.Drive($"home; press {Assert.Single(Offered())}; press Free; home");
        }

        Assert.Empty(Offered());
        game.Drive("skip 1d; wait 2");
        Assert.Single(Offered());

        // Looks at the screen again whenever it is called, so a result reflects the last drive.
        IEnumerable<string> Offered() =>
            MainSceneStarterBundleButton.ButtonPacks.Select(StarterBundlesFeature.ButtonName).Where(game.Shows);
    }

    /// <summary>
    /// The game starts on a Sunday at 18:00. A full turn of twelve hours would last until 06:00 on
    /// Monday, but the calendar period ends at midnight, and the earlier of the two has to win.
    /// </summary>
    [Fact]
    public void The_treasure_ends_with_its_calendar_period_even_if_its_turn_would_last_longer()
    {
        var sunday = new DateTime(2025, 1, 12, 18, 0, 0, DateTimeKind.Utc);
        using var game = new DrivenGame { Level = 30, Now = sunday }.Drive("home");
        Assert.Equal(sunday.Date.AddDays(1), game.Feature<EndlessTreasureFeature>().Treasure!.Periods.EndsAt);
    }

    /// <summary>
    /// Whatever came before, a visit on Friday 10 January at 11:00 must start a fresh turn. The
    /// starts are on Thursday the 9th or Sunday the 5th. In the last row, the game is already
    /// running on Friday at 10:00, but the player hasn't come home that day, so the turn mustn't
    /// have begun yet.
    /// </summary>
    [Theory]
    [InlineData(9, "home")]
    [InlineData(9, "home; skip 13h; wait 2; home")]
    [InlineData(5, "home")]
    [InlineData(5, "home; skip 4d; wait 2; press Events; press Home")]
    [InlineData(5, "home; skip 5d; wait 2")]
    public void The_treasure_opens_on_its_days_whatever_was_played_before(int startDay, string earlier)
    {
        using var game = new DrivenGame { Level = 30, Now = new(2025, 1, startDay, 10, 0, 0, DateTimeKind.Utc) };
        // Uses the game's own calendar, because the expected opening day depends on its entries.
        game.Data["event-calendar.json"] = File.ReadAllText(Path.Combine(TestBoard.Assets, "data", "event-calendar.json"));
        game.Drive(earlier);
        var friday = new DateTime(2025, 1, 10, 11, 0, 0, DateTimeKind.Utc);
        // The time away is worked out from the game's present clock, so that all rows meet at the
        // same moment however long their earlier steps took.
        game.Quit(friday - game.Now);
        var timeLeft = game.Drive("home").Feature<EndlessTreasureFeature>().Treasure!.Periods.EndsAt.LeftAt(game.Now);
        var wholeTurn = TimeSpan.FromHours(12);
        // The lower limit allows five minutes for the time that the drive itself uses up. A turn
        // that had begun at 10:00 would have only eleven hours left and fail.
        Assert.InRange(timeLeft, wholeTurn - TimeSpan.FromMinutes(5), wholeTurn);
    }

    /// <summary>
    /// The game opens at 09:00, so after twelve hours the turn is over and the rest has just begun.
    /// The expected text stops after "11h 5" because the steps take some seconds, which leaves the
    /// remaining time a little under twelve hours. After another twelve hours the rest is over too,
    /// and the news asks for a visit to the home screen.
    /// </summary>
    [Theory]
    [InlineData(10, "skip 12h", "Endless Treasure: back in 11h 5")]
    [InlineData(10, "skip 12h; wait 2; skip 12h", "Endless Treasure: back on your next visit to the home screen!")]
    [InlineData(12, "skip 12h", "Endless Treasure has finished. It's back in 11h 5")]
    public void While_the_treasure_is_closed_the_calendar_says_when_it_returns(int day, string steps, string newsStart)
    {
        using var game = new DrivenGame { Level = 30, Now = new(2025, 1, day, 9, 0, 0, DateTimeKind.Utc) };
        game.Drive($"home; {steps}; wait 2; press Events; press Calendar")
            .Expect(look => look.Texts.Any(text => text.StartsWith(newsStart)));
    }

    [Fact]
    public void Every_side_button_has_a_caption_or_countdown_and_disappears_once_its_gift_is_claimed()
    {
        using var game = Customer.At().Drive("home");
        // OfType drops the null states of hidden buttons. The count of 10 below is needed as well,
        // since a check of all states would also pass with few or no buttons.
        var states = game.App.Sockets.SideButtons.All.Select(button => button.State()).OfType<SideButtonState>().ToList();

        Assert.Equal(10, states.Count);
        Assert.All(states, state => Assert.True(state.Caption is not null || !state.EndsAt.IsNever));
        game.Drive("press Daily reward; home; press Free coins; home");
        Assert.False(game.Shows("Daily reward") || game.Shows("Free coins"));
    }

    /// <summary>
    /// One level is lost and one is won, so a single star shows that the loss added nothing. Level
    /// 49 is where the savings button first unlocks in this class, and at 48 the same win has to
    /// leave the pot at 0. No star may still be waiting for its animation after the return home.
    /// </summary>
    [Theory]
    [InlineData(48, 0)]
    [InlineData(49, 100)]
    public void A_won_level_fills_the_star_bag_and_the_savings_once_they_are_unlocked(int level, int pot)
    {
        using var game = new DrivenGame { Level = level };

        game.Drive("home; press Level; press Play; lose; press Close; press Give up; home; press Level; press Play; win; home");

        var bag = game.Feature<StarBagFeature>().Bag!;
        Assert.Equal((pot, CurrentArchivedStar: 1, starToAnimate: 0),
            (game.Feature<SavingsFeature>().PiggyBank!.GetCurrentGoldPot(), bag.CurrentArchivedStar, bag.starToAnimate));
    }

    /// <summary>
    /// A null in the second column means that the bag must refuse to open. At level 23 the target
    /// is 25, so the bag is one level too early. At level 24 it opens, pays 50 coins and moves its
    /// target to 35.
    /// </summary>
    [Theory]
    [InlineData(23, null, 25)]
    [InlineData(24, 50, 35)]
    [InlineData(50, 70, 55)]
    [InlineData(94, 80, 105)]
    public void The_festive_bag_opens_only_once_and_not_before_its_level(int level, int? coins, int target)
    {
        using var game = Customer.At(level);
        var bag = game.Feature<FestiveBagFeature>().Bag!;

        var opened = bag.Open();
        Assert.Equal(coins, opened is null ? null : game.Coins - Customer.CoinsAtStart);
        // A second try must give nothing, and the target checked next is therefore the one set by
        // the first.
        Assert.Null(bag.Open());
        Assert.Equal(target, game.Game.SPrefs.GetInt(DBKeys.SantaBagTargetLevel));
        // The bag opens one level before its target. Nobody gets beyond level 101, so a later bag has no button.
        var button = game.App.Sockets.SideButtons.All.Single(button => button.Name == FestiveBagFeature.ButtonName);
        // With a target of 55, the bag would open at level 54, so its button has a state. With a
        // target of 105, that would be level 104, beyond 101, and the state has to be null.
        Assert.Equal(target - 1 <= 101, button.State() is not null);
    }

    [Fact]
    public void Starter_packs_follow_their_pattern_and_skip_the_one_bought_last()
    {
        using var game = Customer.At();
        // Offered in turn: Premium_StarterPack_Combo (2), StarterPack_Combo (0) and StarterPack (1).
        // There is no pack 9, and the second 2 is left out.
        game.Data["starter-packs.json"] = Regex.Replace(TestFigures.Read("starter-packs.json")!, @"\[ 0,[^\]]*\]", "[ 2, 9, 0, 2, 1 ]");
        // Both helpers look up their object on each call, because the game is restarted in between
        // and the current pack changes with time.
        Vexo_StarterPackScript Packs() => game.Feature<StarterPackFeature>().Packs!;
        StarterPackOptions Offered() => Packs().currentOfferPackData!.Id;

        game.Drive("home; skip 14m; wait 2");
        Assert.Equal(StarterPackOptions.Premium_StarterPack_Combo, Offered());
        game.Drive("skip 1m; wait 2");
        Assert.Equal(StarterPackOptions.StarterPack_Combo, Offered());
        var firstBought = Packs().currentOfferPackData!;
        // The purchase moves the offer on at once, without waiting for the 15 minutes to pass.
        Packs().OnPurchaseComplete(firstBought);
        Assert.Equal(StarterPackOptions.StarterPack, Offered());
        game.Quit(TimeSpan.FromHours(1)).Drive("home");
        // After an hour away, the turn starts again at the first pack of the pattern with its full
        // time. The minutes are rounded because the drive takes a few seconds.
        Assert.Equal((StarterPackOptions.Premium_StarterPack_Combo, 15), (Offered(), Math.Round(Packs().GetRemaningTime().TotalMinutes)));
        // StarterPack_Combo would be next, but it was bought last.
        game.Drive("skip 15m; wait 2");
        Assert.Equal(StarterPackOptions.StarterPack, Offered());

        // If the clock is put back, another pack is offered for the full 15 minutes.
        game.Drive("press Starter pack; skip -20h; wait 2");
        Assert.Equal(15, Math.Round(Packs().GetRemaningTime().TotalMinutes));
        // The panel was opened before the clock went back, so it has to follow the change and show
        // the pack that is on offer now.
        var shown = Assert.IsType<Vexo_CommonOfferPackPanelController>(game.App.Ui.Panels[^1]);
        Assert.Same(Packs().currentOfferPackData, shown.currentOpenPack);

        // No pack can be bought twice a day, or twice in a row.
        var secondBought = Packs().currentOfferPackData!;
        Assert.NotNull(Packs().OnPurchaseComplete(secondBought));
        Assert.Null(Packs().OnPurchaseComplete(firstBought));
        game.Quit(TimeSpan.FromDays(3));
        // Three days away rule out the limit of one purchase a day, so this refusal can come only
        // from the rule against buying the same pack twice in a row. The other pack is accepted
        // right after it.
        Assert.Null(Packs().OnPurchaseComplete(secondBought));
        Assert.NotNull(Packs().OnPurchaseComplete(firstBought));
    }

    /// <summary>
    /// The bonus is collected on 28 days in a row, with the calendar moved on by a day after each.
    /// The next day to claim is then 1 again, while the streak stands at 28.
    /// </summary>
    [Fact]
    public void The_daily_bonus_starts_over_after_its_last_day_but_the_streak_goes_on()
    {
        using var game = Customer.At();
        var bonus = game.Feature<DailyBonusFeature>().Bonus!;
        for (var day = 1; day <= 28; day++)
        {
            Assert.NotNull(bonus.CollectedTodayReward(day));
            game.Game.Calendar.Jump(TimeSpan.FromDays(1));
        }

        Assert.Equal((1, 28), (bonus.GetMyClaimedIndex(), bonus.Streak));
        // A day that is itself a milestone leads to the next one, so 7 gives 14. Day 28 is the
        // last milestone and gives itself.
        Assert.Equal([7, 7, 14, 14, 28], new[] { 0, 6, 7, 13, 28 }.Select(bonus.GetNextMileStoneForStep));
    }

    /// <summary>
    /// The clock is set to 23:00, where the first purchase succeeds and the second has to wait 60
    /// minutes. Two hours later it is 01:00 on the next day, and the pack is free again. Going back
    /// three hours leads to 22:00 on the first day, where the purchase is still on record and
    /// blocks another.
    /// </summary>
    [Fact]
    public void Each_pack_can_be_claimed_once_a_calendar_day()
    {
        using var game = Customer.At();
        var calendar = game.Game.Calendar;
        var cooldowns = new PackCooldowns(game.Game);
        calendar.Jump(game.Game.Days.UntilTomorrow - TimeSpan.FromHours(1));
        Assert.True(TryToBuy());
        // Another device may take another pack on the same day, so the deed names the pack.
        Assert.True(game.Game.PaidDeeds.IsDone(PaidDeeds.Of(PaidDeeds.OfDay(PackCooldowns.Key, game.Game.Days.Now), "Pack")));
        Assert.False(TryToBuy());
        Assert.Equal(60, Math.Round(cooldowns.Left("Pack").TotalMinutes));
        calendar.Jump(TimeSpan.FromHours(2));
        Assert.True(TryToBuy());
        calendar.Jump(TimeSpan.FromHours(-3));
        Assert.False(TryToBuy());

        bool TryToBuy() => game.App.Buy(MiscEvents.none, [new(RewardTypes.Coin, 1)], mark: () => { }, id: "Pack") is not null;
    }

    /// <summary>
    /// The coin chain has seven places. The eight claims use the places 0 to 6 and then 0 again, so
    /// the count must be 1 after the restart and a further claim of place 0 is refused. The main
    /// panel has a count of its own, which stays at 0.
    /// </summary>
    [Fact]
    public void Each_chain_of_the_treasure_starts_over_at_its_end_and_is_stored()
    {
        using var game = Customer.At().Drive("home");
        var treasure = game.Feature<EndlessTreasureFeature>().Treasure!;
        for (var claims = 0; claims < 8; claims++) Assert.NotNull(treasure.Claim(SidePanels.Coin, claims % 7));

        treasure = game.Kill().Drive("home").Feature<EndlessTreasureFeature>().Treasure!;

        Assert.Equal((1, 0), (treasure.GetCurrentOfferCount(SidePanels.Coin), treasure.GetCurrentOfferCount(SidePanels.MainPanel)));
        Assert.Null(treasure.Claim(SidePanels.Coin, 0));
    }

    [Fact]
    public void A_chain_keeps_its_place_with_and_without_advertisements_and_restarts_in_the_next_period()
    {
        using var game = new DrivenGame { Level = 30, Now = Customer.Morning };
        var offers = new[] { 25, 15, 40, 50, 60, 70 }.Select(coins =>
        {
            var type = coins is 25 or 40 or 60 ? "watchAd" : "free";
            return $$"""{ "offerType": "{{type}}", "giveRewards": { "Coin": {{coins}} } }""";
        });
        var chain = $"\"Coin\", \"saleOfferDataByCategories\": [ {string.Join(", ", offers)} ]";
        // The pattern reaches from the name of the coin chain to the first closing bracket, so the
        // six offers replace the whole list.
        game.Data["endless-treasure.json"] = Regex.Replace(TestFigures.Read("endless-treasure.json")!, @"""Coin"", ""sale[^\]]*\]", chain);

        // Without advertisements, the offers of 25, 40 and 60 coins are skipped.
        List<int> paid = [];
        foreach (var hasAdvertisements in (bool[])[false, true, false, false, false, true])
        {
            // An empty list of formats leaves the game without advertisements. Removing the entry
            // brings them back.
            if (hasAdvertisements) game.Data.Remove("ads.json");
            else game.Data["ads.json"] = """{ "Formats": [] }""";
            paid.Add(Take(game.Quit()));
        }
        // Without advertisements the first claim skips 25 and pays 15. With them the next pays 40.
        // Then come 50 and, past 60, 70. The chain starts over, skips 25 again and pays 15, and
        // the last claim pays 40.
        Assert.Equal([15, 40, 50, 70, 15, 40], paid);
        // The last round left advertisements on, so the first offer of the new period counts again
        // and pays its 25 coins.
        Assert.Equal(25, Take(game.Quit(TimeSpan.FromDays(1))));

        static int Take(DrivenGame game)
        {
            var treasure = game.Drive("home").Feature<EndlessTreasureFeature>().Treasure!;
            return treasure.Claim(SidePanels.Coin, treasure.GetCurrentOfferCount(SidePanels.Coin))!.Rewards.AmountOf(RewardTypes.Coin);
        }
    }

    /// <summary>
    /// The player comes home three times after a lost level: too early, after the waiting time, and
    /// once more. The pass opens by itself on the second visit alone, so one loss doesn't bring it
    /// up again and again.
    /// </summary>
    [Fact]
    public void The_VIP_pass_is_offered_after_a_lost_level_but_not_in_the_first_half_hour()
    {
        using var game = Customer.At();
        // Shortens the half hour to 20 seconds.
        game.Data["vip-pass.json"] = TestFigures.Read("vip-pass.json")!.Replace("1800", "20");
        game.Drive("home").App.SceneController.isLostLastLevel = true;

        game.ComeHomeAgain().Expect(look => look.Open.Count == 0);
        game.Drive("wait 20").ComeHomeAgain().Expect(look => look.Open.Contains("VipPass"));
        game.Drive("home").ComeHomeAgain().Expect(look => look.Open.Count == 0);
    }

    /// <summary>
    /// Each text is stored under three keys, so readers also meet text in a form they don't expect:
    /// broken JSON, a bare date, nulls, an index of 77 and a start time near the upper limit of a
    /// 64-bit number. The game must still start and pay every gift.
    /// </summary>
    [Theory]
    [InlineData("{ broken")]
    [InlineData("12/31/9999 00:00:00")]
    [InlineData("""{ "OfferType": null, "VIPOfferPurchaseDay": null, "OfferPurchasedIDs": null, "starterPackStartTime": -1 }""")]
    [InlineData(
        """{ "VIPOfferPurchaseDay": "12/31/9999 00:00:00", "selectedPackIndex": 77, "starterPackStartTime": 9000000000000000000 }""")]
    public void Invalid_stored_values_do_no_harm(string stored)
    {
        using var game = Customer.At(player: Spoil);

        game.Drive("home; press Daily bonus; home; press Daily reward; home; press Free coins; home; press Starter pack; home");
        game.Drive("press VIP pass; press Free; home");

        // The daily bonus, the daily reward, the free coins and the VIP pass.
        Assert.Equal(Customer.CoinsAtStart + 20 + 30 + 25 + 5100, game.Coins);

        // Runs on the player's storage while the game is being set up, before the first drive home
        // reads it.
        void Spoil(GameRoot root)
        {
            foreach (var key in (string[])[DBKeys.VipOfferPlayerDataKey, Vexo_StarterPackScript.SaveKey, FreeCoins.FreeCoinString])
                root.SPrefs.SetString(key, stored);
            root.SPrefs.SetInt(DBKeys.DailyRewardLastReward, 12);
            root.SPrefs.SetInt(DBKeys.dailyRewardIndexNew, 99);
        }
    }
}
