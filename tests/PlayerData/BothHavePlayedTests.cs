/*
 * Plays the same event on two driven games, joins their saves and checks what the player has
 * afterwards. PlayAndJoin does this for each scenario: it prepares a common save on the phone,
 * copies it to the tablet, lets both play, joins the two saves with the common one as their base,
 * and loads the result on the tablet. It does so twice, once for each order of syncing, so a
 * scenario must set captured values anew in its "before" step. The helpers at the end play events
 * and look up features. They look them up anew on each call, because Quit restarts the game.
 */
using System.Text.RegularExpressions;
using Dornapel.Game;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.DailyQuests;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Online;
using Dornapel.Tests.Events.Competitive;
using Dornapel.Tests.Events.DailyQuests;

namespace Dornapel.Tests.PlayerData;

/// <summary>
/// A player has played the same event on the phone and on the tablet, and then both sync. <see cref="DrivenGame.Quit"/> ends the game
/// on one device, and starts it again after the given time.
/// </summary>
public sealed class BothHavePlayedTests
{
    /// <summary>A clock that is this far ahead counts as wrong. Whole weeks keep the weekday, and so the weekly events.</summary>
    private const int WrongClockDays = 9 * 7;
    /// <summary>
    /// 399 days, again in whole weeks.
    /// </summary>
    private const int MoreThanAYearInDays = 57 * 7;

    // Keys that mark a gift as claimed. They could be any keys in the save that hold a number.
    private const string SharedGift = DBKeys.IsAskedForReview;
    /// <summary>
    /// Only one device claims under this key or the next, so the join sees two different gifts.
    /// </summary>
    private const string PhonesGift = DBKeys.IsNewCustomer;
    private const string TabletsGift = DBKeys.totalSaleOfferCollectedRewardCount;

    [Fact]
    public void When_both_devices_got_the_same_gift_the_larger_amount_of_each_reward_is_kept()
    {
        // Set in "before", since the scenario runs twice and the checks need the holdings of the
        // current run.
        var atStart = (Mallets: 0, Coins: 0);
        PlayAndJoin(
            before: game => atStart = Holdings(game),
            phone: game => Take(game, [new(RewardTypes.TapBreaker, 2), new(RewardTypes.Coin, 30)]),
            tablet: game => Take(game, [new(RewardTypes.Coin, 100), new(RewardTypes.TapBreaker, 1), new(RewardTypes.Unlimited_Life, 15)]),
            afterSync: game =>
            {
                // Of 2 and 1 mallets and 30 and 100 coins, 2 and 100 are kept. Adding up would pay
                // the one gift twice, with 3 and 130. The free lives were only in the tablet's
                // version, and are kept too.
                Assert.Equal((atStart.Mallets + 2, atStart.Coins + 100), Holdings(game));
                Assert.True(game.Game.MyDB.IsUnlimited(RewardTypes.Unlimited_Life));
            });

        static void Take(DrivenGame game, RewardList gift) => game.Game.Rewards.ClaimOnce(SharedGift, gift);

        static (int, int) Holdings(DrivenGame game) =>
            (game.Game.MyDB.GetRewardData(RewardTypes.TapBreaker), game.Game.MyDB.GetRewardData(RewardTypes.Coin));
    }

    /// <summary>
    /// Both devices start with 2 hours of free lives, and claim the same gift of 1 hour. Then the phone claims another 6 hours, and the
    /// tablet another 3. If they sync 7 hours later, the tablet's 2 + 1 + 3 hours are over. After 10 hours, the phone's 2 + 1 + 6 are, too.
    /// </summary>
    [Theory]
    [InlineData(0, 2 + 1 + 6 + 3)]
    [InlineData(7, 2 + 1 + 6 - 7)]
    [InlineData(10, 0)]
    public void Hours_of_free_lives_add_up_and_used_ones_do_not_return(int hoursLater, int hoursLeft)
    {
        // These rewards are counted in minutes, so 120 are the first 2 hours.
        PlayAndJoin(
            before: game => game.Game.MyDB.Grant(RewardTypes.Unlimited_Life, 120),
            phone: game => Take(game, PhonesGift, hours: 6),
            tablet: game => Take(game, TabletsGift, hours: 3),
            afterSync: game =>
            {
                var timer = game.Game.HeartRefillTimer;
                // When nothing is left, the timer is no longer unlimited, and that counts as 0.
                // The tolerance of 0.1 hours allows for the time that passes while the games run.
                Assert.Equal(hoursLeft, timer.IsUnlimited ? timer.Left.TotalHours : 0, tolerance: 0.1);
            });

        void Take(DrivenGame game, string ownGift, int hours)
        {
            // One key on both devices, so this hour counts once in the joined save. The next claim
            // uses the device's own key, and both of those count.
            Assert.NotNull(game.Game.Rewards.ClaimOnce(SharedGift, [new(RewardTypes.Unlimited_Life, 60)]));
            Assert.NotNull(game.Game.Rewards.ClaimOnce(ownGift, [new(RewardTypes.Unlimited_Life, 60 * hours)]));
            // The time passes after the claims, on both devices alike, so that the hours are being
            // used up before the sync.
            game.Quit(TimeSpan.FromHours(hoursLater));
        }
    }

    /// <summary>
    /// A join that kept the larger number would bring back 7. The tablet did not touch the picture,
    /// so the phone's change stands.
    /// </summary>
    [Fact]
    public void A_picture_chosen_on_the_phone_is_kept_even_if_its_number_is_lower() => PlayAndJoin(
        before: game => game.Game.SPrefs.SetInt(DBKeys.AvtarKey, 7),
        phone: game => game.Game.SPrefs.SetInt(DBKeys.AvtarKey, 2),
        tablet: _ => { },
        afterSync: game => Assert.Equal(2, game.Game.SPrefs.GetInt(DBKeys.AvtarKey)));

    /// <summary>
    /// The phone completes and claims the first quest, and the tablet completes the others without
    /// claiming. Both completed ones must still wait to be claimed.
    /// </summary>
    [Fact]
    public void A_quest_completed_on_the_tablet_can_be_claimed_after_the_phone_claimed_another() => PlayAndJoin(
        phone: game =>
        {
            Complete(Quests(game).activeQuests[0]);
            Quests(game).activeQuests[0].Claim();
        },
        tablet: game => Quests(game).activeQuests.Skip(1).ToList().ForEach(Complete),
        afterSync: game => Assert.Equal(2, Quests(game).CompletedCount));

    /// <summary>
    /// The tablet swaps its quests before completing them, so there are three completed quests on
    /// each side with nothing in common.
    /// </summary>
    [Fact]
    public void Different_quests_drawn_on_both_devices_are_claimed_one_after_the_other() => PlayAndJoin(
        phone: game => Quests(game).activeQuests.ToList().ForEach(Complete),
        tablet: game =>
        {
            foreach (var quest in Quests(game).activeQuests) Quests(game).RefreshQuest(quest);
            Quests(game).activeQuests.ToList().ForEach(Complete);
        },
        afterSync: game =>
        {
            var claims = 0;
            while (Quests(game).activeQuests[0].Claim() is not null) claims++;
            // A claim brings the next waiting quest to the front. After 3 + 3 claims, the first
            // quest is a new, incomplete one, the claim returns null, and three quests are active
            // again.
            Assert.Equal((6, 3), (claims, Quests(game).activeQuests.Count));
        });

    /// <summary>
    /// The tablet's quests are each one step short of their goal, much further than the phone's
    /// single step. Even so, the advertisement quest must be there with its step once the joined
    /// game has gone home.
    /// </summary>
    [Fact]
    public void A_player_with_no_level_left_keeps_the_quest_that_needs_none() => PlayAndJoin(
        phone: game =>
        {
            game.Game.SPrefs.SetInt(DBKeys.Level, 101);
            // The restart lets the game choose its quests for the new level.
            Quests(game.Quit().Drive("home")).activeQuests.Single(IsAdvertisementQuest).AddOneStepToTask();
        },
        tablet: game =>
        {
            foreach (var quest in DailyQuestTests.Draw(game, QuestID.collectRedCubes, QuestID.spendCoin, QuestID.completeLevels))
                quest.CollectedTarget(quest.taskInfo.RequiredAmount - 1);
        },
        afterSync: game => Assert.Equal(1, Quests(game.Drive("home")).activeQuests.Single(IsAdvertisementQuest).currentColletedCount));

    /// <summary>
    /// The monthly pass bought on day 0 ends on day 30, long after the daily one bought on day 1.
    /// The later purchase must not replace the longer pass.
    /// </summary>
    [Fact]
    public void A_monthly_pass_is_kept_even_if_a_daily_one_was_bought_later() => PlayAndJoin(
        phone: game => Vip(game).OnVIPOfferPurcahsed(VipOfferType.Monthly),
        tablet: game => Vip(game.Quit(TimeSpan.FromDays(1))).OnVIPOfferPurcahsed(VipOfferType.Daily),
        afterSync: game => Assert.Equal(GameOptions.FirstDayOfTests.Date.AddDays(30), Vip(game).offerPurchaseEndTime));

    /// <summary>
    /// The tablet opens the quest 2.4 hours after the phone, but starts no match. Its newer, empty
    /// state must not replace the phone's five wins.
    /// </summary>
    [Fact]
    public void A_match_of_the_frozen_quest_continues_even_if_the_tablet_opened_the_quest_later() => PlayAndJoin(
        phone: game =>
        {
            var quest = FrozenQuest(game.Quit(TimeSpan.FromDays(2)));
            Assert.True(quest.OnCheckForNewMatchMakingData());
            quest.AddWins(5);
        },
        tablet: game => Assert.Equal(0, FrozenQuest(game.Quit(TimeSpan.FromDays(2.1))).Streak),
        afterSync: game => Assert.Equal(5, FrozenQuest(game).Streak));

    /// <summary>
    /// One star loses the league and 5000 win a prize. With hasSeenLoss, the phone has already
    /// closed its own result, and without it, the phone's league is still running when the saves
    /// are joined.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_tablets_better_place_in_a_league_is_paid_whether_or_not_the_phone_has_seen_its_loss(bool hasSeenLoss) => PlayAndJoin(
        phone: game =>
        {
            Join(game, stars: 1);
            if (hasSeenLoss) SeeLoss(game.Quit(TimeSpan.FromDays(2)), EventKeys.ChefLeague);
        },
        tablet: game =>
        {
            Join(game, stars: 5000);
            Assert.NotEmpty(game.Quit(TimeSpan.FromDays(2)).Contest(EventKeys.ChefLeague).PendingRewards);
        },
        afterSync: game => Assert.NotEmpty(game.Contest(EventKeys.ChefLeague).PendingRewards));

    /// <summary>
    /// Both devices take part in the same league through the common save. On the tablet, the lost
    /// result is still waiting to be seen, and the phone's closing of it must win.
    /// </summary>
    [Fact]
    public void A_lost_result_seen_on_the_phone_is_not_shown_again() => PlayAndJoin(
        before: game => Join(game, stars: 1),
        phone: game => SeeLoss(game.Quit(TimeSpan.FromDays(100)), EventKeys.ChefLeague),
        tablet: game => Assert.NotNull(game.Quit(TimeSpan.FromDays(100)).Contest(EventKeys.ChefLeague).Table),
        afterSync: game => Assert.Null(game.Contest(EventKeys.ChefLeague).Table));

    [Fact]
    public void A_lost_result_seen_on_the_phone_is_not_shown_again_after_the_tablet_looked_at_the_rivals() => PlayAndJoin(
        before: game => Join(game, stars: 1),
        phone: game => SeeLoss(game.Quit(TimeSpan.FromDays(100)), EventKeys.ChefLeague),
        tablet: game =>
        {
            // Storing the rivals changes the tablet's save after the split. That must not count as
            // newer news than the result seen on the phone.
            SeeRivals(game.Quit(TimeSpan.FromHours(5)), EventKeys.ChefLeague);
            game.Quit(TimeSpan.FromDays(100));
        },
        afterSync: game => Assert.Null(game.Contest(EventKeys.ChefLeague).Table));

    /// <summary>
    /// After 5 hours, the tablet stores a race still under way, and after 10 hours, the phone has
    /// seen it lost. Both began as one race in the common save, so the running one must not come
    /// back.
    /// </summary>
    [Fact]
    public void A_lost_race_seen_on_the_phone_is_over_even_if_the_tablet_looked_at_the_rivals() => PlayAndJoin(
        before: game => game.Quit(TimeSpan.FromDays(3)).Contest(EventKeys.ChefRace).ActivateEvent(),
        phone: game =>
        {
            SeeLoss(game.Quit(TimeSpan.FromHours(10)), EventKeys.ChefRace);
            Assert.Null(game.Contest(EventKeys.ChefRace).Table);
        },
        tablet: game => SeeRivals(game.Quit(TimeSpan.FromHours(5)), EventKeys.ChefRace),
        afterSync: game => Assert.Null(game.Contest(EventKeys.ChefRace).Table));

    /// <summary>
    /// Here the races are different ones, as each device starts its own after the split. The
    /// closing of the tablet's lost race must therefore not remove the phone's prize.
    /// </summary>
    [Fact]
    public void A_race_won_on_the_phone_is_paid_even_if_the_tablet_lost_another() => PlayAndJoin(
        phone: game =>
        {
            game.Quit(TimeSpan.FromDays(3)).Contest(EventKeys.ChefRace).ActivateEvent();
            game.Contest(EventKeys.ChefRace).AddScore(15);
        },
        tablet: game =>
        {
            game.Quit(TimeSpan.FromDays(3)).Contest(EventKeys.ChefRace).ActivateEvent();
            SeeLoss(game.Quit(TimeSpan.FromHours(10)), EventKeys.ChefRace);
            Assert.Null(game.Contest(EventKeys.ChefRace).Table);
        },
        afterSync: game => Assert.NotEmpty(game.Contest(EventKeys.ChefRace).PendingRewards));

    /// <summary>Each device has won a duel, race or match, and the tablet may already have been paid for its own.</summary>
    [Theory]
    [InlineData(EventKeys.ChefBattle, 0, false)]
    [InlineData(EventKeys.ChefBattle, 0, true)]
    [InlineData(EventKeys.ChefRace, 3, false)]
    [InlineData(EventKeys.ChefRace, 3, true)]
    [InlineData(EventKeys.FrozenQuest, 3, false)]
    [InlineData(EventKeys.FrozenQuest, 3, true)]
    public void Two_won_duels_races_or_matches_are_both_paid(string name, int day, bool isPaid) => PlayAndJoin(
        phone: game => Win(game.Quit(TimeSpan.FromDays(day)), name),
        tablet: game =>
        {
            // The tablet starts 2.4 hours later, so the two wins can be told apart by their time.
            Win(game.Quit(TimeSpan.FromDays(day + 0.1)), name);
            if (isPaid) Assert.NotNull(Event(game, name).CollectEventRewards());
        },
        afterSync: game =>
        {
            // Without an earlier payment, the results are a prize, a prize and null. With one,
            // they are a prize and null. The last round shows that nothing is paid twice.
            for (var prizesLeft = isPaid ? 1 : 2; prizesLeft >= 0; prizesLeft--)
            {
                Assert.Equal(prizesLeft > 0, Event(game, name).CollectEventRewards() is not null);
                // The restart shows that a prize already paid does not return, and that the next
                // one is still in the save.
                game.Quit();
            }
        });

    /// <summary>
    /// Nothing is collected by hand here: going home alone must leave no duel unpaid.
    /// </summary>
    [Fact]
    public void Both_won_duels_are_shown_before_a_new_one_is_offered() => PlayAndJoin(
        phone: game => Win(game, EventKeys.ChefBattle),
        tablet: game => Win(game.Quit(TimeSpan.FromHours(2)), EventKeys.ChefBattle),
        // On the way home, the game shows and pays what was won.
        afterSync: game => Assert.Empty(Event(game.Drive("home"), EventKeys.ChefBattle).PendingRewards));

    [Fact]
    public void A_secret_box_in_play_stays_open_while_another_waits() => PlayAndJoin(
        before: game =>
        {
            // PickFrom may have to pay coins to go on after a piece of coal.
            game.Game.MyDB.Grant(RewardTypes.Coin, 1000);
            // Day 0 is a Monday, so the box is played on a Saturday. This first one is finished
            // before the split, and the devices then begin a box each.
            PickFrom(Box(game.Quit(TimeSpan.FromDays(5))));
            Box(game).CollectAndQuit();
        },
        phone: game => PickFrom(Box(game)),
        tablet: game => PickFrom(Box(game.Quit(TimeSpan.FromHours(1)))),
        afterSync: game =>
        {
            // One of the two boxes is collected. The other waits while the player begins a third.
            Box(game).CollectAndQuit();
            // Gives the third box a start of its own. The check below recognises a box by its
            // StartDate.
            game.Game.Calendar.Jump(TimeSpan.FromMinutes(1));
            PickFrom(Box(game));
            var inPlay = Box(game).Current;
            // Looking for today's events again must not put the waiting box in the place of the
            // one in play.
            game.Events.CheckForTodayEvents();
            Assert.Equal(inPlay?.StartDate, Box(game).Current?.StartDate);
        });

    /// <summary>
    /// The phone opens the first bag, and the tablet fills the second and third while its first is
    /// still closed. Of three full bags, one is opened, so exactly two may be opened after the
    /// sync.
    /// </summary>
    [Fact]
    public void Full_star_bags_stay_full_when_another_was_opened() => PlayAndJoin(
        before: game => Bag(game).AddStars(20),
        phone: game => Assert.NotNull(Bag(game).Open()),
        // The player's first bag holds 20 stars, the second 25 and the third 30.
        tablet: game => Bag(game).AddStars(25 + 30),
        afterSync: game =>
        {
            Assert.NotNull(Bag(game).Open());
            Assert.NotNull(Bag(game).Open());
            Assert.Null(Bag(game).Open());
        });

    /// <summary>
    /// Both devices break the pot of the common save, which counts as one and the same. The phone
    /// then fills the next one, and the tablet's empty pot must not replace it.
    /// </summary>
    [Fact]
    public void A_piggy_bank_filled_again_counts_as_a_new_one() => PlayAndJoin(
        before: game => FillPiggyBank(game),
        phone: game =>
        {
            Assert.NotNull(PiggyBank(game).Break());
            FillPiggyBank(game);
        },
        tablet: game => Assert.NotNull(PiggyBank(game).Break()),
        afterSync: game => Assert.True(PiggyBank(game).IsCurrentPotFull));

    /// <summary>
    /// The spin of the first day is used up before the split. The tablet spins on the next day,
    /// with that day's own spin, so the one earned on the phone is still unused.
    /// </summary>
    [Fact]
    public void A_free_spin_earned_by_likes_on_the_phone_remains_after_a_spin_on_the_tablet() => PlayAndJoin(
        before: game => Wheel(game).Spin(Wheel(game).Wheel),
        phone: game => Wheel(game).ChangeFreeSpinCount(isIncrease: true),
        tablet: game => Assert.NotNull(Wheel(game.Quit(TimeSpan.FromDays(1))).Spin(Wheel(game).Wheel)),
        afterSync: game => Assert.Equal(1, Wheel(game).FreeSpinCount));

    /// <summary>
    /// The phone completes a first step without claiming it, and the tablet collects 5 in the run
    /// of the following week. The old reward must be paid first, and claiming it must not advance
    /// the new run: no steps, and still 5 collected.
    /// </summary>
    [Fact]
    public void The_phones_unclaimed_reward_and_the_tablets_progress_in_a_later_run_are_both_kept() => PlayAndJoin(
        phone: game => Ladders(game).ForEach(ladder => ladder.AddIntoCollection(ladder.Steps[0].Goal)),
        tablet: game => Ladders(game.Quit(TimeSpan.FromDays(7))).ForEach(ladder => ladder.AddIntoCollection(5)),
        afterSync: game => Assert.All(Ladders(game), ladder =>
        {
            Assert.NotNull(ladder.ClaimRewards());
            Assert.Equal((0, 5), (ladder.CurrentCompletedSteps, ladder.CurrentCollectedAmount));
        }));

    /// <summary>
    /// Day 0 is a Monday. A run of the feast lasts from Monday to Sunday. Here, its period in the calendar lasts from Saturday to Friday,
    /// and so includes two runs. A new run of the rush begins every eight hours.
    /// </summary>
    [Theory]
    [InlineData(EventKeys.BoosterFeast, 6, 7, 2)]
    [InlineData(EventKeys.BoosterFeast, 5, 6, 1)]
    [InlineData(EventKeys.CookRush, 0, 1.5, 2)]
    [InlineData(EventKeys.CookRush, 0, 0.1, 1)]
    public void The_first_step_is_paid_once_in_each_run_even_within_one_period(
        string name, double phoneDay, double tabletDay, int runs)
    {
        // Day 6 is a Sunday and day 7 the Monday of the next run, so seven gloves are paid twice.
        // Days 5 and 6 belong to one run, which pays once. For the rush, 1.5 days lie in another
        // run, but 0.1 days, or 2.4 hours, are within the first eight hours.
        var glovesBefore = 0;
        PlayAndJoin(
            before: game => glovesBefore = Gloves(game),
            phone: game => Claim(game, phoneDay),
            tablet: game => Claim(game, tabletDay),
            afterSync: game => Assert.Equal(7 * runs, Gloves(game) - glovesBefore));

        void Claim(DrivenGame game, double day)
        {
            // Lets the feast begin on a Saturday, and every first step give seven gloves.
            game.Data["event-calendar.json"] = TestFigures.Read("event-calendar.json")!
                .Replace("\"startDay\": \"Monday\", \"endDay\": \"Sunday\"", "\"startDay\": \"Saturday\", \"endDay\": \"Friday\"");
            foreach (var (file, reward) in new[] { ("booster-feast.json", "reward"), ("cook-rush.json", "eventReward") })
            {
                // Matches up to the first closing brace, so the reward replaced must hold no
                // braces of its own. With a count of 1, only the first step of the file changes.
                var anyReward = new Regex($"\"{reward}\": {{[^}}]*}}");
                var sevenGloves = $"\"{reward}\": {{ \"PowerGlove\": 7 }}";
                game.Data[file] = anyReward.Replace(TestFigures.Read(file)!, sevenGloves, count: 1);
            }
            // The restart comes after the files were changed, so that the game runs with the new
            // ones, on the wanted day.
            game.Quit(TimeSpan.FromDays(day)).Drive("home");
            Assert.NotNull(Fill(Ladders(game).Single(ladder => ladder.EventName == name)).ClaimRewards());
        }

        static int Gloves(DrivenGame game) => game.Game.MyDB.GetRewardData(RewardTypes.PowerGlove);
    }

    /// <summary>
    /// The phone claims all steps, which starts the hunt again, and so stands at 0 steps and 5
    /// collected. The tablet has claimed steps, but is still in its first round. Counting steps
    /// alone would wrongly prefer the tablet.
    /// </summary>
    [Fact]
    public void A_hunt_restarted_on_the_phone_counts_as_further_than_one_in_its_first_round() => PlayAndJoin(
        phone: game =>
        {
            ClaimSteps(game, Hunt(game).Steps.Count);
            Hunt(game).AddIntoCollection(5);
        },
        tablet: game =>
        {
            ClaimSteps(game, 1);
            // The tablet's clock is wrong until after the sync.
            ClaimSteps(game.Quit(TimeSpan.FromDays(WrongClockDays)), 1);
        },
        afterSync: game =>
        {
            // Only now does the tablet's clock return to the right day.
            var hunt = Hunt(game.Quit(TimeSpan.FromDays(-WrongClockDays)));
            Assert.Equal((0, 5), (hunt.CurrentCompletedSteps, hunt.CurrentCollectedAmount));
        });

    /// <summary>
    /// The phone claims its first steps nine weeks ahead, returns, and fills today's steps without
    /// claiming them. The tablet has claimed today's. After the sync, those filled steps must count
    /// as paid.
    /// </summary>
    [Fact]
    public void A_step_claimed_on_the_tablet_is_not_due_again_after_the_phones_clock_was_far_ahead() => PlayAndJoin(
        phone: game =>
        {
            Ladders(game.Quit(TimeSpan.FromDays(WrongClockDays))).ForEach(ladder => Assert.NotNull(Fill(ladder).ClaimRewards()));
            Ladders(game.Quit(TimeSpan.FromDays(-WrongClockDays))).ForEach(ladder => Fill(ladder));
        },
        tablet: game => Ladders(game).ForEach(ladder => Assert.NotNull(Fill(ladder).ClaimRewards())),
        afterSync: game => Assert.All(Ladders(game), ladder => Assert.Null(ladder.ClaimRewards())));

    [Theory]
    [InlineData(WrongClockDays)]
    [InlineData(MoreThanAYearInDays)]
    public void Todays_gifts_on_the_tablet_are_not_given_again_after_the_phones_clock_was_far_ahead(int days) => PlayAndJoin(
        phone: game =>
        {
            // Gifts are taken with the clock ahead, which leaves dates in the future in the
            // phone's save. They must not hide that the tablet has taken today's gifts.
            Assert.Equal((true, true, true), TakeGifts(game.Quit(TimeSpan.FromDays(days))));
            game.Quit(TimeSpan.FromDays(-days)).Drive("home");
        },
        tablet: game => Assert.Equal((true, true, true), TakeGifts(game)),
        afterSync: game => Assert.Equal((false, false, false), TakeGifts(game)));

    /// <summary>
    /// The box begun before the split is collected on both devices, and each then begins another.
    /// The two later boxes are still to be paid, and the shared one is not.
    /// </summary>
    [Fact]
    public void Two_begun_secret_boxes_are_both_played_to_the_end_and_the_free_one_pays_once() => PlayAndJoin(
        before: game =>
        {
            game.Game.MyDB.Grant(RewardTypes.Coin, 1000);
            PickFrom(Box(game.Quit(TimeSpan.FromDays(5))));
        },
        phone: game =>
        {
            Assert.NotNull(Box(game).CollectAndQuit());
            PickFrom(Box(game.Quit(TimeSpan.FromHours(1))));
        },
        tablet: game =>
        {
            PickFrom(Box(game));
            Assert.NotNull(Box(game).CollectAndQuit());
            PickFrom(Box(game.Quit(TimeSpan.FromHours(2))));
        },
        afterSync: game =>
        {
            for (var boxesLeft = 2; boxesLeft >= 0; boxesLeft--)
            {
                // A result without rewards counts like none. The rounds pay, pay and then give
                // nothing, with a restart after each to bring up the next box.
                Assert.Equal(boxesLeft > 0, Box(game).CollectAndQuit() is { Rewards.Count: > 0 });
                game.Quit();
            }
        });

    /// <summary>
    /// Each device begins a box on the Saturday, and three days later the event's days are over.
    /// Pressing the button after the first box was collected must open the view again, for the
    /// second.
    /// </summary>
    [Fact]
    public void After_the_weekend_the_button_opens_the_secret_boxes_one_after_the_other() => PlayAndJoin(
        before: game =>
        {
            PickFrom(Box(game.Quit(TimeSpan.FromDays(5))));
            Assert.NotNull(Box(game).CollectAndQuit());
        },
        phone: game => PickFrom(Box(game)),
        tablet: game => PickFrom(Box(game.Quit(TimeSpan.FromHours(1)))),
        afterSync: game => game.Quit(TimeSpan.FromDays(3))
            .Drive("home; press Secret box; wait 3; press Collect; press Collect and quit; home; press Secret box; wait 3")
            .Expect(look => look.Open.Contains(nameof(Vexo_SecretBoxView))));

    /// <summary>
    /// Both devices play the same free box, so one of the two states is chosen. As each pick moves
    /// the box one step, the kept one stands at step 4, whichever device got that far.
    /// </summary>
    [Theory]
    [InlineData(1, 4)]
    [InlineData(4, 1)]
    public void Of_two_free_secret_boxes_the_one_with_more_picks_is_kept(int onPhone, int onTablet) => PlayAndJoin(
        before: game => game.Quit(TimeSpan.FromDays(5)),
        phone: game => PickFrom(Box(game), onPhone),
        tablet: game => PickFrom(Box(game), onTablet),
        afterSync: game => Assert.Equal(4, Box(game).Current?.currentStep));

    [Fact]
    public void A_box_emptied_on_the_phone_never_returns_on_the_tablet() => PlayAndJoin(
        before: game => game.Quit(TimeSpan.FromDays(5)),
        phone: game =>
        {
            PickFrom(Box(game));
            Assert.NotNull(Box(game).CollectAndQuit());
        },
        tablet: game => PickFrom(Box(game)),
        afterSync: game =>
        {
            // The tablet's copy still holds a pick, but the phone was already paid for this box.
            Assert.Null(Box(game).Current);
            // After a long time, a save no longer contains the deed.
            game.Game.SPrefs.DeleteKey(nameof(PaidDeeds));
            // With the record of paid deeds deleted, a restart would bring the box back if the
            // join had only hidden it.
            Assert.Null(Box(game.Quit()).Current);
        });

    /// <summary>Of the offers taken here, only the first of the main chain holds a mallet.</summary>
    /// <param name="haveOwnTurns">Each device has begun a turn of its own, and the later one is kept.</param>
    [Theory]
    [InlineData(false, 2, 1, 1)]
    [InlineData(true, 1, 1, 2)]
    public void Taken_treasure_offers_are_joined_only_if_both_devices_are_in_the_same_turn(
        bool haveOwnTurns, int mainOffers, int coinOffers, int mallets)
    {
        // In a shared turn, the further chain counts: 2 main offers and 1 coin offer, and the
        // mallet both devices took is paid once. With turns of their own, the tablet's later turn
        // stays with 1 and 1, but both mallets are kept, since they come from different turns.
        var malletsBefore = 0;
        PlayAndJoin(
            before: game => malletsBefore = Mallets(game.Drive("home")),
            phone: game =>
            {
                BeginOwnTurnIfWanted(game);
                Take(game, SidePanels.MainPanel, 2);
            },
            tablet: game =>
            {
                // The hour makes the tablet's turn the later one.
                BeginOwnTurnIfWanted(game.Quit(TimeSpan.FromHours(1)));
                Take(game, SidePanels.MainPanel, 1);
                Take(game, SidePanels.Coin, 1);
            },
            afterSync: game => Assert.Equal((mainOffers, coinOffers, mallets), (Treasure(game).GetCurrentOfferCount(SidePanels.MainPanel),
                Treasure(game).GetCurrentOfferCount(SidePanels.Coin), Mallets(game) - malletsBefore)));

        void BeginOwnTurnIfWanted(DrivenGame game)
        {
            if (!haveOwnTurns) return;
            var turns = Treasure(game).Periods;
            // The first call ends the turn, and the second the break after it.
            turns.EventEnds();
            turns.EventEnds();
            // Asking for the status is what begins the new turn, so this is a step as well as a
            // check.
            Assert.True(turns.CheckEventStatus());
        }
    }

    /// <summary>
    /// The chain begins with a gift, two advertisements and a pack. The second advertisement pays one mallet, and the pack holds two.
    /// Without advertisements, the phone skips both, and they count as taken.
    /// </summary>
    [Fact]
    public void A_reward_for_an_advertisement_on_the_tablet_is_kept_even_if_the_phone_has_skipped_it()
    {
        var malletsBefore = 0;
        PlayAndJoin(
            before: game => malletsBefore = Mallets(game),
            phone: game =>
            {
                // No formats means no advertisements. It takes effect with the restart in the next
                // line.
                game.Data["ads.json"] = """{ "Formats": [] }""";
                // Two claims pass four offers: the gift, and the pack behind the two skipped
                // advertisements. That gives a count of 4 and two mallets, to which the tablet
                // adds the one from its second advertisement.
                Take(game.Quit(), SidePanels.Booster, 2);
            },
            tablet: game => Take(game, SidePanels.Booster, 3),
            afterSync: game => Assert.Equal(
                (4, 1 + 2), (Treasure(game).GetCurrentOfferCount(SidePanels.Booster), Mallets(game) - malletsBefore)));
    }

    [Fact]
    public void The_treasures_first_turn_of_a_day_counts_once_even_if_both_devices_began_it()
    {
        // The phone takes its offer at one in the afternoon and the tablet at two. Both take the
        // first offer of that day's first turn, so one mallet is paid, although the turns began an
        // hour apart.
        var malletsBefore = 0;
        PlayAndJoin(
            // After 13 hours, it is one in the morning, and the treasure rests until noon. Then each device begins a turn.
            before: game => malletsBefore = Mallets(game.Quit(TimeSpan.FromHours(13)).Drive("home")),
            phone: game => Take(game.Quit(TimeSpan.FromHours(12)), SidePanels.MainPanel, 1),
            tablet: game => Take(game.Quit(TimeSpan.FromHours(13)), SidePanels.MainPanel, 1),
            afterSync: game => Assert.Equal(1, Mallets(game) - malletsBefore));
    }

    /// <summary>Plays on both devices, and joins their saves. The result is the same whichever device syncs first.</summary>
    private static void PlayAndJoin(
        Action<DrivenGame> phone, Action<DrivenGame> tablet, Action<DrivenGame> afterSync, Action<DrivenGame>? before = null)
    {
        foreach (var isPhoneFirst in (bool[])[true, false])
        {
            // The same level, but different seeds, so that the devices do not simply draw the same
            // things.
            using var phoneGame = new DrivenGame { Level = 60, Seed = 1 };
            using var tabletGame = new DrivenGame { Level = 60, Seed = 2 };
            // Runs on the phone alone. The tablet gets the outcome with the common save.
            before?.Invoke(phoneGame.Drive("home"));
            var common = Save(phoneGame.Drive("home"));
            Put(tabletGame, common);
            // Sets the tablet's clock to the phone's, which may have moved in "before". Times in a
            // scenario thus count from the same moment on both devices.
            tabletGame.Quit(phoneGame.Now - tabletGame.Now);

            phone(phoneGame);
            tablet(tabletGame);

            // The device that syncs first has its save in the cloud already, as "theirs". The
            // second joins its own to it, as "mine".
            var first = isPhoneFirst ? phoneGame : tabletGame;
            var second = isPhoneFirst ? tabletGame : phoneGame;
            var rows = phoneGame.Game.CloudSave.UserData.Rows;
            // The result is loaded on the tablet in both orders. The checks therefore run at the
            // tablet's time, even if the phone's clock went further.
            Put(tabletGame, SaveJoin.Join(rows, common, mine: Save(second), theirs: Save(first), tabletGame.Now));
            afterSync(tabletGame);
        }

        static Fields Save(DrivenGame game) => game.Game.CloudSave.UserData.GetUserData();

        static void Put(DrivenGame game, Fields save)
        {
            // Wiping removes values that the new save does not contain, so nothing of the tablet's
            // old state is left beside it. The restart makes the game run with the new save.
            new SaveSwap(game.Game.SPrefs).Prepare(new(save), wipes: true);
            game.Quit();
        }
    }

    private static bool IsAdvertisementQuest(Vexo_CollectItemQuest quest) => quest.taskInfo.TaskId == QuestID.watchAdTask;

    private static void Complete(Vexo_CollectItemQuest quest) => quest.CollectedTarget(quest.taskInfo.RequiredAmount);

    private static void Join(DrivenGame game, int stars)
    {
        game.Contest(EventKeys.ChefLeague).ActivateEvent();
        game.Contest(EventKeys.ChefLeague).AddScore(stars);
    }

    /// <summary>
    /// Wins one duel, match or contest and leaves the prize unpaid. It ends with a restart one hour
    /// later, so the device's clock has moved on for whatever follows.
    /// </summary>
    private static void Win(DrivenGame game, string name)
    {
        if (Event(game, name) is Vexo_ChefBattleEvent duel)
        {
            Assert.True(duel.Controller.ActivateLightningClash());
            duel.Controller.IncreaseScore(99);
        }
        else if (Event(game, name) is FrozenQuestEvent quest)
        {
            Assert.True(quest.OnCheckForNewMatchMakingData());
            quest.AddWins(quest.Target);
        }
        else
        {
            game.Contest(name).ActivateEvent();
            game.Contest(name).AddScore(15);
        }
        Assert.NotEmpty(Event(game.Quit(TimeSpan.FromHours(1)), name).PendingRewards);
    }

    private static Vexo_IBasicEvent Event(DrivenGame game, string name)
    {
        // Brings the list of events up to date with the clock first. A name that is not in the
        // list makes First throw.
        game.Events.CheckForTodayEvents();
        return game.Events.AllMyEventsGameObject.First(candidate => candidate.EventName == name);
    }

    private static void SeeLoss(DrivenGame game, string name)
    {
        var contest = game.Contest(name);
        // Closes the result as the player does after seeing it. The contest must have a table, so
        // it has to be joined beforehand.
        contest.CheckForClearData(contest.Table!);
    }

    /// <summary>Stores the table of rivals, as the page that shows it does.</summary>
    private static void SeeRivals(DrivenGame game, string name) => game.Contest(name).SaveDataKey();

    private static void Take(DrivenGame game, SidePanels chain, int offers)
    {
        // The number of offers taken is also the index of the next one, so it is read anew for
        // each claim. A claim that gives nothing fails the test.
        for (var i = 0; i < offers; i++) Assert.NotNull(Treasure(game).Claim(chain, Treasure(game).GetCurrentOfferCount(chain)));
    }

    /// <summary>
    /// Begins a box, or goes on with the one in play, and makes the given number of successful
    /// picks. Coal does not move the box forward, so the inner loop lifts further cloches until the
    /// step changes. If the coins run out on the way, the assertion on continuing fails.
    /// </summary>
    private static void PickFrom(Vexo_SecretBoxController box, int picks = 1)
    {
        Assert.True(box.OnPlayButtonClicked());
        box.Begin();
        for (; picks > 0; picks--)
        {
            // If there is coal under a cloche, the player pays to continue, and lifts the next one.
            var step = box.Current!.currentStep;
            for (var cloche = 0; box.Current.currentStep == step; cloche++)
                if (box.ClickedOnGift(cloche)?.SelectRewardType == RewardTypes.Coal) Assert.True(box.ContinueAndRetry());
        }
    }

    private static void FillPiggyBank(DrivenGame game)
    {
        while (!PiggyBank(game).IsCurrentPotFull) PiggyBank(game).IncreasePotAmount();
    }

    /// <summary>
    /// Tries to take the daily gift, the daily bonus and the free spin, and tells which of them
    /// were given. Calling it twice on one day therefore shows whether anything is given again.
    /// </summary>
    private static (bool Gift, bool Bonus, bool Spin) TakeGifts(DrivenGame game)
    {
        var bonus = game.Drive("home").App.Find<DailyBonusFeature>()!.Bonus!;
        var wheel = Wheel(game);
        var gift = game.App.Find<DailyRewardFeature>()!.Ladder!.Take();
        var bonusReward = bonus.CollectedTodayReward(bonus.GetMyClaimedIndex());
        // Spins only if a free spin is due, so that no other kind of spin counts as today's gift.
        var hasSpun = wheel.CanActivateFreeSpin() && wheel.Spin(wheel.Wheel) is not null;
        return (gift is not null, bonusReward is not null, hasSpun);
    }

    private static LadderEvent Fill(LadderEvent ladder)
    {
        // Adds the whole goal, whatever was collected before, so the current step is complete in
        // any case. Returning the ladder allows the claim to follow directly.
        ladder.AddIntoCollection(ladder.Current!.Goal);
        return ladder;
    }

    private static void ClaimSteps(DrivenGame game, int count)
    {
        for (; count > 0; count--)
        {
            // The goal is read again in each round, because a claim moves the hunt on to its next
            // step.
            Hunt(game).AddIntoCollection(Hunt(game).Current!.Goal);
            Assert.NotNull(Hunt(game).ClaimRewards());
        }
    }

    private static GrannyMissions Hunt(DrivenGame game) => game.Events.GetEvent<GrannyMissions>()!;

    private static List<LadderEvent> Ladders(DrivenGame game) => [.. game.Events.AllMyEventsGameObject.OfType<LadderEvent>()];

    private static Vexo_DailyQuests Quests(DrivenGame game) => game.App.Find<DailyQuestsFeature>()!.Quests!;

    private static FrozenQuestEvent FrozenQuest(DrivenGame game) => game.Events.GetEvent<FrozenQuestEvent>()!;

    private static Vexo_SecretBoxController Box(DrivenGame game) => game.Events.GetEvent<Vexo_SecretBoxController>()!;

    /// <summary>
    /// Goes to the home screen on each call, unlike the other lookups, so using it also moves the
    /// game along.
    /// </summary>
    private static EndlessTreasure Treasure(DrivenGame game) => game.Drive("home").App.Find<EndlessTreasureFeature>()!.Treasure!;

    private static int Mallets(DrivenGame game) => game.Game.MyDB.GetRewardData(RewardTypes.TapBreaker);

    private static Vexo_SpinWheelManager Wheel(DrivenGame game) => game.Events.GetEvent<Vexo_SpinWheelManager>()!;

    private static Vexo_VIPPassManager Vip(DrivenGame game) => game.App.Find<VipPassFeature>()!.Pass!;

    private static StarBagController Bag(DrivenGame game) => game.App.Find<StarBagFeature>()!.Bag!;

    private static PiggyBank PiggyBank(DrivenGame game) => game.App.Find<SavingsFeature>()!.PiggyBank!;
}
