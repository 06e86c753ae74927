/*
 * Builds a game from the start options, with a data folder only if one is named, and lets a Driver
 * play the given steps in it while its words are printed to the console.
 */
using System.CommandLine;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Desktop;

/// <summary>Plays the whole game by a script, with no window and as fast as the machine can.</summary>
internal static class DriveCommand
{
    public static Command Create()
    {
        var steps = new Argument<string>("STEPS") { Description = $"Steps with semicolons between them: {Driver.Steps}." };
        var command = new Command("drive", "Play the game by a script, with no window. Without --data the player is new and is forgotten.")
        {
            steps,
        };
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            // Without --data this is null, and using accepts null, so nothing is opened or
            // disposed.
            using var data = options.Data is null ? null : new DataFolder(options.Data, options.Log);
            var start = options.Now ?? new MachineTime().Now;
            // The machine's time is read once and then stands still for the game, so the result
            // doesn't depend on how long the script takes to run.
            var game = options.ForGame(data) with { Seed = options.Seed, MachineTime = () => start };
            using var driver = new Driver(game, session => options.OpenIn(session));
            // Subscribed before the drive begins, so that nothing said in the first steps is lost.
            driver.Said += Console.WriteLine;
            driver.Drive(call.GetRequiredValue(steps));
        });
        return command;
    }
}
