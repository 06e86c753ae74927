/*
 * Drives the whole game to check the testers' panel and the tools behind it: cheats, board taps,
 * the robot harness, analysis runs and screen captures. A test builds its game, usually with
 * Tester, steers it by textual steps or through the object that Tools returns, and then reads
 * saves, reports or pictures. Where a test asks what was saved, it kills the game first, so that
 * the next use starts from the data folder alone. Tests that act inside a running level wait for
 * it with WaitForPlay.
 */
using System.Text.Json.Nodes;
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.DevTools;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Home;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Mod = Dornapel.Game.DevTools.Match3DebugActionMod;

namespace Dornapel.Tests.DevTools;

public sealed class TesterToolTests
{
    [Fact]
    public void Players_have_no_access_to_the_tools()
    {
        using var game = new DrivenGame { Level = 4 };
        game.Drive("home; key F1").Expect(look => look.Open.Count == 0 && !look.Controls.Contains(TestModuleForStaff.ButtonName));
        // The feature itself exists for players too; only its Tools stay null.
        Assert.Null(game.App.Find<TestersFeature>()!.Tools);
    }

    [Fact]
    public void A_new_toast_moves_the_older_one_out_of_its_way()
    {
        using var game = Tester().Drive("home");
        var bench = game.App.Find<TestersFeature>()!.Tools!.Bench;
        bench.ShowToast("One");
        bench.ShowToast("Two");
        var toasts = game.App.Ui.FlightLayer.Children.TakeLast(2).ToList();
        // The gap has to exceed the height of a toast, or the two would overlap. The child's
        // height is multiplied by the bench's scale to compare it with Y.
        Assert.True(toasts[1].Y - toasts[0].Y > toasts[1].Children[0].Height * bench.Scale);
    }

    [Fact]
    public void Every_cheat_is_saved()
    {
        using var game = Tester().Drive("home; press Tester");
        // Typed right after 77, and the row still expects 77: a text that isn't a number must
        // leave the saved amount alone.
        const string notANumber = "many";
        // Expected to be stored as 100: too high a day is lowered to the last one instead of being
        // refused.
        const string pastTheLastGift = "250";
        (string Field, string Typed, string Key, int Stored)[] cheats =
        [
            ("Coins", "77", DBKeys.CoinsStorage, 77), ("Coins", notANumber, DBKeys.CoinsStorage, 77),
            // LastBuildRecorded holds the stars that the home screen has already counted up.
            ("Stars", "8", DBKeys.LastBuildRecorded, 8),
            ("Piggy bank", "300", DBKeys.PiggyBankStorage, 300), ("Level", "27", DBKeys.Level, 27),
            ("Win streak", "3", DBKeys.levelWinStreakCount, 3), ("Daily reward day", pastTheLastGift, DBKeys.dailyRewardIndexNew, 100),
        ];
        // The rows run in order in one session, so a second row for the same field starts from
        // what the first has stored.
        foreach (var cheat in cheats) game.Drive($"press {cheat.Field}; type {cheat.Typed}; press Set {cheat.Field}");
        const string reopenCheatsAtHomeTab = "key F1; wait 1; key F1";
        // The preset makes Character 3 the current area, completes the areas before it, and ticks
        // off tasks 1 and 2 of Pet area 2. The assertions after the kill check all three.
        game.Drive(
            $"{reopenCheatsAtHomeTab}; press Character area; type 3; press Pet area; type 2; press Task limit; type 2; press Apply preset");
        // Area 99 is refused with a message. The checks below still find the first preset, so the
        // refused one must not change anything.
        game.Drive("press Pet area; type 99; press Apply preset").Expect(look =>
            look.Texts.Any(text => text.EndsWith("Invalid input values!")));

        game.Kill();
        // Reading the game after the kill starts it again, so these values come from the folder
        // and not from memory.
        Assert.All(cheats, cheat => Assert.Equal(cheat.Stored, game.Game.SPrefs.GetInt(cheat.Key)));
        var rooms = game.Drive("home").App.Find<RoomsFeature>()!.Areas;
        Assert.Equal(new(CharType.Character, 3), rooms.Save.CurrentAreaId);
        Assert.Equal([1, 2], rooms.Save.GetAreaData(new(CharType.Pet, 2))!.CompletedTasks);
        Assert.True(rooms.TaskManager.IsAreaComplete(new(CharType.Character, 2)));
    }

    [Fact]
    public void A_level_that_a_tester_sets_reaches_the_account_and_the_testers_other_device()
    {
        const string signIn = "home; press Settings; press SignIn; press Sign in; press OK; home";
        const string sync = "home; press Settings; press Sync; wait 3; try OK; home";
        // Both devices use this one cloud and the same account key, which makes them two devices
        // of one account.
        var cloud = new TestCloud();
        using var first = Device();
        using var second = Device();
        first.Drive(signIn);
        second.Drive(signIn);
        // The last level is 100, and a save can't go beyond the one after it.
        foreach (var (typed, level) in ((int, int)[])[(500, 101), (12, 12), (30, 30), (7, 7)])
        {
            // The levels go up to 101, down to 12, up to 30 and down to 7. A sync that kept the
            // higher of two levels would pass the first step and fail at 12.
            first.Drive($"press Tester; press Level; type {typed}; press Set Level; {sync}").Expect(look => look.Level == level);
            // Nothing is typed on the second device, so its level can only come from the cloud.
            second.Drive(sync).Expect(look => look.Level == level);
            // After a restart the first device must still show the new level, also once it has
            // been home for a while.
            first.Kill().Drive("home; wait 1; home").Expect(look => look.Level == level);
        }

        // Each call gives a game with a data folder of its own; the cloud and the account key are
        // all that the devices share.
        DrivenGame Device() => new()
        {
            IsTester = true,
            Level = 20,
            CloudHost = cloud,
            Options = options => options with { AccountKey = "the same on all devices" },
        };
    }

    [Theory]
    [InlineData(EventKeys.CookRush, "Cook Rush")]
    [InlineData(EventKeys.TaskHunt, "Task hunt")]
    [InlineData(EventKeys.BoosterFeast, "Booster feast")]
    public void A_number_typed_for_a_ladder_is_saved(string key, string name)
    {
        using var game = Tester(level: 40).Drive("home");
        game.Events.BeginNow(key);
        game.Drive($"home; press Tester; press Events; press {name}; type 3; press Add {name}").Kill().Drive("home");
        // Events is looked up anew after the restart, so the 3 has been read from the save. Single
        // also fails if two events carry this name.
        Assert.Equal(3, ((LadderEvent)game.Events.AllMyEventsGameObject.Single(one => one.EventName == key)).CurrentCollectedAmount);
    }

    [Theory]
    [InlineData("Duel", DBKeys.LightningClashDataKey)]
    [InlineData("Frozen quest", DBKeys.FrozenQuestEvent)]
    public void A_button_for_testers_clears_the_data_of_its_event(string button, string key)
    {
        const string oldData = """{ "old": 1 }""";
        using var game = Tester().Drive("home");
        game.Game.SPrefs.SetString(key, oldData);
        game.Drive($"press Tester; press Events; press {button}").Kill();
        // Asks only that the old text is gone, so an event that writes new data under its key
        // passes as well.
        Assert.NotEqual(oldData, game.Game.SPrefs.GetString(key));
    }

    [Fact]
    public void Each_screen_that_the_game_never_opens_can_be_opened_from_the_panel_and_closed()
    {
        using var game = Tester(level: 20).Drive("home");
        var ui = game.App.Ui;
        // The screens come from the registered actions, so one that is added to this group later
        // is tested without a change here.
        foreach (var action in game.App.Sockets.TesterActions.All.Where(action => action.Group == TesterAction.Screens))
        {
            // A screen may open as a panel or as a cover. Covers are counted beforehand, so that
            // one which was already there doesn't pass for the new screen.
            var covers = ui.CoverLayer.Children.Count;
            game.Drive($"press Tester; press More; press Screens: {action.Name}");
            // The cheat panel is left out, because it was opened to press the button and proves
            // nothing.
            Assert.True(ui.Panels.Any(panel => panel is not CheatPanel) || ui.CoverLayer.Children.Count > covers, action.Name);
            game.Drive("home");
        }
        // The same tab also offers the player's current level.
        game.Drive("press Tester; press More").Expect(look => look.Texts.Contains("Level 20"));
    }

    [Fact]
    public void Every_action_of_every_feature_runs_and_leaves_nothing_unsaved()
    {
        using var game = Tester(level: 40).Drive("home");
        // Captures have their own tests below.
        foreach (var cheat in Tools(game).FeatureCheats.GetCheatList().Where(cheat => !cheat.GetCheatName().StartsWith("Tools: Capture")))
        {
            cheat.ApplyCheat();
            // Checked before the game goes on, so the action itself has to save; a later save on
            // the way home can't hide that it didn't. An unexpected error in the log fails the
            // test too.
            Assert.True(game.Game.SPrefs.IsSaved, cheat.GetCheatName());
            game.Drive("home");
        }
    }

    [Fact]
    public void A_testers_taps_change_the_board_and_leave_it_playable()
    {
        using var game = Tester().Drive("home");
        var debug = Tools(game).Debug;
        // Level 12 is beyond the player's own level, which is 4 here.
        debug.LoadLevel(12);
        var board = WaitForPlay(game).Level.Board;
        // The table below starts from a square with a drop and no obstacle.
        var square = board.First(square => square is { HasDropItem: true, HasObstacleItem: false });
        // Gives the colours in order from blue, whatever colour the sweet has.
        const Mod nextColour = Mod.MultiColorBoosterDrop;
        (Mod Action, DropItemType? DropAfter, ObstacleItemType? ObstacleAfter)[] taps =
        [
            (nextColour, DropItemType.BlueColor, null), (nextColour, DropItemType.GreenColor, null),
            (Mod.Obstacle, DropItemType.GreenColor, ObstacleItemType.SimpleBox4), (Mod.IceLayer, null, ObstacleItemType.IceObstacleLayer2),
            (Mod.PinkFruit, DropItemType.PinkFruit, ObstacleItemType.PinkJelly1), (Mod.EraseDrop, null, ObstacleItemType.PinkJelly1),
            (Mod.EraseDrop, null, ObstacleItemType.PinkJelly1), (Mod.RocketV, DropItemType.RocketVertical, null),
            (Mod.EraseDrop, null, null),
        ];
        foreach (var tap in taps)
        {
            // All taps hit the same square, so each row builds on the one before. The box leaves
            // the green drop in place, while the ice takes it away. The pink fruit brings a jelly,
            // which both erasures leave behind; the rocket then replaces it, and the last erasure
            // empties the square.
            debug.Board!.Apply(tap.Action, square.Pos);
            // The action is on both sides only so that a failure shows which tap went wrong.
            Assert.Equal(tap, (tap.Action, square.Drop?.Type, square.PriorObstacle?.Kind.Type));
        }

        // Each action is applied to a square of its own.
        foreach (var (action, target) in Enum.GetValues<Mod>().Zip(board.Where(square => square.IsBase).ToList()))
            debug.Board!.Apply(action, target.Pos);
        // After every action has been used on the board, robots still have to be able to play on
        // it, and the level has to be winnable.
        game.Drive("wait 3; key F1; press Specials; press Robots; press Aggressive; wait 10; press Stop; press More; wait 3; press Win");
        Assert.NotNull(debug.Visit!.Play.State.Reward);
    }

    [Fact]
    public void The_harness_plays_level_after_level_and_leaves_records_and_pictures()
    {
        using var game = Tester().Drive("home");
        var harness = Tools(game).Harness;
        harness.LastLevel = 2;
        // The last assertion expects speed 1 again, so the harness has to undo this when it ends.
        harness.SetTimeScale(8);
        harness.SetSaveLocation("../night");
        harness.Start(PlayerType.SemiPro, first: 1);
        // IsAutoPlay turns false by itself once the last level is done; 200 seconds is the limit
        // for the whole run.
        game.WaitUntil(() => !harness.IsAutoPlay, 200);

        var records = harness.GetFileData(PlayerType.SemiPro);
        // A result is "True" or "False", followed by the number of extra chances.
        Assert.Equal(["1 True", "2 True"], records.Select(record => $"{record!["LevelNo"]} {record["Result"]!.ToString()[..4]}"));
        // A record has all of its fields, even those without a value.
        Assert.Equal(25, records[0]!.AsObject().Count);
        // The ".." is left out, because nothing may be written outside the testers' folder.
        var folder = Path.Combine(game.Folder, "testers", "night");
        // Despite its name, this file holds JSON, with a comma after each record.
        var stepFile = File.ReadAllText(Path.Combine(folder, "SemiProStepLevelFile.csv"));
        // Dropping the final comma and adding brackets turns the records into a JSON array, so
        // "{…},{…}," is read as [{…},{…}].
        var stepRecord = JsonNode.Parse($"[{stepFile[..^1]}]")![0]!.AsObject();
        Assert.Equal(19, stepRecord.Count);
        // A JSON null is a null Value here, so this counts the fields of each move that are
        // filled.
        var filledFields =
            stepRecord["MovesData"]!.AsArray().Select(move => move!.AsObject().Count(field => field.Value is not null)).ToList();
        const int fieldsOfEveryMove = 2;
        Assert.Equal(fieldsOfEveryMove, filledFields[0]);
        Assert.True(filledFields[1] > fieldsOfEveryMove, "The second move's entry holds what the first move destroyed.");
        Assert.True(File.Exists(Path.Combine(folder, "SemiProCompletedLevels", "Completed2.png")));
        // The player began at level 4. A 3 shows that the harness moves the saved level along with
        // its run: 1 and 2 are won, and 3 is next.
        Assert.Equal((CurrentLevel: 3, Speed: 1), (game.Game.MyDB.CurrentLevel, game.Game.Clocks.Game.Speed));
    }

    [Fact]
    public void A_level_is_given_up_after_ten_extra_chances()
    {
        using var game = Tester().Drive("home");
        var harness = Tools(game).Harness;
        // First and last level are the same, so the run ends with this one level.
        harness.LastLevel = 30;
        harness.Start(PlayerType.Begginner, first: 30);
        var play = WaitForPlay(game);
        // Eleven failures: those with i from 0 to 9 each raise the counter to i + 1, and the
        // eleventh gets no further chance and ends the run. That is why the wait also accepts the
        // end of IsAutoPlay.
        for (var i = 0; i <= 10; i++)
        {
            play.State.DebugFail();
            game.WaitUntil(() => harness.ExtraChanceTakenCounter > i || !harness.IsAutoPlay, 30);
        }

        // Eleven failures still make a single record, because they belong to one play of the
        // level.
        var record = harness.GetFileData(PlayerType.Begginner).Single()!;
        const string lostAfterTenExtraChances = "False10";
        Assert.Equal(
            $"{lostAfterTenExtraChances} true 0",
            $"{record["Result"]} {record["IsFailedEvenAfter3Chance"]} {record["TenthRemainingMoves"]}");
        Assert.Contains("\"winrate\":\"0%\"", Tools(game).Files.Read("reports/BegginnerStepLevelFile.csv"));
    }

    [Fact]
    public void An_analysis_reports_each_play_and_shows_no_offer()
    {
        using var game = Tester().Drive("home");
        var run = Tools(game).Analysis;
        var offers = 0;
        // Listens before the run starts, so that no offer is missed.
        game.App.Ui.PanelOpened.Listen(panel =>
        {
            if (panel is Game.LevelScreens.OutOfMovePopUp) offers++;
        });
        run.StartLevelTest(
            new(game.App.Levels.GetLevelData(30)!, 30) { AIautoPlayRepeatAmount = 2, MaximumMoves = 2, labeledWith = "a/b" });
        // The extra seconds let an offer that comes late, after the run has ended, be counted too.
        game.WaitUntil(() => !run.isTestActive, 100).Drive("wait 3");

        // The slash of the label becomes "_" in the file name, while the settings inside keep
        // "a/b". Single demands that both plays share one file.
        var lines =
            File.ReadAllLines(Directory.GetFiles(Path.Combine(game.Folder, "testers", "reports"), "MainUser-30-a_b-*.csv").Single());
        var settings = lines[6];
        // Label, level, type of level, speed, number of plays, limit of moves.
        Assert.Equal("a/b;30;MainUser;3;2;2;", settings);
        // Both plays are lost after two moves, on a level with a single board.
        Assert.Equal(2, lines.Count(line => line.StartsWith("Lost;False;2;")));
        // MyScenes.LevelScene is the home despite its name: Customer.ComeHomeAgain loads it to get
        // there. The run must end there, at normal speed.
        Assert.Equal((offers: 0, Speed: 1, Kind: MyScenes.LevelScene), (offers, game.Game.Clocks.Game.Speed, game.App.Scene.Kind));
    }

    [Fact]
    public void A_panel_is_captured_at_each_size_even_after_an_invalid_one()
    {
        using var game = Tester();
        // Has to be set before the first Drive, which starts the game.
        game.Data[CaptureRunner.SettingsFile] =
            """{ "resolutions": [{ "width": 0 }, { "width": 54, "height": 96 }], "screenshotName": "" }""";
        // The size without a width logs this error, which would otherwise fail the test. The valid
        // size after it must still be captured.
        game.ExpectedErrors.Add("Failed to write file");
        game.Drive("home; press Settings; key F1; press Tools: Capture at every size; wait 1; key F1; wait 1");

        Assert.True(File.Exists(Path.Combine(game.Folder, "testers", "MultiResScreenshots", "Screenshot_54x96_54x96.png")));
        // The cheat panel must be gone and the settings, over which it was opened, still be there.
        Assert.IsType<MySettingPanelControlls>(game.App.Ui.Panels.Single());
    }

    [Fact]
    public void A_second_capture_keeps_the_first()
    {
        using var game = Tester();
        game.Data[CaptureRunner.SettingsFile] = """{ "resolutions": [{ "width": 54, "height": 96 }] }""";
        game.Drive("home; press Settings; key F1; press Tools: Capture at every size; wait 1; home; press Tester; press More");
        game.Drive("press Tools: Capture at every size; wait 1");

        var pictures = Directory.GetFiles(Path.Combine(game.Folder, "testers", "MultiResScreenshots")).Select(Path.GetFileName).Order();
        // The second picture has the same size, so only the number after "Screenshot" keeps it
        // from replacing the first.
        Assert.Equal(["Screenshot2_54x96_54x96.png", "Screenshot_54x96_54x96.png"], pictures);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_robot_on_a_level_without_a_number_does_not_change_the_players_level(bool skips)
    {
        using var game = Tester(level: 12).Drive("home");
        var tools = Tools(game);
        var harness = tools.Harness;
        tools.Debug.LoadLevel(3);
        WaitForPlay(game);
        tools.Debug.NewCandyBoardButtonClick();
        // Waits for the new board, which has number 0. Otherwise WaitForPlay could return at once
        // with level 3, which is still being played.
        game.WaitUntil(() => tools.Debug.Visit?.Number == 0, 10);
        var play = WaitForPlay(game);
        if (skips) harness.SkippStuckLevel();
        else
        {
            harness.Start(PlayerType.SemiPro);
            play.State.DebugEnd();
            game.WaitUntil(() => !harness.IsAutoPlay, 30);
        }

        // Skipping and finishing are the two ways on from a level. Neither may count board 0 or
        // level 3 as the player's progress.
        Assert.Equal(12, game.Game.MyDB.CurrentLevel);
    }

    [Fact]
    public void A_cheat_for_an_event_that_is_not_running_does_not_report_success()
    {
        using var game = Tester(level: 60).Drive("home; press Tester; press More; press Bomb Dash: Add 50 points");
        Assert.StartsWith("The save stays as it was", game.App.Ui.Panels.OfType<CheatPanel>().Single().StatusText);
        // The same panel stays open, so its status has to change from the refusal to "Done".
        game.Drive("press Lives: None");
        Assert.StartsWith("Done", game.App.Ui.Panels.OfType<CheatPanel>().Single().StatusText);
    }

    /// <summary>
    /// The game doesn't start before its first use, so a test can still change its Data or expected
    /// errors.
    /// </summary>
    private static DrivenGame Tester(int level = 4) => new() { IsTester = true, Level = level };

    /// <summary>
    /// Looked up at each call, because a restart creates a new app. Works only for a tester's game,
    /// since players have no Tools.
    /// </summary>
    private static TesterTools Tools(DrivenGame game) => game.App.Find<TestersFeature>()!.Tools!;

    /// <summary>
    /// Returns the running level once its pieces can be moved, and fails if that takes more than 30
    /// seconds.
    /// </summary>
    private static MyCandyLevelMaster WaitForPlay(DrivenGame game)
    {
        game.WaitUntil(() =>
        {
            // The condition also acts: at each check it closes the popup that stands before the
            // level, whenever it turns up.
            game.App.Ui.Panels.OfType<Game.LevelScreens.CandyInfoPopup>().FirstOrDefault()?.Close();
            return game.App.Scene.Play?.State.Step == PlayStep.Playing;
        }, 30);
        game.App.Scene.Play!.Lesson.SkipTutorial();
        return game.App.Scene.Play;
    }
}
