using System.Collections.Concurrent;
using Dornapel.Game;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;

namespace Dornapel.Desktop;

/// <summary>Draws every small scene to its own file, and all of them on one sheet.</summary>
internal static class Album
{
    /// <summary>After this many seconds, a scene has made its entrance, and nothing has closed by itself yet.</summary>
    public const double SettlingTime = 0.9;

    private const string SheetFile = "contact-sheet.png";

    /// <param name="touchUp">Called for each scene just before it is drawn.</param>
    /// <returns>1 if a scene has an error. The others are drawn all the same.</returns>
    public static int Draw(StartOptions options, string folder, (int Width, int Height)? size, double seconds, Action<Session> touchUp)
    {
        Directory.CreateDirectory(folder);
        var drawn = new ConcurrentBag<string>();
        var faults = 0;
        // Half of the processors are enough, because each scene already prepares its pictures on several threads.
        var sideBySide = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };
        Parallel.ForEach(StartOptions.Scenes.Keys, sideBySide, name =>
        {
            try
            {
                var log = new Log((level, line) =>
                {
                    if (level == LogLevel.Error) ReportFault(name, line);
                    else options.Log.Write(level, line);
                });
                using var session = new Session(options.ForGame() with { Log = log, IsUnattended = true });
                (options with { SceneName = name }).OpenIn(session);
                session.Stage.Clocks.Advance(seconds);
                touchUp(session);
                var (width, height) = size ?? session.Stage.UsualPixels;
                Snapshot.Save(session.Stage, FileOf(name), width, height, moments: 1, every: 0, session.Stage.Clocks.Advance);
                drawn.Add(name);
            }
            catch (Exception fault)
            {
                ReportFault(name, fault.ToString());
            }
        });
        using var lettering = Session.ReadLettering();
        var sheet = Path.Combine(folder, SheetFile);
        ContactSheet.Save([.. drawn.Order(StringComparer.Ordinal).Select(name => (name, FileOf(name)))], lettering, sheet);
        Console.WriteLine($"{drawn.Count} scenes are in {folder}, and all together in {sheet}.");
        return faults == 0 ? 0 : 1;

        string FileOf(string name) => Path.Combine(folder, $"{name}.png");

        void ReportFault(string scene, string fault)
        {
            Interlocked.Increment(ref faults);
            Console.Error.WriteLine($"{scene}: {fault}");
        }
    }
}
