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
    // Some screens take up to three seconds to appear.
    private const int Frames = 180;

    private static SortedDictionary<string, Func<SmallScene>> Scenes =>
        SmallScene.In(typeof(SmallScene).Assembly, typeof(GameRoot).Assembly);

    public static bool Knows(string wish) => wish is "steps" or "work" || Scenes.ContainsKey(wish);

    /// <param name="wishes">Names of scenes; "steps" to include each of their steps; "work" to measure processor time.</param>
    public static void Measure(DrawingTarget target, AssetFiles assets, string[] wishes)
    {
        var scenes = Scenes;
        var names = scenes.Keys.Intersect(wishes).ToList() is [_, ..] some ? some : [.. scenes.Keys];
        var frames = new FrameTimes(target, wishes.Contains("work"));
        // All scenes share a gallery, as in a game that goes from screen to screen.
        using var gallery = new Gallery(assets.PathOf("art"), null, Log.Silent);
        using var lettering = Session.ReadLettering();
        var texts = assets.Read("texts/English.json");

        var before = Busy();
        var times = names.Select(name => (Name: name, Time: Scene(scenes[name]()))).OrderByDescending(scene => scene.Time).ToList();
        var busy = Math.Min(before, Busy());
        var memory = Memory.Now(gallery);
        foreach (var (name, time) in times.Where((scene, place) => place < 12 || scene.Time > 2 * busy))
            Console.WriteLine($"{time,6:0.0} ms {time / busy,4:0.0} x {name}");
        Console.WriteLine($"The busy play screen takes {busy:0.0} ms. Of {times.Count} scenes half take {times[times.Count / 2].Time:0.0} "
            + $"or less, and {times.Count(scene => scene.Time > 2 * busy)} over twice the play screen's.\n{frames}.\nAfter all: {memory}.");

        Stage NewStage() => new(new(), gallery, lettering) { Texts = new(texts, Log.Silent) };

        double Busy()
        {
            using var stage = NewStage();
            _ = new PlayScreen(stage);
            return frames.Median(stage, 600);
        }

        double Scene(SmallScene scene)
        {
            using var stage = NewStage();
            frames.Settle(stage);
            scene.Open(stage, new(stage));
            var slowest = AtRest();
            foreach (var step in wishes.Contains("steps") ? scene.Steps : [])
            {
                step.Run();
                slowest = Math.Max(slowest, AtRest());
            }
            return slowest;

            double AtRest()
            {
                frames.Settle(stage);
                scene.PassTime(SmallScene.StepTime);
                return frames.Median(stage, Frames);
            }
        }
    }
}
