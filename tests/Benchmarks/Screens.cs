using Dornapel.Game;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Benchmarks;

/// <summary>The time of a frame of every small scene, compared with the busy play screen, and the memory after all of them.</summary>
internal static class Screens
{
    // Three seconds, because some screens take that long to appear.
    private const int FramesPerScene = 180;
    private const int MinListed = 12;

    private static SortedDictionary<string, Func<SmallScene>> Scenes =>
        SmallScene.In(typeof(SmallScene).Assembly, typeof(GameRoot).Assembly);

    public static bool Knows(string wish) => wish is "steps" or "work" || Scenes.ContainsKey(wish);

    /// <param name="wishes">Names of scenes; "steps" to include each of their steps; "work" to measure processor time.</param>
    public static void Measure(DrawingSurface surface, AssetFiles assets, string[] wishes)
    {
        var scenes = Scenes;
        var names = scenes.Keys.Intersect(wishes).ToList();
        if (names.Count == 0) names = [.. scenes.Keys];
        var timer = new FrameTimes(surface, countsWork: wishes.Contains("work"));
        // All scenes share a gallery, as in a game that goes from screen to screen.
        using var gallery = new Gallery(assets.PathOf("art"), null, Log.Silent);
        using var lettering = Session.ReadLettering();
        var texts = assets.Read("texts/English.json");

        // The device may be slower for a while, so the better of two measurements counts.
        var playScreenBefore = MeasurePlayScreen();
        var times = new List<(string Name, double Time)>();
        foreach (var name in names) times.Add((name, MeasureScene(scenes[name]())));
        var playScreen = Math.Min(playScreenBefore, MeasurePlayScreen());
        var memory = Memory.Now(gallery);
        times = [.. times.OrderByDescending(scene => scene.Time)];
        foreach (var (name, time) in times.Where((scene, index) => index < MinListed || scene.Time > 2 * playScreen))
            Console.WriteLine($"{time,6:0.0} ms {time / playScreen,4:0.0} x {name}");
        Console.WriteLine($"The busy play screen takes {playScreen:0.0} ms. "
            + $"Of {times.Count} scenes half take {times[times.Count / 2].Time:0.0} or less, "
            + $"and {times.Count(scene => scene.Time > 2 * playScreen)} over twice the play screen's.\n{timer}.\nAfter all: {memory}.");

        Stage NewStage() => new(new(), gallery, lettering) { Texts = new(texts, Log.Silent) };

        // The time of a frame of the busy play screen
        double MeasurePlayScreen()
        {
            using var stage = NewStage();
            _ = new PlayScreen(stage);
            return timer.Median(stage, frames: 600);
        }

        // The time of a frame of the scene, or of its slowest step
        double MeasureScene(SmallScene scene)
        {
            using var stage = NewStage();
            timer.Settle(stage);
            scene.Open(stage, input: new(stage));
            var slowest = MeasureAtRest();
            foreach (var step in wishes.Contains("steps") ? scene.Steps : [])
            {
                step.Run();
                slowest = Math.Max(slowest, MeasureAtRest());
            }
            return slowest;

            double MeasureAtRest()
            {
                timer.Settle(stage);
                scene.AdvanceTime(SmallScene.StepTime);
                return timer.Median(stage, FramesPerScene);
            }
        }
    }
}
