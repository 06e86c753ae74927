using System.CommandLine;
using Dornapel.Game;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Desktop;

/// <summary>What every command can be told.</summary>
/// <param name="Data">The folder for the player's data; null is the system's usual place.</param>
/// <param name="IsTester">Shows what only testers see.</param>
/// <param name="Scene">Shows this small scene in the place of the game.</param>
/// <param name="Level">Opens this level in the place of the game: a number, or a file.</param>
/// <param name="Seed">The same seed gives that level the same sweets.</param>
/// <param name="Log">Written to the terminal when asked for.</param>
internal sealed record StartOptions(string? Data, bool IsTester, SmallScene? Scene, string? Level, ulong Seed, Log Log)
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

    private static readonly Option<SmallScene?> scene = new("--scene")
    {
        Description = "Show one element or dialog by itself; F1 leads through it.",
        HelpName = "NAME",
        Recursive = true,
        CustomParser = given =>
        {
            var scenes = SmallScene.In(typeof(SmallScene).Assembly, typeof(GameRoot).Assembly);
            if (scenes.TryGetValue(given.Tokens[0].Value, out var make)) return make();
            given.AddError($"There is no scene {given.Tokens[0].Value}; there are {string.Join(", ", scenes.Keys)}.");
            return null;
        },
    };

    private static readonly Option<string?> level = new("--level")
    {
        Description = "Open a level: its number, or its file.",
        HelpName = "LEVEL",
        Recursive = true,
    };

    private static readonly Option<ulong> seed = new("--seed")
    {
        Description = "The same seed gives a level the same sweets.",
        HelpName = "N",
        Recursive = true,
        DefaultValueFactory = _ => 1,
    };

    private static readonly Option<bool> log = new("--log") { Description = "Say in the terminal what happens.", Recursive = true };

    public static void AddTo(Command program)
    {
        program.Add(data);
        program.Add(tester);
        program.Add(scene);
        program.Add(level);
        program.Add(seed);
        program.Add(log);
    }

    public static StartOptions From(ParseResult call) => new(
        call.GetValue(data),
        call.GetValue(tester) || Environment.GetEnvironmentVariable("DORNAPEL_TESTER") == "1",
        call.GetValue(scene),
        call.GetValue(level),
        call.GetValue(seed),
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
        var assets = new AssetFiles(AssetFolder.Find());
        return new()
        {
            Log = Log,
            IsTester = IsTester,
            ReadData = name => assets.ReadIfThere($"data/{name}"),
        };
    }
}
