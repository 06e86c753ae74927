using System.CommandLine;
using System.CommandLine.Parsing;
using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.Play;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Desktop;

/// <summary>The options that all commands share.</summary>
/// <param name="Data">The folder for the player's data. Null is the system's usual place.</param>
/// <param name="IsTester">Whether to show the testers' tools.</param>
/// <param name="SceneName">The small scene to show instead of the game.</param>
/// <param name="Level">The level to open instead of the game: a number, or a file.</param>
/// <param name="GivenSeed">The same seed gives the same sweets and the same luck.</param>
/// <param name="Now">The time at which the game believes it starts.</param>
/// <param name="Log">Written to the terminal with --log.</param>
internal sealed record StartOptions(string? Data, bool IsTester, string? SceneName, string? Level, ulong? GivenSeed, DateTime? Now, Log Log)
{
    public required CloudOptions Cloud { get; init; }

    /// <summary>The part of the game to open on the home screen.</summary>
    public string? Open { get; init; }

    /// <summary>Stands for all scenes in ./play shot.</summary>
    public const string AllScenes = "all";

    public static SortedDictionary<string, Func<SmallScene>> Scenes =>
        SmallScene.In(typeof(SmallScene).Assembly, typeof(GameRoot).Assembly);

    /// <summary>The seed for commands whose results must be repeatable.</summary>
    public ulong Seed => GivenSeed ?? 1;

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

    private static readonly Option<string?> scene = new("--scene")
    {
        Description = "Show one element or panel by itself. F1 runs its steps. ./play shot DIR --scene all draws all of them.",
        HelpName = "NAME",
        Recursive = true,
        CustomParser = given =>
        {
            var name = given.Tokens[0].Value;
            if (name == AllScenes || Scenes.ContainsKey(name)) return name;
            given.AddError($"There is no scene {name}. The scenes are {string.Join(", ", Scenes.Keys)}.");
            return null;
        },
    };

    private static readonly Option<string?> level = new("--level")
    {
        Description = "Open a level, by its number or its file.",
        HelpName = "LEVEL",
        Recursive = true,
    };

    private static readonly Option<ulong?> seed = new("--seed")
    {
        Description = "The same seed gives the same sweets and the same luck.",
        HelpName = "N",
        Recursive = true,
    };

    private static readonly Option<DateTime?> now = new("--now")
    {
        Description = "For testers: start at this time, as in 2027-03-01T12:00Z.",
        HelpName = "TIME",
        Recursive = true,
        CustomParser = given =>
        {
            const DateTimeStyles universal = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
            if (DateTime.TryParse(given.Tokens[0].Value, CultureInfo.InvariantCulture, universal, out var time)) return time;
            given.AddError("--now takes a day and a time, as in 2027-03-01T12:00Z.");
            return null;
        },
    };

    private static readonly Option<string?> open = new Option<string?>("--open")
    {
        Description = "Open this part of the game, even if the game is already running.",
        Recursive = true,
    }.AcceptOnlyFromAmong([.. ShortcutsData.All.Select(shortcut => shortcut.shortcutID)]);

    /// <summary>The commands that use --level, besides the game itself.</summary>
    private static readonly string[] ForLevels = ["check", "drive", "edit", "hear", "shot", "simulate"];

    private static readonly Option<bool> log = new("--log") { Description = "Write the log to the terminal.", Recursive = true };

    public static void AddTo(Command program)
    {
        program.Add(data);
        program.Add(tester);
        program.Add(scene);
        program.Add(level);
        program.Add(seed);
        program.Add(now);
        program.Add(open);
        program.Add(log);
        CloudOptions.AddTo(program);
        foreach (var command in program.Subcommands.Append(program).Where(command => command.Name != "shot"))
        {
            command.Validators.Add(given =>
            {
                if (given.GetResult(scene)?.Tokens is [{ Value: AllScenes }]) given.AddError("Only ./play shot DIR takes --scene all.");
            });
        }
        // All commands and their own subcommands, but not the game itself, which takes --level.
        foreach (var command in program.Subcommands.SelectMany(command => command.Subcommands.Prepend(command)))
        {
            if (ForLevels.Contains(command.Name)) continue;
            command.Validators.Add(given =>
            {
                if (NamesLevel(given)) given.AddError($"{command.Name} doesn't take --level.");
            });
        }
    }

    public static bool NamesLevel(CommandResult given) => given.GetResult(level) is not null;

    public static StartOptions From(ParseResult call) => new(
        call.GetValue(data),
        call.GetValue(tester) || Environment.GetEnvironmentVariable("DORNAPEL_TESTER") == "1",
        call.GetValue(scene),
        call.GetValue(level),
        call.GetValue(seed),
        call.GetValue(now),
        call.GetValue(log) ? new Log((severity, line) => Terminal.Remark($"{severity}: {line}")) : Log.Silent)
    {
        Cloud = CloudOptions.From(call),
        Open = call.GetValue(open),
    };

    /// <summary>Returns the options of a real game, which uses the device's date and the documents that players share.</summary>
    /// <param name="playerData">The folder that stores the player's data. Null stores nothing.</param>
    /// <param name="isDriven">Whether a script plays instead of a person.</param>
    public GameOptions ForGame(DataFolder? playerData, bool isDriven = false)
    {
        var time = new DeviceTime();
        var start = time.Now;
        var shift = (Now ?? start) - start;
        // Starts from the options that the overload below returns, for a game that stores nothing.
        var game = ForGame() with { Data = playerData, DeviceTime = () => time.Now + shift, Seed = GivenSeed ?? (ulong)start.Ticks };
        return Cloud.ApplyTo(game, isDriven);
    }

    /// <summary>Returns the options of a game that stores and shares nothing.</summary>
    public GameOptions ForGame()
    {
        var assets = new AssetFiles(AssetFolder.Find());
        return new()
        {
            Log = Log,
            IsTester = IsTester,
            Seed = Seed,
            Open = Open,
            DeviceTime = Now is { } moment ? () => moment : null,
            ReadData = name => assets.ReadIfThere($"data/{name}"),
        };
    }

    /// <summary>Opens a small scene, one level, or else the game.</summary>
    /// <returns>The small scene, if there is one.</returns>
    public SmallScene? OpenIn(Session session)
    {
        var small = SceneName is null ? null : Scenes[SceneName]();
        if (small is not null) small.Open(session.Stage, session.Input);
        else if (Level is null) session.Start(Features.All());
        else session.Open(LevelFolder.Read(Level, session.Game.Log), LevelFolder.Find(Level).Number, Seed);
        return small;
    }
}
