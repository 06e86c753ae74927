/*
 * Builds the check command, which takes its faults from one of three sources: the level that
 * --level names, the server folder that --files names, or else all asset checks. A validator
 * rejects bad combinations before the action runs. Faults go to standard output and the total to
 * standard error, and any fault makes the exit code 1.
 */
using System.CommandLine;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>Looks for faults in levels, clips, pictures, sounds and texts.</summary>
internal static class CheckCommand
{
    public static Command Create()
    {
        var files = new Option<string?>("--files") { Description = "Check the folder \"files\" of a server instead.", HelpName = "DIR" };
        var command = new Command(
            "check", "Look for faults in levels, clips, pictures, sounds, texts and figures; with --level, in that one level.") { files };
        command.Validators.Add(given =>
        {
            // Goes on only if --files came with exactly one value. Without the option there is
            // nothing to check here.
            if (given.GetResult(files) is not { Tokens: [{ Value: var served }] }) return;
            if (StartOptions.NamesLevel(given)) given.AddError("Name either --files or --level.");
            else if (!Directory.Exists(served)) given.AddError($"There is no folder {served}.");
        });
        command.SetAction(call =>
        {
            var faults = 0;
            var options = StartOptions.From(call);
            var assets = new AssetFiles(AssetFolder.Find());
            // The order of the first two cases doesn't matter, because the validator lets only one
            // of them through.
            var found = options.Level is { } level ? new LevelFilesCheck().FindAllFaults(assets, LevelFolder.Find(level))
                : call.GetValue(files) is { } served ? ServedFiles.FindFaults(new(served), assets)
                : IAssetCheck.FindAll(assets);
            foreach (var fault in found)
            {
                Console.WriteLine(fault);
                faults++;
            }
            var result = faults == 0 ? "Everything is in order."
                : faults == 1 ? "1 fault."
                : $"{faults} faults.";
            Console.Error.WriteLine(result);
            return faults == 0 ? 0 : 1;
        });
        return command;
    }
}
