/*
 * A session is prepared with stored player data, started with all features, and then timed in two
 * rounds of equal length. The local function Draw advances the clocks by one frame and draws, for
 * the warm-up and for both rounds. Time adds a pan of the camera before each draw, so both rounds
 * run the same code and differ only in how far the room moves.
 */
using System.Diagnostics;
using Dornapel.Game;
using Dornapel.Game.Home;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Benchmarks;

/// <summary>The time of a frame of the whole home: a finished room with its people, both bars, and the side buttons at level 12.</summary>
internal static class HomeFrames
{
    private const int Frames = 600;

    public static void Measure(DrawingSurface surface, AssetFiles assets)
    {
        using var session = new Session(new GameOptions { ReadData = name => assets.ReadIfThere($"data/{name}") });
        // The player's data is written before the session starts, so that the home opens with it.
        session.Game.SPrefs.SetInt(DBKeys.Level, 12);
        session.Game.SPrefs.SetInt(DBKeys.HintSetting, 0);
        session.Game.SPrefs.SetString(DBKeys.DecorationSaveData, """{"currentAreaId":4}""");
        session.Start(Features.All());
        // Warms up for as many frames as a round has, and waits whenever a frame lacked pictures.
        for (var warm = 0; warm < Frames; warm++)
            if (!Draw()) session.Stage.Gallery.WaitForPictures();

        Time("at rest", pull: 0);
        Time("dragged", pull: 19.3f);

        void Time(string how, float pull)
        {
            var times = new double[Frames];
            for (var frame = 0; frame < Frames; frame++)
            {
                var start = Stopwatch.GetTimestamp();
                // Drags the room to and fro, unless the pull is 0.
                session.App.Find<RoomsFeature>()!.RoomPage!.Camera.PanCamera(pull * MathF.Cos(frame / 30f));
                Draw();
                times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            Array.Sort(times);
            Console.WriteLine($"{session.App.Scene.Kind} {how}, {session.App.Ui.Panels.Count} panels open: "
                + $"half the frames take {times[Frames / 2]:0.0} ms or less, the slowest {times[^1]:0.0}");
        }

        bool Draw()
        {
            session.Stage.Clocks.Advance(Clock.Frame);
            var isComplete = session.Stage.Draw(surface.Canvas, 540, 960);
            surface.Finish();
            return isComplete;
        }
    }
}
