/*
 * Plays a scripted game through DrivenGame and then compares what the statistics code has written
 * to two line files, events.jsonl and progress.jsonl. Tests that compare lines quit the game
 * before they read them. A game can be driven again after Quit or Kill and finds its stored data,
 * which is how session counts, the player's opt-out and a damaged usage record are checked across
 * restarts. The last two tests need no game: they use LineFile and the bucket lists directly.
 */
using System.Text.Json.Nodes;
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.AdsAnalytics;

public class StatisticsTests
{
    /// <summary>
    /// Both files are compared line by line and in order, so an event that is added, dropped or
    /// moved breaks this test. Only screen views are checked more loosely.
    /// </summary>
    [Fact]
    public void An_evening_of_play_is_recorded_in_both_files()
    {
        using var game = new DrivenGame { Level = 7 };
        // The win moves the player from level 7 to 8. That is why the first level line ends in
        // 00007 and the later ones in 00008.
        game.Drive("home; press Level; press Play; win; home");
        new AdsGame.Placement(game.App.Ui).WatchAds();
        game.Drive("wait 5; press Close; wait 1; home");
        // Of the four calls here, two leave a purchase line. The first is marked true and the next
        // one, for PremiumSpiner, false.
        game.App.Analytics.CloudEvent.GameMiscEvent(MiscEvents.Coinbundle_2, EventAction.success);
        // A failed purchase isn't reported, and neither is a star bag, which isn't for sale.
        game.App.Analytics.CloudEvent.GameMiscEvent(MiscEvents.Coinbundle_2, EventAction.failure);
        game.App.Analytics.CloudEvent.GameMiscEvent(MiscEvents.starBag, EventAction.success);
        game.App.Analytics.CloudEvent.GameMiscEvent(MiscEvents.PremiumSpiner, EventAction.success);
        // The board can be used once the step is Playing. The pattern also fails while Play is
        // null, so the access with "!" below holds.
        game.Drive("home; press Level; press Play").WaitUntil(() => game.App.Scene.Play is { State.Step: Game.Play.PlayStep.Playing });
        var level = game.App.Scene.Play!.Level;
        // With the count at 4, the forced shuffle is the fifth, which is what the expected
        // MultiShuffle5Times stands on. Going home then leaves level 8 unfinished and adds the
        // Failed line.
        level.Shuffle.ShuffleCount = 4;
        level.Shuffle.ShuffleItem(force: true);
        game.Drive("home").Quit();

        var events = game.Lines("events.jsonl");
        // Screen views are only looked up here, and are filtered out of the exact comparison
        // below.
        Assert.Contains("screen_view home Home", events);
        Assert.Contains("screen_view gameplayScreen Gameplay", events);
        string[] expected =
        [
            "consent denied denied denied granted", "Zid_LE_00007", "Zid_L_00008_WatchAds",
            // The first value of a purchase tells whether the customer is new.
            "purchase true Coinbundle_2 8.99 $", "Zid_L_00008_InApp", "purchase false PremiumSpiner 0 $", "Zid_L_00008_InApp",
            "Zid_LE_00008", "AdUser_Player_1",
        ];
        Assert.Equal(expected, events.Where(line => !line.StartsWith("screen_view", StringComparison.Ordinal)));
        // The reward comes last in its group: closing the advertisement first requests and loads
        // the next one. The placement changes from R_Initial to R_SpinWheel with the click and
        // stays so for the following request.
        expected =
        [
            "WatchAds Reward AdRequest R_Initial 0", "WatchAds Reward AdLoaded R_Initial 0", "WatchAds Reward AdButtonClick R_SpinWheel 0",
            "WatchAds Reward AdShow R_SpinWheel 0", "AdTracking Reward SpinWheel bakery-reward Bakery",
            "WatchAds Reward AdPaid R_SpinWheel 0", "WatchAds Reward AdClosed R_SpinWheel 0", "WatchAds Reward AdRequest R_SpinWheel 0",
            "WatchAds Reward AdLoaded R_SpinWheel 0", "WatchAds Reward AdRewardReceived R_SpinWheel 0",
            "IssueLevel 8 MultiShuffle5Times", "Progression Failed LevelType_A Level_08 1", "IssueLevel 8 MultiShuffle",
        ];
        Assert.Equal(expected, game.Lines("progress.jsonl"));
    }

    [Fact]
    public void The_first_level_of_a_new_player_is_reported_as_the_home_and_later_ones_as_gameplay()
    {
        // No level is set, so the game opens in the first level, and the script can win without
        // pressing Level or Play.
        using var game = new DrivenGame();
        game.Drive("win; press Continue; home; press Level; press Play; wait 2").Quit();

        // The pattern keeps lines of exactly three words whose second is gameplayScreen.
        // "screen_view gameplayScreen Gameplay" thus yields "Gameplay", while the views of other
        // screens drop out.
        Assert.Equal(["Home", "Gameplay"], game.Lines("events.jsonl").Select(line => line.Split(' '))
            .Where(words => words is ["screen_view", "gameplayScreen", _]).Select(words => words[2]));
    }

    /// <summary>
    /// The two rows lie on either side of the limit: four wrong swipes are tolerated, the fifth
    /// makes the board count as stuck.
    /// </summary>
    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void A_board_without_a_move_is_reported_after_more_than_four_wrong_swipes(int swipes, bool isReported)
    {
        using var game = new DrivenGame { Level = 7 };
        game.Drive("home; press Level; press Play").WaitUntil(() => game.App.Scene.Play is { State.Step: Game.Play.PlayStep.Playing });
        var level = game.App.Scene.Play!.Level;
        // With no container left on the board there is nothing to move, so the number of wrong
        // swipes alone decides the result.
        foreach (var square in level.Board) square.Container = null;
        level.Controls.WrongSwipCount = swipes;

        // Looks for one line instead of comparing the whole file, because leaving an unfinished
        // level writes lines of its own.
        Assert.Equal(isReported, game.Quit().Lines("progress.jsonl").Contains("IssueLevel 7 LevelStuck"));
    }

    [Fact]
    public void Nothing_is_recorded_after_the_player_has_switched_the_statistics_off()
    {
        using var game = new DrivenGame { Level = 5, Features = () => AdsGame.OnlyAds() };
        game.Drive("home; wait 1; press Settings; press Privacy; press Statistics").Quit();
        // ToList takes the snapshot now. Concat alone would be evaluated only at the comparison,
        // after more has been played.
        var before = game.Lines("events.jsonl").Concat(game.Lines("progress.jsonl")).ToList();

        // Driving after Quit starts the game again, so the opt-out has to survive a restart. The
        // purchase is of a kind that would otherwise be recorded.
        game.Drive("home; wait 2").App.Analytics.CloudEvent.GameMiscEvent(MiscEvents.Bonus_Pack, EventAction.success);
        game.Quit();

        // Without this check the test would also pass if nothing had ever been recorded, since two
        // empty lists are equal.
        Assert.NotEmpty(before);
        Assert.Equal(before, game.Lines("events.jsonl").Concat(game.Lines("progress.jsonl")));
    }

    /// <summary>
    /// The bar separates the expected lines: one for version 1.2.3, two for 1.2.3.4. The banner
    /// line is in both rows, so the version holds back progress but not advertisements.
    /// </summary>
    [Theory]
    [InlineData("1.2.3", "AdTracking Banner Shop b Bakery")]
    [InlineData("1.2.3.4", "Progression Started Default Task_0012 1|AdTracking Banner Shop b Bakery")]
    public void A_testers_progress_is_recorded_only_if_the_version_has_four_numbers(string version, string lines)
    {
        using var game = new DrivenGame
        {
            IsTester = true,
            Features = () => [new Game.App.StatisticsFeature()],
            Options = options => options with { Version = version },
        };
        var events = game.App.Analytics.PlayEvents;

        events.ProgressionTaskEvent("TaskStart", 12);
        // The next two are never recorded: a task can't fail, and a level doesn't "Lose" but "Fail".
        events.ProgressionTaskEvent("Fail", 12);
        events.ProgressionEvent("Lose", 5);
        events.WatchAdTrackEvent(AdType.Banner, "Shop", "b", AdProvider.Bakery);

        Assert.Equal(lines.Split('|'), game.Quit().Lines("progress.jsonl"));
    }

    /// <summary>
    /// The hours are counted from the previous start and add up to 0, 10, 30, 55 and 127. The
    /// number after D counts days with play, not calendar days: the break of 72 hours leads from D3
    /// to D4, while the days in a row begin again at 1. Setting the clock back by 200 hours opens
    /// no new day, just session 2 of D4.
    /// </summary>
    [Fact]
    public void Sessions_and_days_of_play_are_counted_across_restarts()
    {
        using var game = new DrivenGame { Features = () => [new Game.App.StatisticsFeature()] };
        // After three days in a row, the player is of type 3, and stays so after a break. Before the last start, the clock is set back.
        (int HoursLater, int DaysInARow, string Session, int PlayerType)[] starts =
        [
            (0, 1, "D1_S1", 0), (10, 1, "D1_S2", 0), (20, 2, "D2_S1", 0), (25, 3, "D3_S1", 3), (72, 1, "D4_S1", 3), (-200, 1, "D4_S2", 3),
        ];

        foreach (var start in starts)
        {
            var analytics = game.Quit(away: TimeSpan.FromHours(start.HoursLater)).App.Analytics;
            var daysInARow = analytics.Experience.playerLevelExperienceData.numberOfConsecutiveAttendDays;
            var playerType = analytics.Experience.ValueTypes.GetPlayerTypeIndex();
            // The hours are copied into the actual value, so they match by design. They are there
            // to show in a failure message which start went wrong.
            Assert.Equal(start, (start.HoursLater, daysInARow, analytics.Session.sessionUniqueId, playerType));
        }
    }

    /// <summary>
    /// The first record is usable: 5 + 250 gives 255 coins, and its five counters are extended to
    /// seven. In the second, the null list spoils the whole record, so its 5 coins are lost too and
    /// counting starts at 0, as it does for text that can't be parsed.
    /// </summary>
    [Theory]
    [InlineData("""{ "Inst_Version": "0.1", "Coins_Usd": 5, "Boosters_Usd": [0, 1, 2, 3, 4] }""", 255, "0 1 2 3 4 1 0", false)]
    [InlineData("""{ "Coins_Usd": 5, "Boosters_Usd": null }""", 250, "0 0 0 0 0 1 0", true)]
    [InlineData("{ broken", 250, "0 0 0 0 0 1 0", true)]
    public void The_usage_record_counts_spending_even_after_a_damaged_record(string stored, int coins, string boosters, bool isSetAside)
    {
        using var game = new DrivenGame
        {
            Features = () => [new Game.App.StatisticsFeature()],
            Player = root =>
            {
                root.SPrefs.SetString(DBKeys.GlobalAnalyticsDataKey, stored);
                // Damage to another record must not affect this one.
                root.SPrefs.SetString("PlayerLevelExperienceData", "[1]");
            },
        };
        // Grants enough for the spending below, because Spend has to return true each time.
        game.Game.Rewards.Grant([new(RewardTypes.Coin, 300), new(RewardTypes.MagicBowl, 1), new(RewardTypes.FlyingWhisk, 1)]);

        Assert.True(game.Game.MyDB.Spend(RewardTypes.Coin, 250));
        Assert.True(game.Game.MyDB.Spend(RewardTypes.MagicBowl, 1) && game.Game.MyDB.Spend(RewardTypes.FlyingWhisk, 1));

        // The sixth counter is the flying whisk's. The magic bowl has none.
        var record = game.Kill().App.Analytics.Usage.globalAnalyticsData;
        // The record comes from the game that was started after Kill, so the spending must have
        // been stored without an orderly quit.
        Assert.Equal((coins, boosters), (record.Coins_Usd, string.Join(" ", record.Boosters_Usd)));
        // A record that can't be used is kept word for word under a second key before it is
        // replaced.
        Assert.Equal(isSetAside ? stored : "", game.Game.SPrefs.GetString("GlobalAnalyticsData.damaged"));
        // The stored record has all fields, even those that were missing.
        Assert.Equal(41, JsonNode.Parse(game.Game.SPrefs.GetString(DBKeys.GlobalAnalyticsDataKey))!.AsObject().Count);
    }

    [Fact]
    public void A_file_that_cannot_be_written_causes_a_single_warning()
    {
        using var game = new DrivenGame { Level = 5, Features = () => AdsGame.OnlyAds() };
        // A folder that bears the file's name makes each attempt to open the file for writing
        // fail.
        Directory.CreateDirectory(Path.Combine(game.Folder, "progress.jsonl"));
        var before = game.Drive("home; wait 1").Coins;

        new AdsGame.Placement(game.App.Ui).WatchAds();

        // The player still gets the 100 coins for the advertisement, although its statistics can't
        // be written.
        Assert.Equal(before + 100, game.Drive("wait 5; press Close; wait 1").Coins);
        // Watching an advertisement produces several lines, as the first test shows, yet the
        // failure is logged once.
        Assert.Single(game.Quit().Log, line => line.Contains("progress.jsonl"));
    }

    [Fact]
    public void A_line_file_stays_small_and_ends_a_line_that_was_cut_off()
    {
        using var temp = new TempFolder();
        var path = temp.PathOf("lines");
        // The text has no line end, like a file whose last write was interrupted. Without a line
        // end before the next entry, the file would read "cutwhole".
        File.WriteAllText(path, "cut");
        using var file = new LineFile(path, 100, Log.Silent);

        file.Add("whole");
        file.Flush();
        Assert.Equal(["cut", "whole"], File.ReadAllLines(path));
        // This is over 4,000 bytes of text for a limit of 100, so the file is replaced many times
        // on the way.
        for (var i = 0; i < 500; i++) file.Add($"line {i}");
        file.Flush();

        Assert.Equal("line 499", File.ReadAllLines(path)[^1]);
        // The older lines move to the file ending in ".previous", which keeps to the same limit.
        // The lower bound of 1 shows that neither file is left empty.
        Assert.All([path, path + ".previous"], one => Assert.InRange(new FileInfo(one).Length, 1, 100));
    }

    /// <summary>
    /// Past a level means strictly above it: of 3, 40, 40, 41 and 90, only 41 and 90 are past 40,
    /// which makes 40 percent.
    /// </summary>
    [Fact]
    public void Numbers_fall_into_their_buckets_and_players_past_a_level_are_given_in_percent()
    {
        // Each line holds the first and last number of a range, separated by a tab. The empty line
        // in between must not become a range.
        var buckets = ValueBucketList.ExtractValueData("0\t9\n\n10\t19\n20\t29");

        // Ranges are numbered from 1 and include both ends, so 9 is in the first and 10 in the
        // second. 99 lies above the last range and falls into it.
        Assert.Equal([1, 2, 3, 3], new[] { 9, 10, 29, 99 }.Select(buckets.GetBucketList));
        // The third range has no result of its own. It gets the last one, like numbers outside all ranges.
        Assert.Equal([5, 7, 7], new[] { 0, 25, -1 }.Select(new DoubleValueBucketList(buckets.valueBucketLists, [5, 7]).GetBucketList));
        // Two of the five players are past level 40.
        Assert.Equal(40, new Vexo_LevelWinPercentage([3, 40, 40, 41, 90]).GetPercentageForLevel(40));
    }
}
