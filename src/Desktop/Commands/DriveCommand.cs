/*
 * Builds the command that runs the game from a list of steps, without a window. It chooses the
 * data folder, fixes the starting time, and hands both to a Driver, whose callback opens either
 * the normal start or the level editor in the session. What the driver says goes to the standard
 * output.
 */
using System.CommandLine;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Desktop;

/// <summary>Plays the whole game by a script, without a window and as fast as possible.</summary>
internal static class DriveCommand
{
    public static Command Create()
    {
        var steps = new Argument<string>("STEPS") { Description = $"Steps with semicolons between them: {Driver.Steps}." };
        var edit = new Option<string?>("--edit")
        {
            Description = "Drive the level editor with this level. Its Save button really writes the file.",
            HelpName = "LEVEL"
        };
        var command = new Command("drive", "Play the game by a script, without a window. Without --data, the player is new and isn't kept.")
        {
            steps,
            edit,
        };
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            var level = call.GetValue(edit);
            // Without --data there is no folder, even with --edit. With both, the editor's
            // subfolder is opened instead of the player's own data.
            using var data = options.Data is null ? null
                : level is null ? new DataFolder(options.Data, options.Log)
                : EditCommand.OpenData(options);
            // The driver lets the time run on from here.
            var start = options.Now ?? new DeviceTime().Now;
            // The time is read once and captured, so the function returns the same moment at each
            // call, and the device's clock doesn't leak into a driven run.
            var game = options.ForGame(data, isDriven: true) with { Seed = options.Seed, DeviceTime = () => start };
            using var driver = new Driver(game, session =>
            {
                if (level is null) options.OpenIn(session);
                else EditCommand.OpenIn(session, level);
            });
            driver.Said += Console.WriteLine;
            driver.Drive(call.GetRequiredValue(steps));
        });
        return command;
    }
}
