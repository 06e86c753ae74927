/*
 * Builds the board command, which plays a level without a window: it reads the level and the
 * clips, sets up the board, runs the moves and prints a snapshot. Refused moves are listed on
 * standard error and make the exit code 1, but the board is printed all the same.
 */
using System.CommandLine;
using Dornapel.Game.Play;
using Dornapel.Platform.Time;

namespace Dornapel.Desktop;

/// <summary>Plays moves on a level at full speed and prints the board.</summary>
internal static class BoardCommand
{
    public static Command Create()
    {
        var level = new Argument<string>("LEVEL") { Description = "A level's number, or its file." };
        var moves = new Option<string>("--moves")
        {
            Description = "Moves to play first: \"3,4-4,4\" swaps two squares (column,row from the bottom left), "
                + "\"2,2\" taps one, \"mallet@3,4\" uses a booster.",
            HelpName = "MOVES",
            DefaultValueFactory = _ => "",
        };
        var json = new Option<bool>("--json") { Description = "Print JSON." };
        var command = new Command("board", "Print a level's board, after some moves if you like.") { level, moves, json };
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            var log = options.Log;
            var name = call.GetRequiredValue(level);
            // The level and the move script share this clock. It isn't tied to real time here: the
            // script gets its Advance method and decides how far time moves.
            var clock = new Clock();
            using var play = new MyCandyLevelMaster(LevelFolder.Read(name, log), options.Seed, clock, LevelFolder.ReadClips(log), log);
            play.InitMatch3LevelData();
            var refused = MoveScript.Run(play, clock.Advance, call.GetValue(moves)!);
            foreach (var line in refused) Console.Error.WriteLine(line);
            var sheet = BoardSnapshot.Of(play, name, options.Seed);
            Console.WriteLine(call.GetValue(json) ? sheet.ToJson() : sheet);
            return refused.Count > 0 ? 1 : 0;
        });
        return command;
    }
}
