/*
 * Checks the session that opens one level directly, without a home screen. Open builds a driver
 * for such a session, and the tests then press their way out of the level, either to a fresh play
 * of it or to the end of the program. The wait of 5 at the start of each script comes before the
 * first press.
 */
using Dornapel.Game;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.LevelScreens;

/// <summary>A single level that is played without the rest of the game.</summary>
public class OneLevelTests
{
    [Theory]
    [InlineData("win; press Continue; press Play", 12)]
    [InlineData("win; press Continue; press Play", 0)]
    [InlineData("lose; back; press Give up; press Try again", 12)]
    [InlineData("press Settings; press Leave; press Leave; press Try again", 12)]
    public void The_level_can_be_played_again_after_any_end(string steps, int number)
    {
        using var driver = Open(number, () => Assert.Fail("The program ends."));
        // Kept so that the later play can be told apart from this one by reference.
        var first = driver.Session.App.Scene.Play!;
        driver.Drive($"wait 5; {steps}; wait 8");

        var again = driver.Session.App.Scene.Play!;
        Assert.NotSame(first, again);
        Assert.Equal((PlayStep.Playing, first.Data.totalMoves), (again.State.Step, again.Moves.GetRemainingMoves));
        const int livesAtStart = 5;
        Assert.Equal(livesAtStart, driver.Look().Lives);
    }

    [Theory]
    [InlineData("back; press Leave; back")]
    [InlineData("win; press Continue; back")]
    public void Leaving_the_level_ends_the_program(string steps)
    {
        // A counter instead of a flag, so that quitting twice would fail as well.
        var quits = 0;
        using var driver = Open(12, () => quits++);
        driver.Drive($"wait 5; {steps}; wait 1");
        Assert.Equal(1, quits);
    }

    /// <summary>Opens the board of level 12 under any number. 0 stands for a level that isn't part of the game.</summary>
    private static Driver Open(int number, Action quit)
    {
        var assets = new AssetFiles(TestBoard.Assets);
        var level = LevelReader.Read("x", assets.Read("levels/12.json"));
        // The board comes from the file of level 12 in both cases, so number 0 changes only what
        // the session believes it is playing.
        return new(new() { ReadData = name => assets.ReadIfThere($"data/{name}") }, session =>
        {
            session.Open(level, number, seed: 1);
            session.App.QuitWanted.Listen(quit);
        });
    }
}
