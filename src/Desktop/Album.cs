using System.Collections.Concurrent;
using Dornapel.Game;
using Dornapel.Platform.Scene;

namespace Dornapel.Desktop;

/// <summary>Draws every small scene to a file of its name, and all of them on one sheet.</summary>
internal static class Album
{
    /// <summary>By then a scene has made its entrance, and what leaves by itself is still there.</summary>
    public const double SettlingTime = 0.9;

    private const string SheetFile = "contact-sheet.png";

    /// <returns>1 when a scene has failed. The others are drawn all the same.</returns>
    public static int Draw(StartOptions options, string folder, int width, int height, double after)
    {
        Directory.CreateDirectory(folder);
        var names = StartOptions.Scenes.Keys;
        var failed = new ConcurrentBag<string>();
        // Each scene has its pictures made on several threads already.
        Parallel.ForEach(names, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, name =>
        {
            try
            {
                using var session = new Session(options.ForGame() with { IsUnattended = true });
                (options with { SceneName = name }).OpenIn(session);
                session.Stage.Clocks.Advance(after);
                Snapshot.Save(session.Stage, FileOf(name), width, height, moments: 1, every: 0, session.Stage.Clocks.Advance);
            }
            catch (Exception fault)
            {
                failed.Add(name);
                Console.Error.WriteLine($"The scene {name} can't be drawn: {fault}");
            }
        });
        using var lettering = Session.ReadLettering();
        var sheet = Path.Combine(folder, SheetFile);
        ContactSheet.Save([.. names.Except(failed).Select(name => (name, FileOf(name)))], lettering, sheet);
        Console.WriteLine($"{names.Count - failed.Count} scenes are in {folder}, and all together in {sheet}.");
        return failed.IsEmpty ? 0 : 1;

        string FileOf(string name) => Path.Combine(folder, $"{name}.png");
    }
}
