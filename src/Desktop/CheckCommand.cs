/*
 * Builds the check command: its action walks through the faults that the asset checks find, prints
 * each to standard output and the total to standard error, which keeps the list apart when output
 * is piped. One fault is enough for exit code 1.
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
        var command = new Command("check", "Look for faults in levels, clips, pictures, sounds and texts.");
        command.SetAction(_ =>
        {
            var faults = 0;
            foreach (var fault in IAssetCheck.FindAll(new AssetFiles(AssetFolder.Find())))
            {
                Console.WriteLine(fault);
                faults++;
            }
            Console.Error.WriteLine(faults == 0 ? "Everything is in order." : $"{faults} faults.");
            return faults == 0 ? 0 : 1;
        });
        return command;
    }
}
