/*
 * Checks how daily quests are drawn, counted, claimed, replaced and stored. Most tests build a
 * game with NewGame, put known quests in place with Draw, and report progress through PlayLevel,
 * spent coins or the event router. They then read activeQuests or the stored record. Quests looks
 * the feature up in the running app at each call, so a check after a kill or a restart doesn't
 * rely on an object from before it.
 */
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Events.DailyQuests;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.PlayerData;
using static Dornapel.Game.Events.DailyQuests.QuestID;

namespace Dornapel.Tests.Events.DailyQuests;

public class DailyQuestTests
{
    [Theory]
    [InlineData(5, usePowerGlove, useFlyingWhisk, useTapBreaker, sentHelp, requestHelp)]
    [InlineData(30, sentHelp, requestHelp)]
    public void From_level_five_each_day_brings_three_quests_that_need_no_friends(int level, params QuestID[] neverDrawn)
    {
        // Level 4 is one below the first level with quests, so the record holds no quests and no
        // date.
        using var game = NewGame(level: 4);
        Assert.Equal("""{"storedRunningEvents":[],"taskDate":"","taskStartLevel":0}""", Stored(game));

        // An empty entry for each day would change the save daily, and sync it for nothing.
        Assert.False(game.Game.SPrefs.HasKey("dailyQuestCounts"));

        game.Game.SPrefs.SetInt(DBKeys.Level, level);
        HashSet<QuestID> seen = [];
        for (var day = 0; day < 30; day++)
        {
            // The same date in another year is a different day.
            game.Game.Calendar.Jump(TimeSpan.FromDays(day == 1 ? 365 : 1));
            // The game begins on January 6, 2025. The first jump leads to January 7, 2025, and the
            // second to January 7, 2026, which must bring new quests although day and month are
            // equal.
            Quests(game).Events.CheckForTodayEvents();
            Assert.Equal(3, Ids(game).Distinct().Count());
            seen.UnionWith(Ids(game));
        }

        // Except keeps the order of the enum values, so the test data must list the quests in that
        // order. The equality also demands that each of the other quests came up at least once in
        // the 30 days.
        Assert.Equal(neverDrawn, Enum.GetValues<QuestID>().Except(seen));
        // One analytics entry counts all 30 draws, one for each day.
        Assert.Equal(30, Assert.Single(game.App.Analytics.Usage.globalAnalyticsData.DailyQuest_CountData).Event_Count);
    }

    [Fact]
    public void A_claim_pays_once_and_moves_the_quest_behind_the_open_ones()
    {
        using var game = NewGame();
        // Keeps the quest itself and not its index, because a claim moves it to the end of the
        // list.
        var watch = Draw(game, watchAdTask, spendCoin, completeAreaTask)[0];
        var coins = game.Look.Coins;
        // A claim before the quest is complete returns null and pays nothing.
        Assert.Null(watch.Claim());
        // The quest needs only two advertisements, and pays 60 coins.
        for (var ads = 0; ads < 5; ads++) game.Game.Vexo_GameDelegates.Raise_WatchedAd();
        Assert.Equal(EventStatus.completedAndCanCollect, watch.thisEvent.status);

        Assert.NotNull(watch.Claim());
        Assert.Null(watch.Claim());
        Assert.Equal(EventStatus.completedAndCollected, watch.thisEvent.status);
        // The exact sum after a restart shows that the payment was stored, and that loading the
        // claimed quest doesn't pay it again.
        game.Kill().Drive("home").Expect(look => look.Coins == coins + 60);

        // A clock that is wrong for a while doesn't change the quests.
        game.Quit(TimeSpan.FromDays(400)).Drive("home").Quit(TimeSpan.FromDays(-400)).Drive("home");
        // The order is spendCoin, completeAreaTask, and last the claimed watchAdTask.
        Assert.Matches(
            """Events":\[\{"id":5,.*\{"id":8,.*\{"id":9,"collectedAmount":2,"rewardCollected":true\}\],"taskDate":"01/06/2025 12:""",
            Stored(game));
    }

    [Fact]
    public void The_progress_of_every_quest_survives_a_kill()
    {
        using var game = NewGame();
        Draw(game, stayActive, collectRedCubes, completeLevelsWithoutFail);
        game.Game.Clocks.Advance(50);
        // The lost level comes first, so the streak of wins starts after it. Its 7 red sweets
        // count all the same.
        PlayLevel(game, isWon: false, reds: 7);
        for (var wins = 0; wins < 4; wins++) PlayLevel(game, isWon: true, reds: 1);
        // 50 + 11 = 61 seconds, so stayActive reaches its first minute only here, after the
        // levels. PlayLevel doesn't advance the clock.
        game.Game.Clocks.Advance(11);
        // A minute, 11 red sweets, and not yet five wins in a row
        Assert.Equal([1, 7 + 4, 0], Quests(game.Kill()).activeQuests.Select(quest => quest.currentColletedCount));
        // Four of the five wins in a row that completeLevelsWithoutFail needs
        Assert.Equal("4/5", Assert.Single(game.App.GetEventProgressData()).Standing);

        // This is the fifth win in a row. The 500 sweets would bring the sum to 511, but the quest
        // stops at 150.
        PlayLevel(game, isWon: true, reds: 500);
        game.Game.Clocks.Advance(14 * 60 + 1);
        // No quest counts beyond the amount that it requires.
        Assert.Equal([15, 150, 1], Quests(game).activeQuests.Select(quest => quest.currentColletedCount));
        // All three quests are complete now, so no progress is left to show.
        Assert.Empty(game.App.GetEventProgressData());
        Assert.Equal(5, Quests(game).Counters.ValidWinStreak);
        PlayLevel(game, isWon: false, reds: 0);
        Assert.Equal(0, Quests(game).Counters.ValidWinStreak);
    }

    [Fact]
    public void A_new_quest_for_five_wins_in_a_row_ignores_earlier_wins()
    {
        // There are four quests for three places, so exactly one is left over as a replacement.
        using var game = NewGame(level: 12, Figures("spendCoin", "watchAdTask", "completeAreaTask", "completeLevelsWithoutFail"));
        var spend = Draw(game, watchAdTask, spendCoin, completeAreaTask)[1];
        for (var wins = 0; wins < 7; wins++) PlayLevel(game, isWon: true, reds: 0);
        // Only completeLevelsWithoutFail is left to replace it.
        Quests(game).RefreshQuest(spend);
        for (var wins = 0; wins < 5; wins++) PlayLevel(game, isWon: true, reds: 0);
        // The new quest takes the place of spendCoin in the middle. It counts finished runs and
        // not single wins, so five wins give 1.
        Assert.Equal([0, 1, 0], Quests(game).activeQuests.Select(quest => quest.currentColletedCount));

        // Another device's save may bring this quest when this device has already won more than five levels in a row.
        Draw(game, completeLevelsWithoutFail);
        // Draw sets this counter to zero, so the 7 has to be written after it, and before
        // SetUpDailyQuest reads the quests again.
        Quests(game).Counters.levelWinInSequnce = 7;
        Quests(game).SetUpDailyQuest();
        for (var wins = 0; wins < 5; wins++) PlayLevel(game, isWon: true, reds: 0);
        // Draw stored a single quest here and the other places were filled up. Max finds the count
        // wherever the quest stands, as the others make no progress from wins.
        Assert.Equal(1, Quests(game).activeQuests.Max(quest => quest.currentColletedCount));
    }

    // A quest to spend coins is replaced only if none have been spent.
    [Theory]
    [InlineData(0, 2)]
    [InlineData(50, 1)]
    public void The_last_win_counts_and_then_quests_that_need_levels_are_replaced(int coinsSpent, int replacedQuests)
    {
        using var game = NewGame(level: 100);
        // With one level left, five wins in a row are impossible.
        Draw(game, completeLevelsWithoutFail, collectRedCubes, spendCoin);
        Assert.DoesNotContain(Quests(game.Kill().Drive("home")).activeQuests, quest => quest.taskInfo.TaskId == completeLevelsWithoutFail);

        // Winning the last level completes collectRedCubes, and puts usePowerGlove out of reach.
        Draw(game, usePowerGlove, collectRedCubes, spendCoin);
        // The level is raised before the win is reported, as no level is left once the last one is
        // won.
        game.Game.SPrefs.SetInt(DBKeys.Level, 101);
        PlayLevel(game, isWon: true, reds: 150);
        Quests(game).UpdateIntoCurrentTask(spendCoin, coinsSpent);
        game.Kill().Drive("home");
        // collectRedCubes stays as the completed quest. With no coins spent, the two others are
        // replaced. With 50 spent, spendCoin stays too, and only usePowerGlove makes way.
        Assert.Equal((1, 3), (Quests(game).CompletedCount, Quests(game).activeQuests.Count));
        // The replacements need no levels.
        Assert.Equal(replacedQuests, Quests(game).activeQuests.Count(quest => quest.taskInfo.TaskId is stayActive or watchAdTask));
    }

    [Fact]
    public void A_quest_keeps_the_sweets_counted_before_a_kill_in_the_middle_of_a_level()
    {
        using var game = NewGame();
        Draw(game, collectRedCubes, spendCoin, watchAdTask);
        // Starts level 12.
        game.App.InGameEventsHandler.ResetLevelWinDependentEventProgress(12);
        // Two batches show that a later store adds to the earlier one: 3 and then 4 sweets make 7.
        foreach (var reds in new[] { 3, 4 })
        {
            for (var i = 0; i < reds; i++) game.App.InGameEventsHandler.DropDestroyedCallbacks(DropItemType.RedColor);
            // Counted sweets are stored after a second.
            game.Game.Clocks.Advance(1.1);
        }

        // The level has neither been won nor lost, so the 7 can only come from what was stored
        // during play.
        Assert.Equal(7, Quests(game.Kill()).activeQuests[0].currentColletedCount);
    }

    [Fact]
    public void No_quest_asks_for_tasks_once_all_rooms_are_finished()
    {
        using var game = new DrivenGame
        {
            Level = 12,
            Data = { [DailyQuestsData.File] = Figures("spendCoin", "watchAdTask", "completeAreaTask") },
            Features = () => (IFeature[])[new RoomsFeature(), new EventsFeature(), new DailyQuestsFeature()],
        };
        // The figures have just three quests, so all of them are drawn and completeAreaTask is
        // among them while rooms are left.
        Assert.Contains(completeAreaTask, Ids(game));

        var areas = game.App.Find<RoomsFeature>()!.Areas;
        foreach (var mode in new[] { CharType.Pet, CharType.Character })
        {
            // SetCurrentArea takes no mode, so the mode must be switched first. One past the
            // highest area means that the mode is finished, and both modes have to be.
            areas.Save.SaveCurrentMode(mode);
            areas.Save.SetCurrentArea(areas.AreaManager.GetMaxAreaCount(mode) + 1);
        }

        // The next day has only two quests to offer, and the third place stays empty.
        Assert.Equal([spendCoin, watchAdTask], Ids(game.Quit(TimeSpan.FromDays(1))).Order());
    }

    [Fact]
    public void The_quests_appear_at_home_after_the_time_out_of_a_silent_time_server()
    {
        // The task of the time server never completes, so the game has to give up waiting by
        // itself. The cloud is unplugged below, so it can't help either.
        using var game = new DrivenGame
        {
            Level = 12,
            Options = options => options with { TimeServer = () => new TaskCompletionSource<DateTime>().Task },
            Features = () => (IFeature[])[new EventsFeature(), new DailyQuestsFeature()],
        };
        game.Game.Cloud.IsUnplugged = true;
        Assert.Empty(Ids(game.Drive("home")));
        Assert.Equal(3, Ids(game.Drive("wait 21")).Count());
    }

    [Fact]
    public void A_replaced_quest_stops_counting_and_the_new_one_starts_from_zero()
    {
        using var game = NewGame(level: 12, Figures("spendCoin", "watchAdTask", "completeAreaTask", "collectRedCubes"));
        var spend = Draw(game, watchAdTask, spendCoin, completeAreaTask)[1];
        game.Game.MyDB.Spend(RewardTypes.Coin, 3);
        game.Game.MyDB.Spend(RewardTypes.Coin, 2);
        // With these figures, spendCoin shows the last amount and not the sum.
        Assert.Equal(2, spend.currentColletedCount);
        // collectRedCubes isn't active yet, so these five sweets must not appear in its count
        // later.
        PlayLevel(game, isWon: true, reds: 5);

        Quests(game).RefreshQuest(spend);
        // No active quest counts coins any more, so this spending must leave no trace.
        game.Game.MyDB.Spend(RewardTypes.Coin, 3);
        game.App.InGameEventsHandler.DropDestroyedCallbacks(DropItemType.RedColor);
        // Stores the counted sweet at once.
        game.Game.Pause();

        Assert.Equal([watchAdTask, collectRedCubes, completeAreaTask], Ids(game));
        // The 1 is the sweet dropped after the replacement. With the five earlier ones it would be
        // 6.
        Assert.Equal([0, 1, 0], Quests(game).activeQuests.Select(quest => quest.currentColletedCount));
    }

    // Only the first row has today's date, so only its progress is kept. It also has an unknown quest (99), and spendCoin (5) twice.
    [Theory]
    [InlineData("""{"storedRunningEvents":[{"id":99},{"id":5,"collectedAmount":4},{"id":5}],"taskDate":"01/06/2025 01:00:00"}""", 4)]
    [InlineData("""{"storedRunningEvents":[{"id":5,"collectedAmount":4}],"taskDate":"soon"}""", 0)]
    [InlineData("""{"storedRunningEvents":null,"taskDate":null}""", 0)]
    [InlineData("{ torn", 0)]
    public void Invalid_quests_in_the_record_are_replaced_even_if_there_are_only_three_quests(string stored, int spent)
    {
        using var game = NewGame(level: 12, Figures("spendCoin", "watchAdTask", "completeAreaTask"));
        // NewGame has already drawn valid quests, so the record is overwritten and then read again
        // with SetUpDailyQuest.
        game.Game.SPrefs.SetString(DBKeys.dailyQuestData, stored);
        var quests = Quests(game);
        quests.SetUpDailyQuest();
        // Changes nothing, because there is no fourth quest.
        quests.RefreshQuest(quests.activeQuests[0]);

        // With three quests in the figures, each must appear exactly once. A second spendCoin that
        // was kept would push out one of the others.
        Assert.Equal([spendCoin, completeAreaTask, watchAdTask], Ids(game).Order());
        Assert.Equal(spent, quests.activeQuests.Sum(quest => quest.currentColletedCount));
    }

    [Fact]
    public void An_unclaimed_reward_expires_at_midnight_in_the_inbox_too()
    {
        using var game = NewGame();
        var spend = Draw(game, spendCoin, watchAdTask, completeAreaTask)[0];
        // 200 coins complete the quest, which leaves a reward that can be claimed until the day
        // ends.
        game.Game.MyDB.Spend(RewardTypes.Coin, 200);
        Assert.True(Quests(game).HasClaimAvailable);

        // The test begins at noon. A quest's thisEvent is its entry in the inbox.
        game.Drive("skip 12h; wait 2");
        // The object from yesterday is asked on purpose: its reward is gone and its inbox entry is
        // inactive, while three quests are there for the new day.
        Assert.Null(spend.Claim());
        Assert.Equal((EventStatus.notActive, 3), (spend.thisEvent.status, Ids(game).Count()));
    }

    /// <summary>Replaces today's quests by these.</summary>
    internal static IReadOnlyList<Vexo_CollectItemQuest> Draw(DrivenGame game, params QuestID[] ids)
    {
        // The game must have reached home before, because only the list of quests in the current
        // record is exchanged. Its date stays, so SetUpDailyQuest accepts the quests as today's.
        // The streak is cleared, so wins from earlier in a test don't count. The quests come back
        // in the order of the ids, and free places are filled if there are fewer than three.
        var quests = Quests(game);
        quests.Counters.levelWinInSequnce = 0;
        var drawn = ids.Select(id => new DailyQuestData.StoredQuest(id));
        quests.Events.Store.Write(DBKeys.dailyQuestData, quests.currentActiveQuestsData with { storedRunningEvents = [.. drawn] });
        quests.SetUpDailyQuest();
        return quests.activeQuests;
    }

    private static DrivenGame NewGame(int level = 12, string? figures = null)
    {
        // The figures have to be in Data before the game drives home, because the quests are drawn
        // on the way. Without figures, the game uses its own.
        var game = new DrivenGame { Level = level, Features = () => (IFeature[])[new EventsFeature(), new DailyQuestsFeature()] };
        if (figures is not null) game.Data[DailyQuestsData.File] = figures;
        return game.Drive("home");
    }

    private static string Figures(params string[] ids)
    {
        // Two dollar signs make single braces plain JSON, and only doubled ones insert a value.
        // Each quest needs an amount of 9 and pays one coin.
        var quests = ids.Select(id => $$"""
            { "taskId": "{{id}}", "taskName": "Claim", "taskShortName": "{{id}}", "taskImage": "ui/Lock",
              "requiredAmount": 9, "taskRewards": { "Coin": 1 } }
            """);
        // A quest listed in taskToNotSumAndAdd takes over the latest amount: spending 3 and then 2
        // coins leaves 2, not 5.
        return $$"""{ "taskToNotSumAndAdd": ["spendCoin"], "allQuests": [{{string.Join(',', quests)}}] }""";
    }

    private static void PlayLevel(DrivenGame game, bool isWon, int reds)
    {
        var router = game.App.InGameEventsHandler;
        // The start has to come before the sweets and the result, because it resets what is
        // counted per level. The level number is 12 whatever level the game has stored.
        router.ResetLevelWinDependentEventProgress(12);
        for (var i = 0; i < reds; i++) router.DropDestroyedCallbacks(DropItemType.RedColor);
        if (isWon) router.GameWonCallback(12);
        else router.GameLossCallback(12);
    }

    /// <summary>
    /// Works only in a game that has the daily quests and has already set them up.
    /// </summary>
    private static Vexo_DailyQuests Quests(DrivenGame game) => game.App.Find<DailyQuestsFeature>()!.Quests!;

    private static IEnumerable<QuestID> Ids(DrivenGame game) => Quests(game).activeQuests.Select(quest => quest.taskInfo.TaskId);

    private static string Stored(DrivenGame game) => game.Game.SPrefs.GetString(DBKeys.dailyQuestData);
}
