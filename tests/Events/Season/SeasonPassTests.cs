/*
 * Drives whole games through scripted button presses and clock jumps, and checks what a monthly
 * season pass sells, pays, shows and still owes. Start builds a game in January with a given
 * number of keys, the reward table in Figures and no mallets or gloves, so later stocks can be
 * compared with exact totals. Drive, Quit and Kill then move the game on, and Pass, Owned, Stock
 * and LivesAndFrame read the result. One seeded test runs two games that exchange saves and
 * compares their stocks with its own count of what was earned.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;

namespace Dornapel.Tests.Events.Season;

public sealed class SeasonPassTests
{
    /// <summary>
    /// The stored ID of January's pass: the pass ID from Figures, then the first day of its month
    /// as month/day/year, each closed by "#". A claim appends its step and state, as in "0NORMAL",
    /// and "$" separates the claims in the stored list.
    /// </summary>
    private const string January = "Test#01/01/2025 00:00:00#";
    /// <summary>
    /// Begins on the home screen, so scripts put "home" before it when another screen may be open.
    /// One win adds one key to the pass.
    /// </summary>
    private const string Win = "press Level; press Play; win; press Continue";

    // Levels pay coins, so the pass pays items that nothing else gives: mallets to everyone, and gloves to those who have bought it.
    // Each step pays twice as many as the one before, so a total shows which steps were paid. All four steps together pay 15 mallets
    // (1 + 2 + 4 + 8) and 7 gloves (1 + 2 + 4).
    private const string Figures = """
        {
          "seasonPassID": "Test", "passName": "Event/SeasonPass", "icon": "season/TicketGold", "frameObjectIcon": "people/Frame15",
          "selectedBGColor": "#ffffff",
          "passRewardData": {
            "totalEquivalentKeysForGoldenChest": 20, "totalEquivalentCoinsForGoldenChest": 100,
            "seasonPassChestRewardData": { "GasBurst": 1 }, "passPurchaseMaxLifeCount": 8,
            "passPurchaseSelfRewardsData": { "CrossCutter": 1 }, "passPurchaseTeamMatesGiftData": { "Coin": 70 },
            "initialReward": { "TapBreaker": 1 },
            "seasonPassRewardTargetDatas": [
              { "passRewardTarget": 5, "free": { "TapBreaker": 2 }, "gold": { "PowerGlove": 1 } },
              { "passRewardTarget": 5, "free": { "TapBreaker": 4 }, "gold": { "PowerGlove": 2 } },
              { "passRewardTarget": 10, "free": { "TapBreaker": 8 }, "gold": { "PowerGlove": 4 } }
            ]
          }
        }
        """;

    // The more often an act stands here, the likelier it is.
    private static readonly Act[] Acts =
    [
        Act.WinKeys, Act.WinKeys, Act.WinKeys, Act.ClaimAll, Act.ClaimEnded, Act.ClaimOne, Act.ClaimOne, Act.Buy, Act.Sync, Act.Sync,
    ];

    /// <summary>
    /// The seeds are fixed, so a failing run can be repeated from the seed in its test name.
    /// </summary>
    public static IEnumerable<TheoryDataRow<ulong>> Seeds => Enumerable.Range(1, 12).Select(seed => new TheoryDataRow<ulong>((ulong)seed));

    /// <summary>
    /// The step targets 5, 5 and 10 add up to thresholds of 5, 10 and 20 keys. With 12 keys, two
    /// steps are done, 2 keys count towards step 3, and its target is 10. Past 20 keys, the index
    /// stays at 4 and the keys fill banks of 20 that pay 100 coins each: 85 - 20 = 65 keys make
    /// three full banks, or 300 coins, and leave 5.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 5, 0)]
    [InlineData(4, 4, 1, 5, 0)]
    [InlineData(5, 0, 2, 5, 0)]
    [InlineData(12, 2, 3, 10, 0)]
    [InlineData(20, 0, 4, 20, 0)]
    [InlineData(39, 19, 4, 20, 0)]
    [InlineData(47, 7, 4, 20, 100)]
    [InlineData(85, 5, 4, 20, 300)]
    public void Keys_fill_the_steps_and_then_the_bank(int keys, int progress, int next, int target, int coins)
    {
        // The full name is needed because the constant Figures of this class hides the type of the
        // same name.
        var data = Dornapel.Game.Foundation.Figures.FromJson<Vexo_VerirEduzData>(Figures, out _)!;
        var state = SeasonPassStateData.Of(data, keys);
        var bank = new SeasonPassCoinsChest(data, keys, IsBought: true, IsSeasonPassCoinsChestRewardCollected: false);

        Assert.Equal((currentSeasonPassProgress: progress, nextSeasonPassRewardIndex: next, nextSeasonPassTarget: target),
            (state.currentSeasonPassProgress, state.nextSeasonPassRewardIndex, state.nextSeasonPassTarget));
        Assert.Equal((coins, coins + 100), (bank.currentCoinsCount, bank.nextCoinsRewardTarget));
        // Even without coins, the bank pays a gas bottle. So it can be claimed from the last step on.
        Assert.Equal(keys >= 20, bank.CanClaimSeasonPassCoinsChest);

        // A bank size of 0 means that there is no bank: it holds no coins, and the keys after the
        // last step are counted on without wrapping. With 47 keys, the progress is then 27 instead
        // of 7.
        var withoutBank = data with { passRewardData = data.passRewardData with { totalEquivalentKeysForGoldenChest = 0 } };
        Assert.Equal(0, (bank with { seasonPassData = withoutBank }).currentCoinsCount);
        var keysAfterLastStep = keys - 20;
        Assert.Equal(keys < 20 ? progress : keysAfterLastStep, SeasonPassStateData.Of(withoutBank, keys).currentSeasonPassProgress);
    }

    [Fact]
    public void The_button_for_rewards_above_scrolls_to_an_unclaimed_reward()
    {
        // With 20 keys and nothing claimed, the initial reward at the very top is still open,
        // which is why the expected scroll offset is 0.
        using var game = Start(keys: 20);
        game.Drive("home; press Season Pass; press Rewards above; wait 1").Expect(look => !look.Controls.Contains("Rewards above"));
        Assert.Equal(0, ((Vexo_VerirEduzUIPanel)game.App.Ui.Panels[^1]).rewardsScrollView.Offset);
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void After_the_last_level_the_pass_is_sold_only_to_players_who_have_reached_a_step(int keys, bool isForSale)
    {
        using var game = Start(keys);
        game.Game.SPrefs.SetInt(DBKeys.Level, 101);
        game.Drive("home; press Season Pass").Expect(look => look.Controls.Contains("Activate") == isForSale);
        if (!isForSale) return;
        // The first press opens the purchase panel and the second one buys. The wait ends when
        // only the pass is left open.
        game.Drive("press Activate; press Activate").WaitUntil(() => game.Look.Open is ["SeasonPass"], 15);
        game.Drive("wait 3").Expect(look => !look.Controls.Contains("Activate"));
        Assert.True(Pass(game).CanClaimReward(1, SeasonPassState.PURCHASED));
    }

    [Fact]
    public void Two_months_with_a_purchase_and_a_week_away_lose_nothing()
    {
        // Two wins bring the 3 keys to 5, so the claim pays the initial mallet and the 2 of step
        // 1. The first golden step, worth one glove, stays unclaimed after the purchase, so that
        // the summary of January has to pay it.
        using var game = Start(keys: 3);

        // The fifth key completes the first step: the pass opens to show it, and closes by itself.
        game.Drive($"home; {Win}; home; {Win}").WaitUntil(() => game.Look.Open is ["SeasonPass"]).WaitUntil(() => game.Look.Open is []);
        game.Drive("home; press Season Pass; press Claim; home");
        Assert.Equal((Keys: 5, Mallets: 3, Gloves: 0), Owned(game));

        game.Drive("press Season Pass; press Activate; press Activate").WaitUntil(() => game.Look.Open is ["SeasonPass"], 15);
        game.Drive("wait 3; back; wait 1");
        Assert.Equal((Max: 8, Lives: 8, Frame: 15), LivesAndFrame(game));
        // The purchase counts as the golden claim of step 0.
        Assert.Equal(
            [$"{January}0NORMAL", $"{January}0PURCHASED", $"{January}1NORMAL"],
            Stored(game, DBKeys.SeasonPassCollectedRewardsIDs).Split('$').Order());
        // The pass can't be bought twice.
        Assert.Null(Pass(game).OnSeasonPassPurchased());

        // Lives refill up to the higher maximum even while the game is closed, and the 31st belongs to the same pass.
        Pass(game).AddSeasonPassKeys(40);
        // Six lives are above the usual maximum of 5 and below the 8 of a bought pass, so only a
        // refill that uses the higher maximum can reach 8.
        game.Game.HeartRefillTimer.SetLifeAmount(6);
        var lastEvening = new DateTime(2025, 1, 31, 20, 0, 0);
        game.Quit(away: lastEvening - game.Now).Drive("home");
        Assert.Equal((Max: 8, Lives: 8, Frame: 15), LivesAndFrame(game));
        Assert.Equal((Keys: 45, Mallets: 3, Gloves: 0), Owned(game));
        var coins = game.Look.Coins;

        // The game starts in February, and is killed before it shows the summary. What January's keys have earned is still paid.
        game.Quit(TimeSpan.FromDays(7)).Kill().WaitUntil(() => game.Look.Open.Count > 0);
        // When the bought pass ends, the maximum falls back to 5 and the frame is taken away, but
        // the lives above the new maximum stay.
        Assert.Equal((Max: 5, Lives: 8, Frame: 0), LivesAndFrame(game));
        game.Drive("wait 3; press Tap to claim");
        // January ended with 45 keys and only the first 3 mallets claimed. That leaves 4 + 8 = 12
        // mallets, all 7 gloves and, from the 25 keys after the last step, one full bank of 100
        // coins.
        SeeSummary(game).Expect(look => look.Texts.Contains("+12") && look.Texts.Contains("+7") && look.Texts.Contains("+100"));
        game.Kill().Drive($"home; {Win}; home");
        Assert.Equal((Keys: 1, Mallets: 15, Gloves: 7), Owned(game));
        // The coins are compared with "at least" because the level that was won in between pays
        // coins too.
        Assert.True(game.Look.Coins >= coins + 100 && Pass(game).CanPurchaseSeasonPass);
        Assert.Equal(new DateTime(2025, 3, 1), Pass(game).EndsAt);
        Assert.Equal(January, Stored(game, DBKeys.SeasonPassPurchaseIDs));
        Assert.Equal("", Stored(game, DBKeys.LastXmasPassPurchaseId));

        // February's pass was not bought, and ends while the player is looking at it.
        Pass(game).AddSeasonPassKeys(30);
        // The second panel is left open while the clock jumps from 7 February into March, so it
        // must close instead of selling a pass that has ended.
        game.Drive("press Season Pass; press Activate; skip 22d; wait 1").Expect(look => !look.Open.Contains("SeasonPassBuy"));
        game.Drive("home; press Season Pass");
        SeeSummary(game);
        // February's 31 keys pay its 15 mallets on top of January's 15. The gloves stay at 7
        // because this pass wasn't bought.
        Assert.Equal((Keys: 0, Mallets: 30, Gloves: 7), Owned(game));
        Assert.Equal("Test#03/01/2025 00:00:00#", Pass(game).SeasonPassID);

        // Rewards owed from March are kept when April's are added.
        foreach (var owedMallets in (int[])[3, 6])
        {
            Pass(game).AddSeasonPassKeys(5);
            // Five keys in a month earn 1 + 2 = 3 mallets. Nothing is claimed between the two
            // rounds, so the debt is 3 after March and 6 after April.
            Assert.Equal(owedMallets, Pass(game.Quit(TimeSpan.FromDays(31))).PendingRewards.AmountOf(RewardTypes.TapBreaker));
        }
    }

    [Theory]
    [InlineData(0, 1, 0, 0)]
    [InlineData(20, 15, 7, 1)]
    public void A_claim_that_is_killed_during_its_show_is_paid_once(int keys, int mallets, int gloves, int gas)
    {
        using var game = Start(keys);
        // Only the gas and the pins are compared with an earlier stock, because Start empties just
        // the mallets and gloves.
        var gasBefore = Stock(game, RewardTypes.GasBurst);
        Pass(game).OnSeasonPassPurchased();

        game.Drive("press Season Pass; press Claim");
        // The kill has to hit while the reward show is on top. The full totals afterwards prove
        // that the payment doesn't depend on the show being watched to its end.
        Assert.IsAssignableFrom<RewardShow>(game.App.Ui.Panels[^1]);
        game.Kill().Drive("home");

        Assert.False(Pass(game).HasClaimAvailable);
        Assert.Null(Pass(game).CollectAllRewardsAndGetCollectionSummary());
        Assert.Equal((keys, mallets, gloves), Owned(game));
        Assert.Equal(gasBefore + gas, Stock(game, RewardTypes.GasBurst));
    }

    [Fact]
    public void A_purchase_from_the_shop_survives_a_kill_before_it_is_complete()
    {
        using var game = Start(keys: 5);
        var pins = Stock(game, RewardTypes.CrossCutter);
        // A claim that isn't allowed returns null. Here the golden side isn't bought yet, and step
        // 2 needs 10 keys while the player has 5.
        Assert.Null(Pass(game).OnClaimSeasonPassReward(1, SeasonPassState.PURCHASED));
        Assert.Null(Pass(game).OnClaimSeasonPassReward(2, SeasonPassState.NORMAL));

        game.App.Doors.Open(Door.Shop);
        game.Drive("press Activate; back").Expect(look => look.Open is ["Shop"]);
        // The game is killed right after the second press. The reward for the buyer, the lives,
        // the frame and the purchase count must all be there at the next start, and each just
        // once.
        game.Drive("press Activate; press Activate").Kill().Drive("home");

        Assert.Equal(pins + 1, Stock(game, RewardTypes.CrossCutter));
        Assert.Equal((Max: 8, Lives: 8, Frame: 15), LivesAndFrame(game));
        Assert.Equal(1, game.App.Analytics.Usage.globalAnalyticsData.XPass_Purchase_Count);
        // Buying already claims golden step 0, so this claim is refused, while golden step 1 is
        // still open.
        Assert.Null(Pass(game).OnClaimSeasonPassReward(0, SeasonPassState.PURCHASED));
        Assert.NotNull(Pass(game).OnClaimSeasonPassReward(1, SeasonPassState.PURCHASED));
        game.App.Doors.Open(Door.Shop);
        game.Drive("wait 1").Expect(look => !look.Texts.Contains("Activate"));
    }

    [Fact]
    public void The_pass_announces_no_more_rewards_after_its_bank_is_claimed()
    {
        using var game = Start(keys: 20);
        Pass(game).OnSeasonPassPurchased();
        game.Drive("press Season Pass; wait 2").Expect(look => look.Texts.Any(text => text.StartsWith("Only once a season!")));
        // The bank can be claimed once per pass. From here on, neither the progress towards it nor
        // the gain of a key may be shown, though levels are still won.
        Pass(game).CollectAllRewardsAndGetCollectionSummary();

        game.Drive("wait 1").Expect(look => !look.Texts.Contains("0/20"));
        game.Drive("home; press Level; press Play; win; wait 3").Expect(look => !look.Texts.Any(text => text.StartsWith("+1 key")));
        game.Drive("press Continue; wait 3; home; press Season Pass; wait 2").Expect(look => !look.Texts.Any(text => text.EndsWith("/20")));
        Assert.False(Pass(game).HasClaimAvailable);
    }

    [Fact]
    public void A_step_that_the_player_has_already_seen_is_not_shown_again()
    {
        using var game = Start(keys: 5);
        // Marks a step as waiting to be shown. Opening the pass by hand must clear the mark, or
        // the pass would open by itself after the scene restarts.
        Pass(game).HasUnshownStep = true;

        game.Drive("press Season Pass; back");
        game.App.SceneController.RestartCurrentActiveScene();

        game.Drive("wait 5").Expect(look => look.Open is []);
    }

    [Theory]
    [InlineData("", 0, false)]
    [InlineData("Test#12/01/2024 00:00:00#", 0, true)]
    [InlineData("Test#02/01/2025 00:00:00#", 7, false)]
    [InlineData("Test#02/01/2031 00:00:00#", 0, true)]
    public void Only_keys_of_this_month_and_the_next_month_are_kept(string passId, int keys, bool owesRewards)
    {
        // Next month's pass is valid, because a device whose clock is ahead may have begun it.
        using var game = Start(keys: 7);
        // Only the ID is replaced, so the 7 keys from Start now belong to the pass named here. If
        // that pass isn't kept, its keys turn into owed rewards, while an empty ID owes nothing.
        game.Game.SPrefs.SetString(DBKeys.SeasonPassActiveID, passId);
        game.Quit();

        Assert.Equal((keys, owesRewards), (Owned(game).Keys, Pass(game).HaveAnyCollectionSummery));
    }

    [Theory]
    [InlineData(-90)]
    [InlineData(400)]
    public void A_pass_ended_by_a_wrong_clock_continues_once_the_clock_is_right_and_pays_nothing_twice(int days)
    {
        using var game = Start(keys: 12);
        Pass(game).OnSeasonPassPurchased();
        Pass(game).OnClaimSeasonPassReward(1, SeasonPassState.NORMAL);

        game.Quit(TimeSpan.FromDays(days)).Drive("home");
        // The jump ends January's pass, and the summary pays what its 12 keys still had open: 1 +
        // 4 mallets after the 2 already claimed, and 1 + 2 gloves.
        Assert.Equal((Keys: 0, Mallets: 7, Gloves: 3), Owned(game));
        Assert.Equal(5, LivesAndFrame(game).Max);

        // The pass of the wrong month still owes its initial mallet.
        game.Quit(TimeSpan.FromDays(-days)).Drive("home");
        Assert.Equal(January, Pass(game).SeasonPassID);
        Assert.Equal((Keys: 12, Mallets: 8, Gloves: 3), Owned(game));
        // The purchase is valid again, and the steps paid while January counted as ended are
        // remembered as claimed, so nothing is left to claim.
        Assert.True(LivesAndFrame(game) is (8, _, 15) && !Pass(game).HasClaimAvailable);

        // Eight more keys reach the last step at 20, which adds just its 8 mallets and 4 gloves.
        Pass(game).AddSeasonPassKeys(8);
        Pass(game).CollectAllRewardsAndGetCollectionSummary();
        Assert.Equal((Keys: 20, Mallets: 16, Gloves: 7), Owned(game));
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Each_reward_reached_on_either_of_two_devices_is_paid_once(ulong seed)
    {
        using DrivenGame first = Start(keys: 0), second = Start(keys: 0);
        DrivenGame[] devices = [first, second];
        var dice = new Dice(seed);
        var history = new List<string>();
        var now = first.Now;
        // The test's own books: the highest key count seen for each pass on either device, and the
        // passes that were bought. The expected totals come from these and not from the game's
        // record of claims.
        var reached = new Dictionary<string, int> { [January] = 0 };
        var bought = new HashSet<string>();

        // Both devices start from the same save.
        var cloud = first.Game.CloudSave.UserData.GetUserData();
        // A row that is missing from the first save is put as null, so the second device keeps no
        // value of its own there.
        foreach (var row in second.Game.CloudSave.UserData.Rows) row.Put(second.Game.SPrefs, cloud.GetValueOrDefault(row.Key));
        // Holds, for each device, the save that it last shared with the cloud. The join needs it
        // to tell which side has changed since then.
        var lastSynced = devices.ToDictionary(device => device, _ => cloud);

        for (var i = 0; i < 40; i++)
        {
            // The shared clock moves on by a month at random and stops in March, so at most three
            // passes are played. A device catches up only when it is picked, so the other one may
            // still be in an earlier month.
            if (now.Month < 3 && dice.Next(10) == 0) now += TimeSpan.FromDays(31);
            var device = dice.Pick(devices);
            if (now > device.Now) device.Quit(now - device.Now);
            Do(device, dice.Pick(Acts));
        }

        // In the end, both devices claim everything and learn of each other's claims.
        for (var round = 0; round < 2; round++)
            foreach (var device in devices)
            {
                if (now > device.Now) device.Quit(now - device.Now);
                Do(device, Act.Sync);
                Do(device, Act.ClaimAll);
                Do(device, Act.ClaimEnded);
                Do(device, Act.Sync);
            }

        // Every pass that was seen owes its initial mallet, even with no keys. The golden side has
        // no glove for step 0, so gloves are counted from the steps alone, and only for bought
        // passes.
        var mallets = reached.Values.Sum(keys => 1 + Earned(keys, 2, 4, 8));
        var gloves = reached.Where(pass => bought.Contains(pass.Key)).Sum(pass => Earned(pass.Value, 1, 2, 4));
        Assert.True((mallets, gloves) == Paid(first) && Paid(first) == Paid(second),
            $"{mallets} mallets and {gloves} gloves were earned, {Paid(first)} and {Paid(second)} are there:\n"
            + string.Join('\n', history));
        Assert.All(devices, device =>
            Assert.Equal(bought.Contains(Pass(device).SeasonPassID) ? (8, 15) : (5, 0),
                (LivesAndFrame(device).Max, LivesAndFrame(device).Frame)));

        // Adds up the steps that are reached, not just the highest one: 12 keys give 2 + 4 = 6
        // mallets.
        static int Earned(int keys, int atFive, int atTen, int atTwenty) =>
            (keys >= 5 ? atFive : 0) + (keys >= 10 ? atTen : 0) + (keys >= 20 ? atTwenty : 0);

        static (int, int) Paid(DrivenGame device) => (Stock(device, RewardTypes.TapBreaker), Stock(device, RewardTypes.PowerGlove));

        void Do(DrivenGame device, Act act)
        {
            var pass = Pass(device);
            switch (act)
            {
                case Act.WinKeys:
                    pass.AddSeasonPassKeys(1 + dice.Next(6));
                    break;
                case Act.ClaimAll:
                    pass.CollectAllRewardsAndGetCollectionSummary();
                    break;
                case Act.ClaimEnded:
                    pass.SeasonPassClaimAll();
                    break;
                case Act.ClaimOne:
                    // The step may be out of reach, claimed already or on the golden side of a
                    // pass that isn't bought. Such a claim is refused and must leave the stocks as
                    // they are, so the result isn't checked here.
                    pass.OnClaimSeasonPassReward(dice.Next(4), dice.Next(2) == 0 ? SeasonPassState.NORMAL : SeasonPassState.PURCHASED);
                    break;
                case Act.Buy:
                    // A second purchase returns null, so only a successful one enters the books.
                    if (pass.OnSeasonPassPurchased() is not null) bought.Add(pass.SeasonPassID);
                    break;
                case Act.Sync:
                    var save = device.Game.CloudSave.UserData;
                    // The order matters: the join reads the device's rows and its last shared save
                    // before either is overwritten. The result becomes the new cloud save, is
                    // written back to the rows, and takes effect in the game through the restart.
                    cloud = SaveJoin.Join(save.Rows, common: lastSynced[device], mine: save.GetUserData(), theirs: cloud);
                    lastSynced[device] = cloud;
                    foreach (var row in save.Rows) row.Put(device.Game.SPrefs, cloud.GetValueOrDefault(row.Key));
                    device.Quit();
                    break;
            }

            // Looked up again because a sync restarts the game. The keys are read after the act,
            // so a count joined from both devices enters the books as well.
            pass = Pass(device);
            var keys = pass.seasonPassStateData.totalKeysCollected;
            reached[pass.SeasonPassID] = Math.Max(keys, reached.GetValueOrDefault(pass.SeasonPassID));
            history.Add($"{(device == first ? "first" : "second")} {act} in {pass.SeasonPassID}: "
                + $"{keys} keys, {Paid(device)}, owes {pass.PendingRewards}");
        }
    }

    [Fact]
    public void A_step_added_this_month_is_not_owed_for_earlier_passes_that_are_fully_paid()
    {
        // January's rewards are claimed while its pass runs, and February's after it has ended, so
        // both ways of paying a pass in full are covered.
        using var game = Start(keys: 30);
        Pass(game).CollectAllRewardsAndGetCollectionSummary();
        Pass(game.Quit(TimeSpan.FromDays(31))).AddSeasonPassKeys(30);
        Assert.NotNull(Pass(game.Quit(TimeSpan.FromDays(31))).SeasonPassClaimAll());

        // Must match the end of the last step in Figures character by character, since Replace
        // changes nothing without a match. The added step is complete at 30 keys, which both
        // earlier passes have, so it would be owed if paid passes were worked out anew.
        const string endOfLastStep = """{ "PowerGlove": 4 } }""";
        game.Data[Vexo_VerirEduzData.File] =
            Figures.Replace(endOfLastStep,
                $$"""{{endOfLastStep}}, { "passRewardTarget": 10, "free": { "TapBreaker": 9 }, "gold": { "PowerGlove": 9 } }""");

        Assert.Empty(Pass(game.Quit()).PendingRewards);
    }

    [Fact]
    public void The_state_of_a_pass_is_read_from_its_JSON()
    {
        const string json = """{"seasonPassActiveID":"a","seasonPassLevel":4}""";

        Assert.Equal(new("a", 4, seasonPassCompleteTime: null), SeasonPassLBDetail.PasrseSeasonPassLBDetail(json));
        // A missing text, an empty one and broken JSON all give null instead of an exception.
        Assert.All([null, "", "{"], text => Assert.Null(SeasonPassLBDetail.PasrseSeasonPassLBDetail(text)));
    }

    /// <summary>
    /// The keys and the pass ID are written to the player's save before the game reads it, so the
    /// game starts in the middle of January's pass.
    /// </summary>
    private static DrivenGame Start(int keys)
    {
        // The welcome rewards are stars, which no test here counts.
        var week = string.Join(", ", Enumerable.Repeat("""{ "Star": 1 }""", 7));
        var game = new DrivenGame
        {
            Level = 22,
            Data = { [Vexo_VerirEduzData.File] = Figures, [WelcomeRewards.File] = $$"""{ "days": [{{week}}] }""" },
            Features = () =>
                [new ShopFeature(), new LevelRoadFeature(), new SocialDataFeature(), new EventsFeature(), new SeasonPassFeature()],
            Player = player =>
            {
                player.SPrefs.SetString(DBKeys.SeasonPassActiveID, January);
                player.SPrefs.SetInt(DBKeys.SeasonPassCollectedKeyCount, keys);
            },
        };

        // The boosters of this level are given at the first homecoming.
        game.Drive("home");
        // Emptied only after that first homecoming, or the level's boosters would be counted as
        // payments of the pass.
        game.Game.MyDB.SaveRewardData(RewardTypes.TapBreaker, 0);
        game.Game.MyDB.SaveRewardData(RewardTypes.PowerGlove, 0);
        return game;
    }

    /// <summary>
    /// The summary opens by itself some time after the player comes home, so the script waits for
    /// its title and then lets its rewards appear before a test reads them.
    /// </summary>
    private static DrivenGame SeeSummary(DrivenGame game) =>
        game.WaitUntil(() => game.Look.Texts.Contains("Season Pass has ended!")).Drive("wait 3");

    /// <summary>
    /// Looks the pass up anew at each call, so it also fits after Quit or Kill. Tests shouldn't
    /// keep the result across a restart.
    /// </summary>
    private static Vexo_VerirEduzController Pass(DrivenGame game) => game.App.Find<SeasonPassFeature>()!.Pass!;

    private static string Stored(DrivenGame game, string key) => game.Game.SPrefs.GetString(key);

    private static int Stock(DrivenGame game, RewardTypes kind) => game.Game.MyDB.GetRewardData(kind);

    private static (int Keys, int Mallets, int Gloves) Owned(DrivenGame game) =>
        (Pass(game).seasonPassStateData.totalKeysCollected, Stock(game, RewardTypes.TapBreaker), Stock(game, RewardTypes.PowerGlove));

    /// <summary>
    /// A bought pass gives a maximum of 8 lives, from passPurchaseMaxLifeCount, and frame 15, from
    /// frameObjectIcon. Without one, the tests expect 5 and 0.
    /// </summary>
    private static (int Max, int Lives, int Frame) LivesAndFrame(DrivenGame game) =>
        (game.Game.HeartRefillTimer.maxLifeCanHold, game.Game.HeartRefillTimer.GetLife, game.Game.SPrefs.GetInt(DBKeys.FrameKey));

    private enum Act { WinKeys, ClaimAll, ClaimEnded, ClaimOne, Buy, Sync }
}
