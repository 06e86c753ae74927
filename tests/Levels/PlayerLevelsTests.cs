/*
 * Checks how a level is found, changed, started and recorded, with most levels given as short JSON
 * strings. A test builds a game root, puts a PlayerLevels or a result tracker on it, and passes
 * delegates in place of level files and downloads. What is stored belongs to the game root, so a
 * second PlayerLevels on the same root sees what the first one has saved. Downloads and animations
 * advance only when the test completes a task, settles the mailbox or moves a clock, so the order
 * of those calls matters.
 */
using System.Text.Json;
using Dornapel.Game;
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Tests.Board;
using static Dornapel.Game.Levels.LevelResultType;

namespace Dornapel.Tests.Levels;

public class PlayerLevelsTests
{
    /// <summary>
    /// The two levels differ only in their number of moves, so a result of 9 or 20 tells which text
    /// was used.
    /// </summary>
    private const string PlainLevel = """{ "moves": 9, "board": ["....", "....", "...."] }""";
    private const string NewerLevel = """{ "moves": 20, "board": ["....", "....", "...."] }""";

    /// <summary>
    /// The second row stays just below both limits, with 24 tries and 71 hours. The next two rows
    /// reach one limit each, 25 tries or 72 hours, while the other value stays low. The first row
    /// exceeds both, but on level 29.
    /// </summary>
    [Theory]
    [InlineData(29, 99, 99, false)]
    [InlineData(30, 24, 71, false)]
    [InlineData(30, 25, 1, true)]
    [InlineData(30, 0, 72, true)]
    public void From_level_30_a_board_is_easier_after_25_tries_or_3_days_without_a_win(int level, int tries, int hoursSinceWin, bool isEasy)
    {
        using var game = new GameRoot();
        var results = Tracker(game);
        // This win is the moment from which the hours are counted, so it has to come before the
        // jump of the calendar.
        results.OnMatch3LevelEnd(WonLevel(level - 1));
        game.SPrefs.SetInt(DBKeys.Level, level);
        game.Calendar.Jump(TimeSpan.FromHours(hoursSinceWin));
        for (var i = 0; i < tries; i++) results.Increase_TryCount();
        Assert.Equal(isEasy, results.IsEasyModeAvailable);

        results.OnMatch3LevelEnd(WonLevel(level));
        Assert.False(results.IsEasyModeAvailable);

        // By then, the seconds since 1970 no longer fit into an int.
        game.Calendar.Jump(TimeSpan.FromDays(20 * 365));
        // The win comes after the jump, so no time has passed since it and the board must not be
        // easier.
        results.OnMatch3LevelEnd(WonLevel(level));
        Assert.False(results.IsEasyModeAvailable);
    }

    [Theory]
    [InlineData(28, false)]
    [InlineData(29, true)]
    public void From_level_30_boards_are_easier_after_a_restart_until_the_first_win(int wonLevel, bool isEasy)
    {
        // Winning level 28 leads to 29, where boards are not yet made easier; winning 29 leads to
        // 30, where they are.
        using var game = new DrivenGame { Level = wonLevel };
        game.Drive("home; press Level; press Play; win; home").Kill().Drive("home");
        Assert.Equal(isEasy, game.App.Levels.Results.IsEasyModeAvailable);
        // Results aren't stored, so the restart has forgotten the win.
        Assert.Empty(game.App.Levels.Results.GetAllResults);
        game.Drive("press Level; press Play; win");
        Assert.False(game.App.Levels.Results.IsEasyModeAvailable);
    }

    [Theory]
    [InlineData(NewerLevel, 20)]
    [InlineData("""{ "moves": 20, "board": ["."] }""", 9)]
    [InlineData("<html>not found</html>", 9)]
    [InlineData("", 9)]
    public async Task A_downloaded_level_replaces_the_shipped_one_only_if_it_is_playable(string downloaded, int moves)
    {
        using var game = new GameRoot();
        // The test decides when the download ends, so the first request is certain to be answered
        // while it is still under way.
        var arrived = new TaskCompletionSource<string>();
        var paths = new List<string>();
        var downloads = new LevelLoadFromJsonHandler((path, _) =>
        {
            paths.Add(path);
            return arrived.Task;
        }, Log.Silent);
        var shipped = new LoadLevelFromScriptable(name => name == "57.json" ? PlainLevel : null, Log.Silent);
        var levels = new PlayerLevels(game, shipped, new ClipLibrary([], Log.Silent), downloads);
        Assert.Equal(9, levels.GetLevelData(57)!.totalMoves);
        arrived.SetResult(downloaded);
        await arrived.Task;
        // The text may be read only after the awaited task has finished, so the loop yields until
        // the new number shows. It gives up after 100 turns and leaves the verdict to the
        // assertion.
        for (var i = 0; i < 100 && levels.GetLevelData(57)!.totalMoves != moves; i++) await Task.Yield();
        Assert.Equal(moves, levels.GetLevelData(57)!.totalMoves);
        // The level may be requested more than once, but only under this one path.
        Assert.Equal(["LevelData/A/Level57.json"], paths.Distinct());
    }

    [Fact]
    public void Designers_play_for_free_and_each_play_ends_the_previous_one()
    {
        using var game = new GameRoot();
        var levels = Levels(game);
        Assert.Null(levels.ReloadCurrentLevel());
        var firstPlay = levels.LoadLevel(57);
        // With its limit lowered to 1, the first play can't be mistaken for the reloaded one,
        // which starts again with the level's 9 moves.
        firstPlay.Moves.SetMoveLimit(1);
        Assert.Equal(9, levels.ReloadCurrentLevel()!.Moves.GetRemainingMoves);
        Assert.True(firstPlay.Level.Life.HasEnded);
        // There is no level 58, so a test level takes its place, and the current number stays 57.
        Assert.Equal(9999, levels.LoadLevel(58).Moves.GetRemainingMoves);
        Assert.Equal(57, levels.currentLevelNo);
        levels.editorLevel = LevelReader.Read("mine", NewerLevel);
        Assert.Equal(20, levels.Enter()!.Moves.GetRemainingMoves);
        // Four plays have been created by now, and none of them has cost a life.
        const int allLives = 5;
        Assert.Equal(allLives, game.HeartRefillTimer.GetLife);
    }

    [Theory]
    [InlineData("EasyLevel", true, 1 + 2)]
    [InlineData("HardLevel", true, 2 * (1 + 2))]
    [InlineData("HardLevel", false, 1 + 2)]
    public void A_hard_level_with_goals_pays_every_coin_twice(string difficulty, bool hasGoals, int coins)
    {
        // The loader below returns this index for every name but 57.json, so the difficulty
        // reaches the level through it.
        var index = $$"""{ "candyLevelInfos": [{ "levelNo": 57, "candyLevelDifficultyType": "{{difficulty}}" }] }""";
        using var game = new GameRoot();
        game.SPrefs.SetInt(DBKeys.Level, 57);
        var plain = hasGoals ? PlainLevel.Replace("\"moves\"", "\"goals\": { \"RedColor\": 1 }, \"moves\"") : PlainLevel;
        var levels = new PlayerLevels(game, new(name => name == "57.json" ? plain : index, Log.Silent), new([], Log.Silent));
        var goals = levels.Enter()!.Goals;
        goals.CreateCoinItemTween(new(0, 0), CoinGiverTypeEnum.Chest);
        // One coin came from the chest and closing adds two others, which makes 3. On a hard level
        // with goals the sum is doubled to 6, so the other coins count twice as well.
        goals.Coins!.Close(otherCoins: 2);
        Assert.Equal(coins, goals.Coins.ExtraCoinAmount);
    }

    [Fact]
    public void Downloaded_numbers_of_moves_still_apply_without_a_connection()
    {
        using var game = new GameRoot();
        var online = Levels(game);
        // The table mixes both kinds of line ending. Its 0 for level 58 must count as no number,
        // which is why the lookup below expects null.
        online.MovesDownloader.Download = _ => Task.FromResult(MovesDownloader.CSVToJson("LevelNo,Moves\r\n57,14\n58,0\n"));
        game.Vexo_GameDelegates.RaiseOnLevelStart();
        game.Clocks.Mailbox.Settle();
        Assert.Equal(14, online.GetLevelData(57)!.totalMoves);

        game.InternetConnection.IsInternetOff = true;
        // This new instance has downloaded nothing itself, so the 14 can only come from the copy
        // stored by the first one.
        var offline = Levels(game).MovesDownloader;
        offline.LoadData();
        Assert.Equal((14, null), (offline.GetLevelMoveData(57), offline.GetLevelMoveData(58)));

        // An empty answer withdraws the numbers, so the stored copy is deleted too.
        game.InternetConnection.IsInternetOff = false;
        var later = Levels(game).MovesDownloader;
        later.Download = _ => Task.FromResult("");
        later.LoadData();
        game.Clocks.Mailbox.Settle();
        Assert.Null(later.GetJson());
    }

    [Fact]
    public void The_newest_results_weigh_the_most_and_the_oldest_nothing()
    {
        using var game = new GameRoot();
        var tracker = Tracker(game);
        foreach (var result in (LevelResultType[])[Lose, Win, Win, Quit, Win, Win])
            tracker.OnMatch3LevelEnd(new(result, MovesRemaining: 0, TotalLevelMoves: 20, ResultLevel: 3));
        // From oldest to newest the weights run from 0 to 5. A win adds its weight and the quit
        // subtracts its 3, so the sum is 9; the loss, being the oldest, changes nothing.
        Assert.Equal(1 + 2 - 3 + 4 + 5, tracker.GetHardnessFactor());
    }

    [Fact]
    public void The_record_of_a_play_counts_a_cracked_box_as_progress()
    {
        // The boxes have 2 and 5 layers, so one hit is 1/7 of the goal, written as 0.14, although
        // no box is gone. The jar belongs to no goal and must not enter the share.
        const string boxes = """
            { "moves": 9, "goals": { "SimpleBox": 2 }, "legend": { "X": "SimpleBox2", "Y": "SimpleBox5", "Z": "JarRedBug5" },
              "board": ["....", "....", "...Z", "X..Y"] }
            """;
        using var game = new GameRoot();
        var levels = Levels(game);
        levels.editorLevel = LevelReader.Read("boxes", boxes);
        var play = levels.LoadLevelFromEditor()!;
        play.InitMatch3LevelData();
        Assert.True(play.Boosters.UseHammerOn(new(0, 0)));
        game.Clocks.Game.Advance(5);
        // The mallet has removed one of the boxes' seven layers.
        var extras = play.Log.GenerateLogExtras(play.Goals, play.Moves, tryNumber: 1);
        Assert.Equal(("0.14", true), (extras["target1"], extras["anyBoostersUsed"]));
        // No move was made, so there is no number of special sweets per move.
        Assert.DoesNotContain("powerupRatio", extras.Keys);
    }

    /// <summary>
    /// Parts grow by one, and the last takes what is left: 5 becomes 1, 2 and then 2, because only
    /// 2 remain where 3 would follow.
    /// </summary>
    [Theory]
    [InlineData(1, "1")]
    [InlineData(3, "1 2")]
    [InlineData(6, "1 2 3")]
    [InlineData(5, "1 2 2")]
    public void Moves_added_in_parts_add_up(int count, string expectedParts)
    {
        using var game = new GameRoot();
        var moves = Levels(game).LoadLevel(57).Moves;
        var shown = "";
        moves.Adding += parts => shown = string.Join(' ', parts);
        moves.AddMove(count, canShowDivideAnimation: true);
        Assert.Equal((expectedParts, 9 + count), (shown, moves.GetRemainingMoves));
    }

    [Fact]
    public void Cleaning_a_level_keeps_only_its_stars()
    {
        // A complete level from the assets has many fields filled in. Comparing the JSON of the
        // whole object reveals any of them that survives the cleaning.
        var level = LevelReader.Read("46", File.ReadAllText(Path.Combine(TestBoard.Assets, "levels", "46.json")));
        level.rewardStar = 3;
        level.Clean();
        Assert.Equal(JsonSerializer.Serialize(new CandyLevelData { rewardStar = 3 }), JsonSerializer.Serialize(level));
    }

    [Fact]
    public void A_table_beside_the_levels_can_change_their_moves()
    {
        var options = new GameOptions { ReadData = name => name == "moves.json" ? """{ "data": [{ "level": 57, "moves": 30 }] }""" : null };
        using var game = new GameRoot(options);
        var shipped = new LoadLevelFromScriptable(name => name is "57.json" or "58.json" ? PlainLevel : null, Log.Silent);
        var levels = new PlayerLevels(game, shipped, new ClipLibrary([], Log.Silent));
        // Level 57 is in the table and gets 30 moves, while 58 is not and keeps its own 9. Level
        // 59 has no file.
        Assert.Equal((30, 9), (levels.GetLevelData(57)!.totalMoves, levels.GetLevelData(58)!.totalMoves));
        Assert.Null(levels.GetLevelData(59));
        // A table that contains a level twice is refused.
        levels.MovesTable.ReadDataFromString("""{ "data": [{ "level": 57, "moves": 11 }, { "level": 57, "moves": 31 }] }""");
        // The refused table must leave the earlier one in force, so the answer is neither 11 nor
        // 31.
        Assert.Equal(30, levels.MovesTable.GetLevelMoveData(57));
    }

    private static Match3LevelResultData WonLevel(int level) => new(Win, MovesRemaining: 3, TotalLevelMoves: 20, level);

    private static MyMatch3LevelResultTracker Tracker(GameRoot game) => new(game.MyDB, game.GameConfigManager, game.Calendar);

    /// <summary>
    /// Level 57 is the only one that exists here; the loader returns null for any other name.
    /// </summary>
    private static PlayerLevels Levels(GameRoot game) =>
        new(game, new(name => name == "57.json" ? PlainLevel : null, Log.Silent), ClipLibrary.Load(new(TestBoard.Assets), Log.Silent));
}
