/*
 * Builds the command line, parses the arguments once, and turns whatever happens into an exit
 * code. A misuse ends the program before any command runs; otherwise the chosen command is
 * invoked, and its exceptions are sorted by type in the catch clauses. Fail writes the sentence
 * and passes the exit code on, and Record adds the details of unexpected faults.
 */
using System.CommandLine;
using Dornapel.Desktop;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Levels;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Window;

Terminal.SpeakUtf8();
var program = new RootCommand("Dornapel: swap sweets, bake, and make an old bakery shine. Without a command the game starts.")
{
    AutoPlayCommand.Create(),
    BoardCommand.Create(),
    CheckCommand.Create(),
    CloudCommand.Create(),
    DesktopEntry.Create(),
    DriveCommand.Create(),
    EditCommand.Create(),
    FitCommand.Create(),
    HearCommand.Create(),
    OtherProgram.Command("measure", "tests/Benchmarks", "Measure how fast the game is. ./play measure --help lists the measurements."),
    PackCommand.Create(),
    PlayerCommand.Create(),
    OtherProgram.Command("serve", "src/Server", "Run a server for players on several devices. ./play serve --help says how."),
    ShotCommand.Create(),
    SimulateCommand.Create(),
    ToolCommand.Create(),
};
program.HelpName = "./play";
// Has to follow the adding of the subcommands, because AddTo goes through those already present to
// attach its checks.
StartOptions.AddTo(program);
program.SetAction(input => PlayCommand.Run(StartOptions.From(input)));

var call = program.Parse(args);
if (CommandLineErrors.Find(call, mayBeEmpty: ["--moves", "CELLS"]) is { } misuse) return Fail(misuse, exitCode: 1);
try
{
    // With the library's own handler off, exceptions reach the catch clauses below.
    return call.Invoke(new InvocationConfiguration { EnableDefaultExceptionHandler = false });
}
catch (NoDisplayException none)
{
    return Fail($"{none.Message} ./play shot OUT.png draws a picture without one.", exitCode: 2);
}
catch (DriveException failed)
{
    return Fail(failed.Message, exitCode: 1);
}
catch (Exception refused) when (refused is BrokenLevelException or StorageException or IOException or UnauthorizedAccessException)
{
    return Fail(refused.Message, exitCode: 1);
}
catch (Exception fault)
{
    return Fail($"Sorry, the game has failed: {fault.Message} {Record(fault)}", exitCode: 1);
}

// The player sees one sentence. The details for developers go into a file.
string Record(Exception fault)
{
    // A failure to write is caught here, so the player still reads about the first fault. That
    // includes a missing folder, which WriteAllText doesn't create. An earlier fault.txt is
    // overwritten.
    try
    {
        var file = Path.Combine(StartOptions.From(call).Data ?? DataFolder.UsualPath(), "fault.txt");
        File.WriteAllText(file, fault.ToString());
        return $"The details are in {file}.";
    }
    catch (Exception e) when (e is StorageException or IOException or UnauthorizedAccessException)
    {
        return $"The details can't be written to a file: {e.Message}";
    }
}

static int Fail(string sentence, int exitCode)
{
    Terminal.Remark(sentence);
    return exitCode;
}
