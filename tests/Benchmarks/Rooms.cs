/*
 * Shows rooms 1 to 3 of the character and of the pet twice each, and prints how long they take to
 * load and to draw while dragged. Both showings share a cache folder on disk but use a new gallery
 * and stage, so the second gains only from what the first left in that folder. Only the second
 * showing is dragged.
 */
using System.Diagnostics;
using Dornapel.Game.Home;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Benchmarks;

/// <summary>
/// The loading time of each finished room, without and with cached pictures, and the time of a frame while the room is dragged.
/// </summary>
internal static class Rooms
{
    private const int Frames = 300;
    /// <summary>
    /// These frames are drawn before the measured ones and their times are dropped.
    /// </summary>
    private const int WarmUpFrames = 10;

    public static void Measure(DrawingSurface surface, string assets)
    {
        // The folder starts empty, which is what makes the first showing of a room one without its
        // cached pictures.
        var cache = Directory.CreateTempSubdirectory().FullName;
        using var lettering = new Lettering(Path.Combine(assets, "font", "Sugar-Bold.ttf"));
        foreach (var owner in (CharType[])[CharType.Character, CharType.Pet])
        {
            for (var number = 1; number <= 3; number++)
            {
                var area = new AreaId(owner, number);
                // The order matters: this call fills the cache that the next one reads.
                var first = Show(area, drags: false);
                var later = Show(area, drags: true);
                Console.WriteLine($"{area,-12} first {first}, later {later}");
            }
        }
        Directory.Delete(cache, recursive: true);

        // Returns the loading time and, if the room is dragged, the time of a frame.
        string Show(AreaId area, bool drags)
        {
            // A gallery kept from the last showing could still hold its pictures in memory and
            // hide the cost of loading them.
            using var gallery = new Gallery(Path.Combine(assets, "art"), cache, Log.Silent);
            using var stage = new Stage(new Clocks(), gallery, lettering);
            // The first frame determines the size of the pictures.
            Draw();
            // The clock starts after the empty stage is drawn, so the time covers reading the
            // content, building the room and waiting for a complete frame.
            var start = Stopwatch.GetTimestamp();
            var content = AreaContent.Read(area, ResourceAssetLoader.FolderOf(new AssetFiles(assets), area), out _)!;
            var motions = new SkippableMotions();
            var camera = new Camera2D(motions);
            // Add returns the added node, so the position is updated on the camera and not on the
            // scroller. The camera must be in place before the room is added to it.
            stage.Root.Add(new RoomScroller(camera) { HidesOverflow = true }).Add(camera).UpdateDefaultCameraPosition(content.Layout);
            var room = camera.Add(new AreaDecorationObjectsManager(stage, content) { SkippableMotions = motions });
            // No player's record is needed, because the room is shown as finished.
            room.InitializeObjectStates(record: null, isFinished: true);
            while (!stage.Prepare(camera)) gallery.WaitForPictures();
            while (!Draw()) gallery.WaitForPictures();
            // The text is made now because the loop below reuses the start variable.
            var ready = $"{Stopwatch.GetElapsedTime(start).TotalSeconds:0.00} s";
            if (!drags) return ready;

            var times = new double[Frames];
            // Negative numbers are the warm-up: the loop runs from -10 to 299, and only frames
            // from 0 on are stored.
            for (var frame = -WarmUpFrames; frame < Frames; frame++)
            {
                start = Stopwatch.GetTimestamp();
                // The step swings between 19.3 and -19.3 and repeats after about 188 frames (2π ×
                // 30), so the 300 measured frames drag the room both ways.
                camera.PanCamera(19.3f * MathF.Cos(frame / 30f));
                Draw();
                if (frame >= 0) times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }

            Array.Sort(times);
            return $"{ready}; dragged: half the frames take {times[Frames / 2]:0.0} ms or less, the slowest {times[^1]:0.0}";

            bool Draw()
            {
                stage.Clocks.Advance(Clock.Frame);
                var isComplete = stage.Draw(surface.Canvas, 540, 960);
                surface.Finish();
                return isComplete;
            }
        }
    }
}
