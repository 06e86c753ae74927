using System.CommandLine;
using Dornapel.Game;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Desktop;

/// <summary>What every command can be told.</summary>
/// <param name="Data">The folder for the player's data; null is the system's usual place.</param>
/// <param name="IsTester">Shows what only testers see.</param>
/// <param name="Log">Written to the terminal when asked for.</param>
internal sealed record StartOptions(string? Data, bool IsTester, Log Log)
{
    private static readonly Option<string?> data = new("--data")
    {
        Description = "Keep the player's data in this folder.",
        HelpName = "DIR",
        Recursive = true,
    };

    private static readonly Option<bool> tester = new("--tester")
    {
        Description = "Show what only testers see. DORNAPEL_TESTER=1 does the same.",
        Recursive = true,
    };

    private static readonly Option<bool> log = new("--log") { Description = "Say in the terminal what happens.", Recursive = true };

    public static void AddTo(Command program)
    {
        program.Add(data);
        program.Add(tester);
        program.Add(log);
    }

    public static StartOptions From(ParseResult call) => new(
        call.GetValue(data),
        call.GetValue(tester) || Environment.GetEnvironmentVariable("DORNAPEL_TESTER") == "1",
        call.GetValue(log) ? new Log((level, line) => Console.Error.WriteLine($"{level}: {line}")) : Log.Silent);

    /// <summary>For a game that plays for real: the player's data is stored, and the day is the machine's.</summary>
    public GameOptions ForGame(DataFolder playerData)
    {
        var time = new MachineTime();
        return ForGame() with { Data = playerData, MachineTime = () => time.Now };
    }

    /// <summary>For a game that leaves nothing behind.</summary>
    public GameOptions ForGame()
    {
        var assets = AssetFolder.Find();
        return new()
        {
            Log = Log,
            IsTester = IsTester,
            ReadData = name => Path.Combine(assets, "data", name) is var path && File.Exists(path) ? File.ReadAllText(path) : null,
        };
    }
}
