using System.Diagnostics;
using Dornapel.Game;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Tests;

namespace Dornapel.Benchmarks;

/// <summary>Starts ./play for a player at level 60, and reads from its log when the first picture and the home appear.</summary>
internal static class Starts
{
    public static void Measure()
    {
        using var folder = new TempFolder();
        using (var data = new DataFolder(folder.Path, Log.Silent))
        using (var player = new GameRoot(new() { Data = data })) player.SPrefs.SetInt(DBKeys.Level, 60);
        // ./play first builds the game if necessary. That time isn't measured.
        var version = new ProcessStartInfo("./play", "--version") { RedirectStandardOutput = true };
        using (var built = Process.Start(version)!) built.WaitForExit();

        for (var run = 0; run < 4; run++)
        {
            var began = Stopwatch.GetTimestamp();
            var start = new ProcessStartInfo("./play", ["--log", "--data", folder.Path]) { RedirectStandardError = true };
            using var game = Process.Start(start)!;
            var firstPicture = Until("The first picture");
            var home = Until("Loading Scene Finished: LevelScene");
            Console.WriteLine($"{(run == 0 ? "With a new data folder" : "Again"),-24}: "
                + $"first picture {firstPicture}, home pressable {home}, {game.WorkingSet64 >> 20} MB");
            game.Kill();
            game.WaitForExit();

            // Waits for a line of the log, and returns the time since the start.
            string Until(string words)
            {
                while (game.StandardError.ReadLine() is { } line)
                {
                    if (!line.Contains(words)) continue;
                    game.Refresh();
                    return $"{Stopwatch.GetElapsedTime(began).TotalSeconds:0.00} s ({game.TotalProcessorTime.TotalSeconds:0.0} s of work)";
                }
                throw new InvalidOperationException("The game has ended by itself. Is there a display?");
            }
        }
    }
}
