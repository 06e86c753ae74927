/*
 * Drives whole games by script, from a new player's first win to long random play, and checks what
 * the driver sees or says afterwards. Each test makes its own DrivenGame, sets a level or a seed
 * where it needs one, and disposes of the game at the end. Time is simulated, so skipped hours
 * pass without a real wait.
 */
using Dornapel.Game.App;

namespace Dornapel.Tests.DevTools;

/// <summary>Plays through the real game.</summary>
public sealed class DriverTests
{
    [Fact]
    public void A_new_players_first_win_survives_a_kill()
    {
        using var game = new DrivenGame();
        var coins = game.Look.Coins;
        game.Drive("win").Expect(look => look.Level == 2 && look.Coins > coins && look.Controls.Contains("Continue"));
        game.Drive("press Continue; home").Expect(look => look is { Scene: MyScenes.LevelScene, Open: [], Blocked: [], Lives: 5 });
        // Read again after the way home, so that the kill is compared with the player's final
        // amount.
        coins = game.Look.Coins;
        game.Kill().Drive("home").Expect(look => look.Level == 2 && look.Coins == coins);
    }

    [Fact]
    public void A_lost_level_costs_a_life_that_comes_back_with_time()
    {
        using var game = new DrivenGame { Level = 7 };
        game.Drive("home; press Level; press Play; lose").Expect(look => look is { Scene: MyScenes.Match3Scene, Open.Count: 1 });
        // Going home leaves the lost level unfinished: the level stays 7 and one of the five lives
        // is gone.
        game.Drive("home").Expect(look => look is { Level: 7, Lives: 4 });
        // A life comes back after half an hour. The second step skips 12 minutes.
        game.Drive("skip 20m").Expect(look => look.Lives == 4).Drive("skip 0.2h").Expect(look => look.Lives == 5);
    }

    [Fact]
    public void The_home_step_leaves_a_level_even_with_a_panel_over_it()
    {
        using var game = new DrivenGame { Level = 2 };
        game.Drive("home; press Level; press Play; wait 5; home").Expect(look => look is { Scene: MyScenes.LevelScene, Level: 2 });
    }

    [Fact]
    public void The_monkey_continues_after_a_restart_of_the_game()
    {
        using var game = new DrivenGame();
        var first = game.App;
        // Strikes one second into the monkey's 40, so most of its play falls in the new app.
        game.Game.Clocks.Real.After(1, first.Restart, first.Life);

        game.Drive("monkey 40");

        Assert.NotSame(first, game.App);
        // The clock read here belongs to the restarted game. More than five seconds on it show
        // that the monkey played on instead of stopping at the restart.
        var secondsSinceRestart = game.Game.Clocks.Real.Now;
        Assert.True(secondsSinceRestart > 5);
        // One step gives one report, even with a restart in the middle.
        Assert.StartsWith("The monkey saw", Assert.Single(game.Said));
    }

    [Fact]
    public void The_monkey_repeats_a_seed_exactly_with_or_without_pictures()
    {
        using var folder = new TempFolder();
        // The two scripts differ only in the step between the monkeys. Taking a picture must use
        // up neither chance nor simulated time, or the second monkey would play differently.
        Assert.Equal(PlayAtRandom(3, "wait 0"), PlayAtRandom(3, $"shot {folder.PathOf("a.png")}"));
        // Without this, the test would also pass if the seed had no effect.
        Assert.NotEqual(PlayAtRandom(3, "wait 0"), PlayAtRandom(4, "wait 0"));

        static string PlayAtRandom(ulong seed, string between)
        {
            using var game = new DrivenGame { Seed = seed };
            return string.Join('\n', game.Drive($"win; press Continue; monkey 40; {between}; monkey 60; look").Said);
        }
    }
}
