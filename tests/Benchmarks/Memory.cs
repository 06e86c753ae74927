using Dornapel.Game.DevTools.Driving;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Time;
using Dornapel.Tests;

namespace Dornapel.Benchmarks;

/// <summary>A session of two hours at high speed: levels are played and a monkey explores the home, with a frame now and then.</summary>
internal static class Memory
{
    private const double SecondsBetweenFrames = 4;
    private const int MinutesBetweenReports = 15;
    private const int FramesToReleaseMemory = 1200;
    private const int SoundChannels = 2;

    public static string Now(Gallery gallery) =>
        $"{Environment.WorkingSet >> 20} MB in all: {KilobytesOfFiles() >> 10} the code of runtime, driver and game, "
        + $"{GC.GetGCMemoryInfo().TotalCommittedBytes >> 20} the collector's "
        + $"({GC.GetTotalMemory(forceFullCollection: true) >> 20} held by objects), "
        + $"{gallery.Bytes >> 20} pictures";

    private static int KilobytesOfFiles()
    {
        const string name = "RssFile:";
        var line = File.ReadLines("/proc/self/status").First(line => line.StartsWith(name, StringComparison.Ordinal));
        return int.Parse(line[name.Length..^"kB".Length]);
    }

    public static void Measure(DrawingSurface surface, int minutes, ulong seed)
    {
        using var game = new DrivenGame { Level = 50, Seed = seed };
        var sound = new float[2000];
        var frames = new FrameTimes(surface);
        var playedSeconds = 0.0;
        var nextReportMinute = 0;
        Stage? shown = null;
        while (playedSeconds < minutes * 60)
        {
            foreach (var step in (string[])["home", "monkey 30", "home", "try Level", "try Play", "wait 4", "win"])
            {
                // A monkey may restart the game.
                if (shown != game.App.Ui.Stage)
                {
                    shown = game.App.Ui.Stage;
                    shown.Clocks.Real.Run(Show(shown), game.App.Life);
                }
                try
                {
                    game.Drive(step);
                }
                catch (DriveException) when (step == "win")
                {
                    // Without lives no level starts, and not every level can be won.
                }
            }
            var isOver = playedSeconds >= minutes * 60;
            if (!isOver && playedSeconds < nextReportMinute * 60) continue;
            // Memory is released from frame to frame, and a window would have drawn thousands by now.
            for (var i = 0; i < FramesToReleaseMemory; i++) frames.Time(shown!, seconds: 0);
            Console.WriteLine($"Minute {playedSeconds / 60,3:0}, level {game.Look.Level}: {Now(shown!.Gallery)}");
            nextReportMinute += MinutesBetweenReports;
        }

        // Plays the sound, and draws a frame now and then.
        IEnumerable<Wait> Show(Stage stage)
        {
            while (true)
            {
                for (var samples = 0; samples < SecondsBetweenFrames * Sound.Rate; samples += sound.Length / SoundChannels)
                    game.App.Audio.Mixer.Mix(sound);
                // The first frame requests its pictures, and the second shows them.
                frames.Time(stage, seconds: 0);
                stage.Gallery.WaitForPictures();
                frames.Time(stage, seconds: 0);
                yield return Wait.Seconds(SecondsBetweenFrames);
                playedSeconds += SecondsBetweenFrames;
            }
        }
    }
}
