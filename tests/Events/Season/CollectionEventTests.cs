/*
 * Tests the events in which players fill steps and claim rewards (cook rush, task hunt, booster
 * feast) and the booster rush, using small tables with easily told rewards. Play reports destroyed
 * sweets and a result to the event handler, as the way from a level to an event's progress. Other
 * tests call AddIntoCollection and ClaimRewards directly. Kill and Quit restart the game, so
 * Ladder fetches the event anew at each call. The longest test lets two devices act at random and
 * compares the gloves paid with its own count of filled steps.
 */
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Events.Season;

public class CollectionEventTests
{
    private const string Chest = "Vexo_RewardChestClaimUI";

    // No reward equals a sum of others, so the coins show which ones were paid.
    private static readonly Dictionary<string, string> Figures = new()
    {
        ["cook-rush.json"] = """
            { "eventDurationInMinutes": 60, "eventRewardCollectionDurationInMinutes": 30, "santaFortuneTargetDatas": [
              { "targetCount": 10, "santasFortuneEventChestType": "BRONZE", "eventReward": { "Coin": 1 } },
              { "targetCount": 20, "santasFortuneEventChestType": "GOLD", "eventReward": { "Coin": 10 } } ] }
            """,
        ["task-hunt.json"] = """
            { "m_jackpotRewards": { "Coin": 100 }, "m_granyMissionData": [
              { "targetType": "RedColor", "targetAmount": 10, "reward": { "Coin": 1 } },
              { "targetType": "RocketHorizontal", "targetAmount": 2, "reward": { "Coin": 10 } } ] }
            """,
        ["booster-feast.json"] = """
            { "collectionStep": [
              { "targetType": "BlueCandy", "targetCount": 10, "chestType": "BRONZE", "reward": { "Coin": 1 } },
              { "targetType": "BlueCandy", "targetCount": 20, "chestType": "BRONZE", "reward": { "Coin": 10 } },
              { "targetType": "TNT", "targetCount": 30, "chestType": "BRONZE", "reward": { "Coin": 100 } },
              { "targetType": "TNT", "targetCount": 0, "chestType": "GOLD", "reward": { "Coin": 1000 } } ] }
            """,
    };

    // The more often an act stands here, the likelier it is. The last one, Sync, is left out while a device's clock is wrong.
    private static readonly Act[] Acts =
        [Act.Collect, Act.Collect, Act.Collect, Act.Collect, Act.Claim, Act.Claim, Act.ClaimInInbox, Act.Sync];

    /// <summary>
    /// This makes 15 cases for the task hunt and 30 for each of the others, 75 in all. The seeds
    /// are fixed, so a failing case can be repeated by its name and number.
    /// </summary>
    public static IEnumerable<TheoryDataRow<string, ulong, bool>> Cases =>
        from name in (string[])[EventKeys.TaskHunt, EventKeys.BoosterFeast, EventKeys.CookRush]
        from hasSeveralRuns in (bool[])[false, true]
        // Each period of the task hunt has only one run.
        where !hasSeveralRuns || name != EventKeys.TaskHunt
        from seed in Enumerable.Range(1, 15)
        select new TheoryDataRow<string, ulong, bool>(name, (ulong)seed, hasSeveralRuns);

    [Fact]
    public void A_won_level_counts_for_all_four_events_and_the_next_level_starts_with_a_rocket()
    {
        using var game = new DrivenGame
        {
            Level = 26,
            Features = () =>
            [
                new LevelRoadFeature(), new EventsFeature(), new BoosterFeastFeature(), new CookRushFeature(), new TaskHuntFeature(),
                new BoosterRushFeature(),
            ],
        };
        game.Drive("home; press Level; press Play; win; press Continue; home");
        Assert.All(game.Events.AllMyEventsGameObject.OfType<LadderEvent>(), ladder =>
        {
            // A value other than 0 means that points have been added but have not yet landed on
            // the button.
            var hasPointsInFlight = ladder.LastAddedProgress != 0;
            // A claimed step can leave the collected amount at 0, so the completed steps count as
            // progress too.
            var hasProgress = ladder.CurrentCollectedAmount > 0 || ladder.CurrentCompletedSteps > 0;
            Assert.True(hasProgress && !hasPointsInFlight, ladder.EventName);
        });
        game.Drive("press Level; press Streak").Expect(look => look.Open.Contains("BoosterRush")).Drive("back; press Play");
        // While the level loads, Play is null. The comparison is then false and the wait goes on.
        game.WaitUntil(
            () => game.App.Scene.Play?.Level.Board.Count(square => square.Drop?.Type == DropItemType.RocketHorizontal) > 0, seconds: 20);
    }

    [Fact]
    public void The_cook_rush_opens_its_chests_in_order_and_pays_once_if_the_game_is_killed_during_the_show()
    {
        using var game = NewGame<CookRushFeature>();
        var coins = Coins(game.Drive("home"));
        // This level is lost and must add nothing. If it counted, 50 sweets would fill both steps.
        Play(game, DropItemType.GreenColor, 25, LevelResultType.Lose);
        Play(game, DropItemType.GreenColor, 25);
        // The kill comes while the chest is on the screen. The step must already be paid and
        // marked by then, and the next start must not pay it again.
        game.Kill().WaitUntil(() => game.Look.Open.Contains(Chest)).Kill().Drive("home");
        // Only the won level counts. Its first 10 sweets opened a chest.
        Assert.Equal((Steps: 1, Collected: 15, Coins: coins + 1), Progress(game));
        // The saved progress is the total of the run, 25, while the event reports the 15 left
        // after the first goal. The save marks the paid step by its index.
        Assert.Matches(
            """^\{"participationCount":1,"currentEventProgress":25""" +
            ""","lastEventParticipatedDay":"01/06/2025 [\d:]+","lastEventCompletedDay":"","eventRewardCollectionKeys":""" +
            """\["SantaFortuneRewardIndex0"\],"isEventNewParticipated":false,"isEventEndInitialized":false\}$""",
            game.Game.SPrefs.GetString("SantaFortuneEventPlayerData"));

        // Together with the 15 left over, these reach the second goal of 20 exactly.
        Play(game, DropItemType.GreenColor, 5);
        game.Drive("press Cook rush; wait 2").Expect(look => look.Open.Contains(Chest) && !look.Texts.Contains("Time is up!"));
        game.Drive("home; press Cook rush").Expect(look => look.Texts.Contains("2/2") && look.Coins == coins + 11);
    }

    [Fact]
    public void The_inbox_announces_a_cook_rush_only_while_there_are_chests_to_open()
    {
        using var game = NewGame<CookRushFeature>();
        Assert.Equal(EventStatus.active, Status("home"));
        // The rush lasts 60 minutes. Nothing was collected, so the 30 minutes for opening chests
        // have nothing to offer.
        Assert.Equal(EventStatus.notActive, Status("skip 61m"));
        Assert.Equal(EventStatus.active, Status("skip 30m; home"));
        // The goals are 10 and 20, so 30 sweets fill both chests.
        Play(game, DropItemType.GreenColor, 30);
        Assert.Equal(EventStatus.activeAndCanCollect, Status("wait 0"));
        for (var chest = 1; chest <= 2; chest++) Assert.NotNull(Ladder(game).ClaimRewards());
        // The rush still runs, but no chest is left.
        Assert.Equal(EventStatus.notActive, Status("wait 0"));

        // The status is worked out only when SetStatus is called, so it's refreshed before each
        // reading.
        EventStatus Status(string script)
        {
            game.Drive(script).Events.SetStatus();
            return Ladder(game).thisEvent.status;
        }
    }

    [Fact]
    public void Each_cook_rush_announces_its_start_and_end_once_and_counts_only_in_between()
    {
        using var game = NewGame<CookRushFeature>();
        foreach (var number in (int[])[1, 2])
        {
            // The kill interrupts the greeting. It must have been marked as shown before that,
            // since nothing may open after the restart.
            game.WaitUntil(() => game.Look.Open.Contains("CookRushGreeting")).Kill().Drive("wait 5").Expect(look => look.Open.Count == 0);
            Play(game, DropItemType.GreenColor, 4);
            game.Drive("skip 61m");
            // The 60 minutes are over, so none of these 50 sweets may count.
            Play(game, DropItemType.GreenColor, 50);
            var rush = (Vexo_CookRushEvent)Ladder(game);
            // The second rush has 4 again and not 8, so it began empty.
            Assert.Equal((number, 4), (rush.santasFortuneEventPlayerData.participationCount, rush.CurrentCollectedAmount));
            // The panel at the rush's end says that none of the two chests was opened.
            game.Kill().WaitUntil(() => game.Look.Texts.Contains("0/2")).Kill().Drive("wait 5").Expect(look => look.Open.Count == 0);
            // One rush and its time for opening chests take 90 minutes. The 61 skipped and these
            // 30 lead into the next rush.
            game.Kill(away: TimeSpan.FromMinutes(30));
        }
    }

    [Fact]
    public void A_press_on_a_finished_cook_rush_shows_when_it_returns()
    {
        using var game = NewGame<CookRushFeature>().Drive("home; press Cook rush; wait 2; home; skip 3d; wait 2; press Cook rush");
        game.Expect(look => look.Texts.Any(text => text.StartsWith("Cook Rush has finished. It's back in 03d")));
    }

    [Theory]
    [InlineData(EventKeys.CookRush, DropItemType.GreenColor)]
    [InlineData(EventKeys.TaskHunt, DropItemType.RedColor)]
    [InlineData(EventKeys.BoosterFeast, DropItemType.BlueColor)]
    public void A_filled_step_waits_for_an_absent_player_and_then_the_ladder_starts_over(string name, DropItemType sweet)
    {
        using var game = NewGameOf(name);
        game.Drive("home");
        // Three sweets more than the goal of 10. They must not pass into the new run.
        Play(game, sweet, 13);
        // The balance is read after the two weeks because returning after days of absence pays
        // coins by itself.
        var coins = Coins(game.Drive("skip 14d"));
        game.Events.CheckForTodayEvents();
        Assert.Equal(EventStatus.activeAndCanCollect, Ladder(game).thisEvent.status);
        // The inbox pays the step, so the direct claim that follows must find nothing.
        Assert.NotNull(Ladder(game).CollectEventRewards());
        Assert.Null(Ladder(game).ClaimRewards());
        Assert.Equal((Steps: 0, Collected: 0, Coins: coins + 1), Progress(game));
        Assert.True(Ladder(game).CanCollectProgress());
    }

    [Fact]
    public void The_task_hunt_discards_surplus_items_and_pays_its_grand_prize_with_the_last_task()
    {
        using var game = NewGame<TaskHuntFeature>();
        var coins = Coins(game.Drive("home"));
        // The task needs 10 sweets, and the 15 above that are dropped instead of going to the
        // second task.
        Play(game, DropItemType.RedColor, 25);

        // The fireworks of the win add five points. Until all points have landed, the button shows the old progress.
        Ladder(game).OnPointsWon(5);
        // The progress on the button is a separate number from the event's own. It catches up when
        // the points land.
        Assert.Equal(0, game.Events.Shown.Single().Progress?.currentProgress);
        // The task is full, so a player who leaves this level loses nothing.
        Play(game, DropItemType.RedColor, 8, beforeEnd: _ => Assert.Empty(game.App.GetEventProgressData()));
        game.Drive("press Task hunt").Expect(look => look.Texts.Contains("10/10")).Drive("press Claim; home");
        // The second task counts only horizontal rockets.
        Play(game, DropItemType.RedColor, 9, beforeEnd: handler =>
        {
            handler.SingleBoosterUseCall(DropItemType.RocketHorizontal);
            handler.SingleBoosterUseCall(DropItemType.RocketVertical);
        });
        // Neither the nine red sweets nor the vertical rocket counted, so only the horizontal
        // rocket is there.
        Assert.Equal((Steps: 1, Collected: 1, Coins: coins + 1), Progress(game));

        Play(game, DropItemType.RocketHorizontal, 1);
        game.Drive("press Task hunt; press Claim").Kill().Drive("home");
        // The two tasks pay 1 and 10, and the last one adds the grand prize of 100. The ladder
        // then starts over at step 0.
        Assert.Equal((Steps: 0, Collected: 0, Coins: coins + 111), Progress(game));

        Play(game, DropItemType.RedColor, 3);
        game.Kill(away: TimeSpan.FromDays(5)).Drive("home").Expect(look => !look.Controls.Contains("Task hunt"));
        // The hunt is over until Monday, so these sweets don't count.
        Play(game, DropItemType.RedColor, 3);
        Assert.Equal(3, Ladder(game).CurrentCollectedAmount);
        // Five and two days after a Monday it's Monday again. The new period starts without the
        // three old sweets.
        Assert.Equal(0, Ladder(game.Kill(away: TimeSpan.FromDays(2)).Drive("home")).CurrentCollectedAmount);
    }

    [Theory]
    [InlineData(DropItemType.Bomb)]
    [InlineData(DropItemType.Propeller)]
    [InlineData(DropItemType.MultiColorBooster)]
    [InlineData(DropItemType.RocketVertical)]
    public void A_special_sweet_that_goes_off_on_a_real_board_counts_once_for_the_hunt(DropItemType sweet)
    {
        using var game = new DrivenGame
        {
            Level = 19,
            Features = () => [new LevelRoadFeature(), new EventsFeature(), new TaskHuntFeature()],
        };
        // The first task now counts the special sweet under test instead of red ones. The data
        // must be in place before the first Drive starts the game.
        game.Data["task-hunt.json"] = Figures["task-hunt.json"].Replace("RedColor", $"{sweet}", StringComparison.Ordinal);
        // The tap needs a board that accepts moves, so the test waits until the level is being
        // played.
        game.Drive("home; press Level; press Play; press Got it!").WaitUntil(() => game.App.Scene.Play?.State.Step == PlayStep.Playing);
        var level = game.App.Scene.Play!.Level;
        var (x, y) = level.PowerUpPlaces.GetPowerUpPosWithRules(1)[0];
        level.PowerUpPlaces.CreatePowerUpAt(new(x, y), sweet);

        game.Drive($"wait 1; tap {x},{y}");

        // The handler has one call for a used booster and another for a destroyed sweet. A single
        // explosion must not be counted through both.
        Assert.Equal(1, Ladder(game).FetchEventProgress());
    }

    [Fact]
    public void The_feast_adds_up_several_wins_and_pays_each_step_once()
    {
        using var game = NewGame<BoosterFeastFeature>();
        var coins = Coins(game.Drive("home"));
        Play(game, DropItemType.BlueColor, 20);
        // With the 20 before, this makes 37. The first two steps take 10 and 20.
        Play(game, DropItemType.BlueColor, 17);
        game.Kill().WaitUntil(() => game.Look.Open.Contains(Chest)).Kill().Drive("home");

        // Every step counts blue sweets, whatever its targetType. The surplus of seven is lost, because the targetType changes.
        Assert.Equal((Steps: 2, Collected: 0, Coins: coins + 11), Progress(game));

        // These fill the third step. The fourth has a goal of 0 and is filled with it, so 100 and
        // 1,000 are added to the 11 paid before: 1,111.
        Play(game, DropItemType.BlueColor, 30);
        game.Kill().WaitUntil(() => game.Look.Open.Contains(Chest)).Kill().Drive("home").Expect(look => look.Texts.Contains("Completed!"));
        var usage = game.App.Analytics.Usage.globalAnalyticsData;
        Assert.Equal((coins + 1111, BoosterHarvest_Start: 1, BoosterHarvest_Complete: 1),
            (Coins(game), usage.BoosterHarvest_Start, usage.BoosterHarvest_Complete));
        // The grand prize step with its goal of 0 has no start or end of its own here.
        Assert.Equal(["TS_1", "TS_2", "TS_3", "TE_1", "TE_2", "TE_3"],
            usage.BoosterHarvest_Task_Start.Concat(usage.BoosterHarvest_Task_End).Select(step => step.Event_Name));

        game.Drive("skip 7d; wait 2").Expect(look => look.Texts.Contains("0/10"));
        // The end is stored as the midnight after Sunday. For the week from 13 to 19 January,
        // that's the 20th.
        var endOfNewWeek = game.Game.SPrefs.GetString(DBKeys.BoosterHarvestLastDate);
        Assert.Equal("01/20/2025 00:00:00", endOfNewWeek);
    }

    [Fact]
    public void Filled_steps_of_the_feast_pay_at_a_tap_and_the_last_gives_the_grand_prize()
    {
        using var game = NewGame<BoosterFeastFeature>();
        var coins = Coins(game.Drive("home"));
        game.Drive("press Booster feast");
        // The page shows only the current step, so its chest is always the first.
        foreach (var goal in (int[])[10, 20, 30])
        {
            Ladder(game).AddIntoCollection(goal);
            // The next goal may be added only after the reward panel has closed, since the chest's
            // page lies under it.
            game.Drive("wait 1; press Chest 1; wait 1.5; press Tap to claim").WaitUntil(() => !game.Look.Open.Contains("FeastReward"));
        }
        // The kill comes while the grand prize is shown, so it must have been paid before the
        // show.
        game.WaitUntil(() => game.Look.Texts.Contains("+1,000")).Kill().Drive("home");
        Assert.Equal(coins + 1111, Coins(game));
    }

    [Fact]
    public void Another_device_continues_all_five_events_and_pays_nothing_again()
    {
        using var first = new DrivenGame { Level = 30, Features = All };
        first.Drive("home");
        first.App.Find<SeasonPassFeature>()!.Pass!.OnSeasonPassPurchased();
        foreach (var sweet in (DropItemType[])[DropItemType.PurpleColor, DropItemType.GreenColor, DropItemType.BlueColor])
            Play(first, sweet, 95);
        // Some panels wait for the second homecoming.
        first.Quit().Drive("home").Quit().Drive("home; press Season Pass; press Claim; home; press Task hunt; press Claim; home");
        // Both devices need the same time, or the second would be in another run of the events.
        // Its low level is replaced by the save.
        using var second = new DrivenGame { Level = 3, Now = first.Now, Features = All };

        // The first device's save is written into the second one's storage. The game reads it at
        // the next start, so the restart below is needed.
        new SaveSwap(second.Drive("home").Game.SPrefs).Prepare(first.Game.CloudSave.UserData.GetUserData(), wipes: false);
        second.Kill().Drive("home");

        Assert.Equal(Standing(first), Standing(second));

        static IEnumerable<IFeature> All() =>
        [
            new EventsFeature(), new SeasonPassFeature(), new BoosterFeastFeature(), new CookRushFeature(), new TaskHuntFeature(),
            new BoosterRushFeature(),
        ];

        // Describes a game as lines of text, one for the balance, lives and claimed pass rewards
        // and one for each event. If the devices differ, the failing line names the event.
        static List<string> Standing(DrivenGame game) =>
        [
            $"{Coins(game)} {game.Game.HeartRefillTimer.maxLifeCanHold} {game.Game.SPrefs.GetString(DBKeys.SeasonPassCollectedRewardsIDs)}",
            .. game.Events.AllMyEventsGameObject.Select(
                one => $"{one.EventName} {(one as LadderEvent)?.CurrentCompletedSteps} {one.GetEventStateData()} "
                    + $"{one.EndsAt} {one.HasClaimAvailable}"),
        ];
    }

    /// <summary>
    /// The game starts on Monday, 6 January, so the week ends on the 13th. Any other end, also one
    /// that can't be read, resets the count to 0. At level 10 the feast is locked, and not even an
    /// unreadable end changes the stored count.
    /// </summary>
    [Theory]
    [InlineData(11, "01/13/2025 00:00:00", 1)]
    [InlineData(11, "01/17/2025 00:00:00", 0)]
    [InlineData(11, "01/06/2025 00:00:00", 0)]
    [InlineData(11, "torn", 0)]
    [InlineData(10, "torn", 1)]
    public void The_feast_continues_only_if_it_ends_this_week_and_a_locked_feast_stays_unchanged(int level, string end, int steps)
    {
        using var game = NewGame<BoosterFeastFeature>(level, player =>
        {
            player.SPrefs.SetString(DBKeys.BoosterHarvestLastDate, end);
            player.SPrefs.SetInt(DBKeys.BoosterHarvestCompletedCount, 1);
        });
        Assert.Equal(steps, game.Drive("home").Game.SPrefs.GetInt(DBKeys.BoosterHarvestCompletedCount));
    }

    [Theory]
    [InlineData(LevelResultType.Lose)]
    [InlineData(LevelResultType.Quit)]
    public void The_booster_rush_rises_three_times_and_resets_when_a_level_is_not_won(LevelResultType end)
    {
        using var game = NewGame<BoosterRushFeature>(26).Drive("home");
        var rush = game.App.Find<BoosterRushFeature>()!.Rush!;
        // The fourth win stays at step 3 and doesn't show the panel again.
        foreach (var (step, isShown) in ((int, bool)[])[(1, true), (2, true), (3, true), (3, false)])
        {
            // No sweets are needed, because the rush counts won levels.
            Play(game, DropItemType.RedColor, 0);
            // This checks all events again, which must not undo the step.
            game.Game.Vexo_GameDelegates.onUserDataChaged.Raise();
            game.App.SceneController.RestartCurrentActiveScene();
            game.Drive("wait 3").Expect(look => look.Open.Contains("BoosterRush") == isShown).Drive("home");
            Assert.Equal(step, rush.FetchEventProgress());
        }

        // A player who leaves a level is warned of the special sweets that they lose, not of lost progress.
        Assert.Empty(rush.Events.GetEventStateDataOfRunningEvent());
        // Both results other than a win go through this call, and each must set the step back to
        // 0.
        Play(game, DropItemType.RedColor, 0, end);
        Assert.Equal(0, game.Game.SPrefs.GetInt(DBKeys.SantaHatRushStep));
    }

    /// <summary>
    /// 399 days are 57 whole weeks, so the wrong clock shows a Monday as well and a new run can
    /// begin. 403 and -395 days lead to a Friday instead.
    /// </summary>
    [Theory]
    [InlineData(EventKeys.BoosterFeast, 399)]
    [InlineData(EventKeys.BoosterFeast, -399)]
    [InlineData(EventKeys.TaskHunt, 399)]
    [InlineData(EventKeys.TaskHunt, 403)]
    [InlineData(EventKeys.CookRush, 399)]
    [InlineData(EventKeys.CookRush, -395)]
    public void A_run_ended_by_a_wrong_clock_continues_with_the_right_one_and_pays_no_step_again(string name, int days)
    {
        using var game = NewGameOf(name);
        Ladder(game.Drive("home")).AddIntoCollection(10);
        Ladder(game).ClaimRewards();
        // One paid step and one item differ from an empty run in both numbers, so a lost run can't
        // pass for a continued one.
        Ladder(game).AddIntoCollection(1);
        game.Quit().Drive("home");
        game.Quit(TimeSpan.FromDays(days)).Drive("home");
        game.Quit(TimeSpan.FromDays(-days)).Drive("home");

        // The run under the wrong clock must leave nothing behind. Step 1 also shows that the paid
        // step isn't due again.
        Assert.Equal((1, 1), (Ladder(game).CurrentCompletedSteps, Ladder(game).CurrentCollectedAmount));
        Assert.True(Ladder(game).CanCollectProgress());
        game.Quit(TimeSpan.FromDays(7)).Drive("home");
        Assert.Equal((0, 0), (Ladder(game).CurrentCompletedSteps, Ladder(game).CurrentCollectedAmount));
    }

    /// <summary>
    /// Each step that was filled on either device is paid once in total, however the two have continued the ladder.
    /// </summary>
    /// <param name="hasSeveralRuns">Whether a period has several runs.</param>
    [Theory]
    [MemberData(nameof(Cases))]
    public void Each_step_filled_on_either_of_two_devices_is_paid_once(string name, ulong seed, bool hasSeveralRuns)
    {
        // All random choices come from this one object, so a seed fixes the whole history of a
        // case.
        var dice = new Dice(seed);
        using DrivenGame first = NewGamePayingGloves(), second = NewGamePayingGloves();
        DrivenGame[] devices = [first.Drive("home"), second.Drive("home")];
        var history = new List<string>();
        // The test's own time. Each device has a clock of its own, and Do moves it up when the
        // device is next used.
        var now = first.Now;
        var glovesBefore = Gloves(first);

        // Both devices start from the same save.
        var cloud = first.Game.CloudSave.UserData.GetUserData();
        // Each row of the second save is written, even where the first has no value. Otherwise a
        // rest of the second save could remain.
        foreach (var row in second.Game.CloudSave.UserData.Rows) row.Put(second.Game.SPrefs, cloud.GetValueOrDefault(row.Key));
        second.Quit();
        // What each device and the cloud last agreed on. The join needs it to tell a change made
        // on this device from one made on the other.
        var lastSynced = devices.ToDictionary(device => device, _ => cloud);

        // The number of steps filled in each run.
        var filled = new Dictionary<string, int>();

        for (var i = 0; i < 40; i++)
        {
            if (hasSeveralRuns && dice.Next(4) == 0) now += TimeSpan.FromHours(dice.Next(40));
            if (dice.Next(8) == 0) now += TimeSpan.FromDays(7);
            // About one round in ten is played under a wrong clock. 63 and 399 days are 9 and 57
            // whole weeks, so the weekday stays the same and the events can run then too.
            if (dice.Next(10) > 0) Do(dice.Pick(devices), dice.Pick(Acts));
            else PlayUnderWrongClock(dice.Pick(devices), TimeSpan.FromDays(dice.Pick([63, 399, -63, -399])));
        }

        // In the end, both devices claim everything and learn of each other's claims.
        for (var round = 0; round < 2; round++)
            foreach (var device in devices)
            {
                // The device must first learn what the other has claimed, or it would be paid for
                // the same steps.
                Do(device, Act.Sync);
                bool isPaid;
                do
                {
                    // One claim can leave enough surplus for the next step, so claims are repeated
                    // until one pays nothing.
                    isPaid = Do(device, Act.Claim);
                }
                while (isPaid);
                // This sends the new claims to the cloud. The second round is needed to bring
                // those of the second device back to the first.
                Do(device, Act.Sync);
            }

        // Each run is valued on its own, because each starts again at the cheapest step.
        var earned = filled.Values.Sum(GlovesFor);
        // Two equal balances aren't enough, since both could have lost the same step. So they're
        // compared with the expected sum as well.
        Assert.True(Gloves(first) == Gloves(second) && Gloves(first) == glovesBefore + earned,
            $"{earned} gloves were earned, {Gloves(first) - glovesBefore} and {Gloves(second) - glovesBefore} are there:\n"
            + string.Join('\n', history));

        // Returning after days of absence pays coins, so the steps pay gloves. Grand prizes remain coins.
        DrivenGame NewGamePayingGloves()
        {
            var game = NewGameOf(name);
            // The prize of 1,000 is first turned into gloves with the other rewards and then back,
            // so the order of the replacements matters. The hunt's jackpot has another key and
            // isn't touched.
            foreach (var (file, text) in Figures)
                game.Data[file] = text
                    .Replace("\"reward\": { \"Coin\"", "\"reward\": { \"PowerGlove\"")
                    .Replace("\"eventReward\": { \"Coin\"", "\"eventReward\": { \"PowerGlove\"")
                    .Replace("\"PowerGlove\": 1000", "\"Coin\": 1000");
            // The feast's runs end on Sunday, so a period from Saturday to Friday has two.
            if (hasSeveralRuns)
                game.Data["event-calendar.json"] = TestFigures.Read("event-calendar.json")!
                    .Replace("\"startDay\": \"Monday\", \"endDay\": \"Sunday\"", "\"startDay\": \"Saturday\", \"endDay\": \"Friday\"");
            return game;
        }

        static int Gloves(DrivenGame game) => game.Game.MyDB.GetRewardData(RewardTypes.PowerGlove);

        // Steps beyond the end start again at the first. For three steps of a ladder that pays 1
        // and 10, the indexes are 0, 1, 0 and the sum is 12.
        int GlovesFor(int steps) => Enumerable.Range(0, steps)
            .Sum(step => Ladder(first).Steps[step % Ladder(first).Steps.Count].Reward.AmountOf(RewardTypes.PowerGlove));

        void PlayUnderWrongClock(DrivenGame device, TimeSpan error)
        {
            // Only the test's time is moved. The error is larger than the lag that Do allows, so
            // Do restarts the device with the wrong time.
            now += error;
            for (var i = 0; i < 3; i++) Do(device, dice.Pick(Acts[..^1]));
            // The device itself still has the wrong time. Its next use corrects it, again by a
            // restart.
            now -= error;
        }

        // Returns whether a step was paid.
        bool Do(DrivenGame device, Act act)
        {
            var lag = now - device.Now;
            // With several runs in a period, a run of the cook rush lasts 60 minutes, so a device
            // may be at most 30 minutes behind.
            var maxLag = hasSeveralRuns ? TimeSpan.FromMinutes(30) : TimeSpan.FromDays(1);
            // The lag is negative after a clock that was fast, so its absolute value is compared.
            if (lag.Duration() > maxLag) device.Quit(lag);
            device.Events.CheckForTodayEvents();
            // The steps must be noted before the act, because a claim takes the points away and a
            // sync can replace them.
            NoteFilledSteps(device);

            var isPaid = false;
            switch (act)
            {
                case Act.Collect:
                    // Between two runs nothing can be collected, and the act then does nothing.
                    if (Ladder(device).CanCollectProgress()) Ladder(device).AddIntoCollection(1 + dice.Next(25));
                    break;
                case Act.ClaimInInbox:
                    isPaid = Ladder(device).CollectEventRewards() is not null;
                    break;
                case Act.Sync:
                    Synchronise(device);
                    break;
                case Act.Claim:
                    isPaid = Ladder(device).ClaimRewards() is not null;
                    break;
            }

            // After a claim, surplus items may have filled further steps.
            NoteFilledSteps(device);
            history.Add($"{(device == first ? "first" : "second")} {act} at {now:d}: step {Ladder(device).CurrentCompletedSteps}, "
                + $"{Ladder(device).CurrentCollectedAmount}, {Gloves(device) - glovesBefore} gloves, filled {string.Join(' ', filled)}");
            return isPaid;
        }

        void Synchronise(DrivenGame device)
        {
            var save = device.Game.CloudSave.UserData;
            // The join takes the last common save, this device's save and the cloud's. It must
            // come before the next line, which replaces the common save.
            cloud = SaveJoin.Join(save.Rows, lastSynced[device], save.GetUserData(), cloud);
            lastSynced[device] = cloud;
            foreach (var row in save.Rows) row.Put(device.Game.SPrefs, cloud.GetValueOrDefault(row.Key));
            // The values were written behind the running game's back, so it has to be restarted to
            // read them.
            device.Quit().Events.CheckForTodayEvents();
        }

        void NoteFilledSteps(DrivenGame device)
        {
            var ladder = Ladder(device);
            // Without a filled step waiting, there's nothing new. Paid steps were noted while they
            // were waiting.
            if (!ladder.IsClaimReady) return;

            // The current run was stored last.
            var run = device.Events.Store.Read<OrderedDictionary<string, string>>($"{name}_Runs")!.Keys.Last();
            // A run is named "START" or "START.2", and its claims "EVENT|DAY" or "EVENT|DAY|2".
            var parts = run.Split('.');
            // The first part of a run's name is the start as a number of ticks, from which the
            // name of the day's claims is made.
            var claimName = PaidDeeds.OfDay(name, start: new(long.Parse(parts[0])));
            if (parts.Length > 1) claimName += $"|{parts[1]}";
            // Steps already paid are no longer in the ladder's points, so the count begins with
            // the claims known to this device.
            var filledSteps = device.Game.PaidDeeds.TimesDone(claimName);

            var points = ladder.CurrentCollectedAmount;
            // Goes through the waiting points as the claims would. In the cook rush, 35 points at
            // step 0 leave 25 after the goal of 10 and 5 after the goal of 20, so two steps are
            // filled.
            for (var step = ladder.CurrentCompletedSteps; step < ladder.Steps.Count && points >= ladder.Steps[step].Goal; step++)
            {
                filledSteps++;
                // In the feast, only the first step has the same type as the next.
                var keepsSurplus = name == EventKeys.CookRush || (name == EventKeys.BoosterFeast && step == 0);
                // Without surplus the points drop to 0, which still fills the feast's last step
                // with its goal of 0.
                points = keepsSurplus ? points - ladder.Steps[step].Goal : 0;
            }

            // Both devices can fill the same step of a run, and it's paid once. So the larger
            // number counts, not the sum.
            filled[run] = Math.Max(filled.GetValueOrDefault(run), filledSteps);
        }
    }

    /// <summary>Saves contain the names of claims. With other names, each step would be paid again.</summary>
    [Theory]
    [InlineData(EventKeys.BoosterFeast, 11, 7)]
    [InlineData(EventKeys.TaskHunt, 11, 3)]
    [InlineData(EventKeys.CookRush, 14, 1)]
    public void All_claims_of_a_period_are_named_after_its_first_day(string name, int firstDay, int days)
    {
        var start = new DateTime(2027, 1, firstDay, 0, 0, 0, DateTimeKind.Utc);
        using var game = new DrivenGame { Level = 60, Now = start.AddMinutes(1) };
        // Takes the game's own tables instead of the small ones above, so that the periods checked
        // are those of its calendar.
        foreach (var file in Figures.Keys.Append("event-calendar.json"))
            game.Data[file] = new AssetFiles(TestBoard.Assets).Read($"data/{file}");
        var ladder = game.Drive("home").Events.AllMyEventsGameObject.OfType<LadderEvent>().Single(one => one.EventName == name);
        Claim();
        var minutesOfPeriod = days * 24 * 60;
        // One minute has passed at the start, so this stops about nine minutes before the end of
        // the period. For the feast, 10,070 of 10,080 minutes are skipped.
        game.Drive($"skip {minutesOfPeriod - 10}m; home");
        Claim();

        // Both claims must be found under the first day's number, although the second may be made
        // days later.
        Assert.Equal(2, game.Game.PaidDeeds.TimesDone($"{name}|{DateOnly.FromDateTime(start).DayNumber}"));

        void Claim()
        {
            ladder.AddIntoCollection(ladder.Current!.Goal);
            Assert.NotNull(ladder.ClaimRewards());
        }
    }

    [Theory]
    [InlineData(EventKeys.TaskHunt)]
    [InlineData(EventKeys.BoosterFeast)]
    [InlineData(EventKeys.CookRush)]
    public void A_step_claimed_on_another_device_is_not_due_again_in_the_next_period(string name)
    {
        using var game = NewGameOf(name);
        // The rush lasts all day. If the day had several, the claims of all but the first would have a number in their name.
        game.Data["cook-rush.json"] = Figures["cook-rush.json"].Replace(": 60,", ": 1440,");
        // The name must be taken now, because after a week the timer is in another period with
        // another start.
        var claim = PaidDeeds.OfDay(name, Ladder(game).Timer.Period!.Value.Start);
        Ladder(game).AddIntoCollection(10);
        // The filled step has waited for the player into the next period. This makes sure that the
        // check at the end doesn't pass for lack of a step.
        Assert.True(Ladder(game.Quit(TimeSpan.FromDays(7))).IsClaimReady);
        // The save now contains the other device's claim.
        game.Game.PaidDeeds.Keep(() => claim);

        // The claim belongs to the period in which the step was filled, so it must settle the
        // waiting step one period later as well.
        Assert.False(Ladder(game.Quit(TimeSpan.FromDays(7))).IsClaimReady);
    }

    /// <summary>
    /// In the first row the goal falls from 10 to 5, so 5 sweets fill the step only with the new
    /// table. In the second it rises to 15 after 10 sweets have filled it, which must not take the
    /// reward away.
    /// </summary>
    [Theory]
    [InlineData(5, 5)]
    [InlineData(10, 15)]
    public void A_filled_step_is_paid_even_if_a_new_version_changes_its_goal(int sweets, int goal)
    {
        using DrivenGame feast = NewGame<BoosterFeastFeature>(), hunt = NewGame<TaskHuntFeature>(), rush = NewGame<CookRushFeature>();
        foreach (var game in (DrivenGame[])[feast, hunt, rush])
        {
            Ladder(game).AddIntoCollection(sweets);
            // The comma keeps the replacement to the goals, since a reward of 10 is followed by a
            // space. The running game has read the old table already, so the new one counts after
            // the restart.
            foreach (var (file, text) in Figures) game.Data[file] = text.Replace(": 10,", $": {goal},", StringComparison.Ordinal);
            Assert.NotNull(Ladder(game.Quit()).ClaimRewards());
        }
    }

    [Fact]
    public void Sweets_in_flight_when_a_wrong_clock_is_corrected_do_not_fill_a_step_again()
    {
        using var game = NewGame<BoosterFeastFeature>();
        CollectAndClaim(10);
        // The second step takes 20 of these. The other 10 are lost, so the run stands at two steps
        // and 0 sweets.
        CollectAndClaim(30);
        game.Quit(TimeSpan.FromDays(399));
        // The run of the wrong time gets to the same step: 10 fill the first goal and the
        // remaining 20 the second.
        CollectAndClaim(30);
        // These sweets are still in flight when the clock is corrected, so they count for the run that continues.
        Ladder(game).AddIntoCollection(15);

        game.Quit(TimeSpan.FromDays(-399));

        // The third goal is 30, so the 15 sweets are counted without filling it.
        Assert.Equal((2, 15), (Ladder(game).CurrentCompletedSteps, Ladder(game).CurrentCollectedAmount));

        // The surplus of one step can fill another, so it claims until nothing is due.
        void CollectAndClaim(int sweets)
        {
            Ladder(game).AddIntoCollection(sweets);
            LadderClaim? claim;
            do
            {
                claim = Ladder(game).ClaimRewards();
            }
            while (claim is not null);
        }
    }

    [Fact]
    public void Testers_can_go_from_a_filled_step_to_the_last_one()
    {
        using DrivenGame feast = NewGame<BoosterFeastFeature>(), hunt = NewGame<TaskHuntFeature>();
        foreach (var game in (DrivenGame[])[feast, hunt]) Ladder(game).AddIntoCollection(10);

        Assert.True(((Vexo_BoosterFeastEvent)Ladder(feast)).CheatAddIntoHarvest(step: 2));
        ((GrannyMissions)Ladder(hunt)).SetGrannyMissionLastReward();

        // The number of completed steps is also the index of the current one: 2 is the feast's
        // third step and 1 the hunt's second and last. Reading it after a restart shows that the
        // jump was saved.
        Assert.Equal((2, 1), (Ladder(feast.Quit()).CurrentCompletedSteps, Ladder(hunt.Quit()).CurrentCompletedSteps));
    }

    /// <summary>
    /// Registers one event beside the framework, so Ladder has just one to find. The tables are set
    /// before the game is first driven, and tests can still replace them until then.
    /// </summary>
    private static DrivenGame NewGame<T>(int level = 20, Action<GameRoot>? player = null) where T : IFeature, new()
    {
        var game = new DrivenGame { Level = level, Player = player, Features = () => [new EventsFeature(), new T()] };
        foreach (var (file, text) in Figures) game.Data[file] = text;
        return game;
    }

    /// <summary>
    /// Any name but the first two gives the feast, so a test of another event needs its own arm
    /// here.
    /// </summary>
    private static DrivenGame NewGameOf(string eventName) => eventName switch
    {
        EventKeys.CookRush => NewGame<CookRushFeature>(),
        EventKeys.TaskHunt => NewGame<TaskHuntFeature>(),
        _ => NewGame<BoosterFeastFeature>(),
    };

    /// <summary>
    /// Searches by the base type and not by name, which is clear only in games with a single event
    /// of this kind.
    /// </summary>
    private static LadderEvent Ladder(DrivenGame game) => game.Events.GetEvent<LadderEvent>()!;

    private static (int Steps, int Collected, int Coins) Progress(DrivenGame game) =>
        (Ladder(game).CurrentCompletedSteps, Ladder(game).CurrentCollectedAmount, Coins(game));

    private static int Coins(DrivenGame game) => game.Look.Coins;

    /// <summary>Plays a level in which this many sweets of one kind are destroyed.</summary>
    private static void Play(
        DrivenGame game, DropItemType sweet, int count, LevelResultType end = LevelResultType.Win,
        Action<InGameEventsHandler>? beforeEnd = null)
    {
        var handler = game.App.InGameEventsHandler;
        var level = game.Game.MyDB.CurrentLevel;
        // The reset has to come before the first sweet, or it would discard sweets of this level.
        // The level's number is read above because a win can raise it.
        handler.ResetLevelWinDependentEventProgress(level);
        for (var i = 0; i < count; i++) handler.DropDestroyedCallbacks(sweet);
        // Runs after all sweets are counted and before the result, where a test can look at
        // progress that isn't secured yet or report more.
        beforeEnd?.Invoke(handler);
        if (end == LevelResultType.Win) handler.GameWonCallback(level);
        else handler.GameLossCallback(level, end);
    }

    /// <summary>
    /// The names appear in the history that is printed when a case fails.
    /// </summary>
    private enum Act { Collect, Claim, ClaimInInbox, Sync }
}
