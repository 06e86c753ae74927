using Dornapel.Game;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;

namespace Dornapel.Tests.Levels;

public class PlayerLevelsTests
{
    private const string Plain = """{ "moves": 9, "board": ["....", "....", "...."] }""";
    private const string Newer = """{ "moves": 20, "board": ["....", "....", "...."] }""";

    [Theory]
    [InlineData(29, 99, 99, false)]
    [InlineData(30, 24, 71, false)]
    [InlineData(30, 25, 1, true)]
    [InlineData(30, 0, 72, true)]
    public void A_board_is_kinder_after_many_tries_or_days(int level, int tries, int hoursSinceWin, bool isEasy)
    {
        using var game = new GameRoot();
        Tracker(game).OnMatch3LevelEnd(new(LevelResultType.Win, 3, 20, level - 1));
        game.SPrefs.SetInt(DBKeys.Level, level);
        game.Calendar.Jump(TimeSpan.FromHours(hoursSinceWin));
        for (var i = 0; i < tries; i++) Tracker(game).Increase_TryCount();
        Assert.Equal(isEasy, Tracker(game).IsEasyModeAvailable);
        Tracker(game).OnMatch3LevelEnd(new(LevelResultType.Win, 3, 20, level));
        Assert.False(Tracker(game).IsEasyModeAvailable);
    }

    [Theory]
    [InlineData(Newer, 20)]
    [InlineData("""{ "moves": 20, "board": ["."] }""", 9)]
    [InlineData("<html>not found</html>", 9)]
    [InlineData("", 9)]
    public async Task A_newer_form_of_a_level_is_played_only_when_it_can_be(string downloaded, int moves)
    {
        using var game = new GameRoot();
        var arrived = new TaskCompletionSource<string>();
        var paths = new List<string>();
        var downloads = new LevelLoadFromJsonHandler((path, _) =>
        {
            paths.Add(path);
            return arrived.Task;
        }, Log.Silent);
        var levels = new PlayerLevels(game, new(name => name == "57.json" ? Plain : null, Log.Silent), new ClipLibrary([], Log.Silent), downloads);
        Assert.Equal(9, levels.GetLevelData(57)!.totalMoves);
        arrived.SetResult(downloaded);
        await arrived.Task;
        for (var i = 0; i < 100 && levels.GetLevelData(57)!.totalMoves != moves; i++) await Task.Yield();
        Assert.Equal(moves, levels.GetLevelData(57)!.totalMoves);
        Assert.Equal(["LevelData/A/Level57.json"], paths.Distinct());
    }

    [Fact]
    public void Moves_can_be_tuned_beside_the_levels()
    {
        var options = new GameOptions { ReadData = name => name == "moves.json" ? """{ "data": [{ "level": 57, "moves": 30 }] }""" : null };
        using var game = new GameRoot(options);
        var levels = new PlayerLevels(game, new(name => name is "57.json" or "58.json" ? Plain : null, Log.Silent), new ClipLibrary([], Log.Silent));
        Assert.Equal((30, 9), (levels.GetLevelData(57)!.totalMoves, levels.GetLevelData(58)!.totalMoves));
        Assert.Null(levels.GetLevelData(59));
        Assert.Null(new LevelMovesHandler("""{ "data": [{ "level": 57, "moves": 30 }, { "level": 57, "moves": 31 }] }""", Log.Silent).GetLevelMoveData(57));
    }

    private static MyMatch3LevelResultTracker Tracker(GameRoot game) => new(game.SPrefs, game.MyDB, game.GameConfigManager, game.Calendar);
}
