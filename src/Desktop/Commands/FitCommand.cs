/*
 * Builds the command that opens scenes in parallel and has one shared Proofreader look for texts
 * that don't fit. Read handles one scene in a session of its own and returns its faults as
 * finished lines. The lines go to the standard output and the totals to the error output, and the
 * exit code is 1 if there was a fault.
 */
using System.CommandLine;
using Dornapel.Game;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>Runs the small scenes in every language, and lists the texts that don't fit.</summary>
internal static class FitCommand
{
    public static Command Create()
    {
        var command = new Command("fit", "Run every scene, or one --scene, in every language, and list the texts that don't fit.");
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            var reader = new Proofreader(new(AssetFolder.Find()));
            List<string> names = options.SceneName is { } scene ? [scene] : [.. StartOptions.Scenes.Keys];
            // Half of the processors are used, but at least one: 8 give 4 scenes at a time, and 1
            // gives 0, raised to 1. AsOrdered keeps the faults in the order of the names.
            var faults = names.AsParallel().AsOrdered().WithDegreeOfParallelism(Math.Max(1, Environment.ProcessorCount / 2))
                .SelectMany(Read).ToList();
            faults.ForEach(Console.WriteLine);
            Console.Error.WriteLine($"Scenes: {names.Count}. Texts that don't fit: {faults.Count}.");
            return faults.Count == 0 ? 0 : 1;

            IEnumerable<string> Read(string name)
            {
                using var session = new Session(options.ForGame() with { IsUnattended = true });
                try
                {
                    var scene = (options with { SceneName = name }).OpenIn(session)!;
                    // ConvertAll builds the whole list at once, before the session is disposed. A
                    // lazy query would run too late.
                    return reader.FindFaults(scene, session.Stage).ConvertAll(fault => $"{name}, {fault}");
                }
                // A scene may fail after a designer has changed the figures. The others are still checked.
                catch (Exception broken)
                {
                    // The failure is returned as a fault, so it is counted and makes the command
                    // return 1.
                    return [$"{name} can't be played with these figures: {broken.Message}"];
                }
            }
        });
        return command;
    }
}
