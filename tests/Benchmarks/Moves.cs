/*
 * Ten runs with different seeds each play 1000 moves on an open board of nine by nine. Play asks
 * the level's search for a move, hands it to the controls as a player's input would be, and
 * advances the clock until the board accepts the next. Measure sorts the speeds and prints the
 * fastest and the median.
 */
using System.Diagnostics;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Benchmarks;

/// <summary>
/// The number of moves a second that one core plays without drawing, each found by the search and played until the board rests.
/// </summary>
internal static class Moves
{
    private const int Runs = 10;
    private const int MovesInRun = 1000;

    /// <summary>
    /// Allows far more moves than the 1000 of a run, so the moves don't run out.
    /// </summary>
    private const string Level = """
        {
          "moves": 9999, "colours": "bgypor", "goals": { "RedColor": 9999 },
          "board": [".........", ".........", ".........", ".........", ".........", ".........", ".........", ".........", "........."]
        }
        """;

    public static void Measure(ClipLibrary clips)
    {
        var speeds = Enumerable.Range(0, Runs).Select(seed => Play((ulong)seed, clips)).Order().ToArray();
        Console.WriteLine($"{speeds[^1]:0} moves a second in the fastest run, {speeds[Runs / 2]:0} in the median run");
    }

    private static double Play(ulong seed, ClipLibrary clips)
    {
        var clock = new Clock();
        using var play = new MyCandyLevelMaster(LevelReader.Read("moves", Level), seed, clock, clips, Log.Silent);
        var level = play.Level;
        var dice = new Dice(seed);
        level.Start();
        var start = Stopwatch.GetTimestamp();
        while (play.Moves.GetMadeMoves < MovesInRun)
        {
            // A swap is preferred, and a special sweet is set off only if no swap is found. With
            // neither, the clock still advances and the search is asked again.
            if (level.Search.CheckSwapHint(dice) is { } swap)
                level.Controls.OnSwap(swap.PrimaryPosition, swap.TargetPosition - swap.PrimaryPosition);
            else if (level.Search.CheckAllPowerUpHints() is [var special, ..]) level.Controls.OnDoubleClick(special);
            // Advances at least one frame, even if the board looks settled right after the input.
            do clock.Advance(Clock.Frame);
            while (!level.IsSettled || level.InputLocks.Any);
        }
        return MovesInRun / Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
