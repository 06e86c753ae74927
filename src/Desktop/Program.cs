using System.CommandLine;
using Dornapel.Desktop;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Window;

var program = new RootCommand("Dornapel: swap sweets, bake, and make an old bakery shine. Without a command the game starts.")
{
    BoardCommand.Create(),
    PlayerCommand.Create(),
    ShotCommand.Create(),
};
StartOptions.AddTo(program);
program.SetAction(input => PlayCommand.Run(StartOptions.From(input)));

var call = program.Parse(args);
if (call.Errors is [var wrong, ..]) return Fail($"{wrong.Message} ./play --help lists what can be asked for.", 1);
try
{
    return call.Invoke(new InvocationConfiguration { EnableDefaultExceptionHandler = false });
}
catch (NoDisplayException none)
{
    return Fail($"{none.Message} ./play shot OUT.png draws a picture without one.", 2);
}
catch (Exception fault) when (fault is StorageException or IOException or UnauthorizedAccessException)
{
    return Fail(fault.Message, 1);
}

static int Fail(string sentence, int code)
{
    Console.Error.WriteLine(sentence);
    return code;
}
