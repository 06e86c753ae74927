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

/// <summary>What every command can be told.</summary>
/// <param name="Data">The folder for the player's data; null is the system's usual place.</param>
/// <param name="IsTester">Shows what only testers see.</param>
/// <param name="SceneName">Shows this small scene in the place of the game.</param>
/// <param name="Level">Opens this level in the place of the game: a number, or a file.</param>
/// <param name="GivenSeed">The same seed gives the same sweets and the same luck.</param>
/// <param name="Now">The game believes that it starts at this moment.</param>
/// <param name="Log">Written to the terminal when asked for.</param>
internal sealed record StartOptions(string? Data, bool IsTester, string? SceneName, string? Level, ulong? GivenSeed, DateTime? Now, Log Log)
{
    public required CloudOptions Cloud { get; init; }

    /// <summary>The shortcut that the home acts on.</summary>
    public string? Open { get; init; }

    /// <summary>In the place of a scene's name, for ./play shot.</summary>
    public const string AllScenes = "all";

    public static SortedDictionary<string, Func<SmallScene>> Scenes =>
        SmallScene.In(typeof(SmallScene).Assembly, typeof(GameRoot).Assembly);

    /// <summary>For what has to be repeatable without being asked.</summary>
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
        Description = "Show one element or dialog by itself; F1 leads through it. ./play shot DIR --scene all draws them all.",
        HelpName = "NAME",
        Recursive = true,
        CustomParser = given =>
        {
            var name = given.Tokens[0].Value;
            if (name == AllScenes || Scenes.ContainsKey(name)) return name;
            given.AddError($"There is no scene {name}; there are {string.Join(", ", Scenes.Keys)}.");
            return null;
        },
    };

    private static readonly Option<string?> level = new("--level")
    {
        Description = "Open a level: its number, or its file.",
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
        Description = "For testers: start at this moment, as in 2027-03-01T12:00Z.",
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
        Description = "Go straight there, also in a game that runs already.",
        Recursive = true,
    }.AcceptOnlyFromAmong([.. ShortcutsData.All.Select(shortcut => shortcut.shortcutID)]);

    /// <summary>The commands that do something with --level. The game itself is one.</summary>
    private static readonly string[] ForLevels = ["check", "drive", "edit", "hear", "shot", "simulate"];

    private static readonly Option<bool> log = new("--log") { Description = "Say in the terminal what happens.", Recursive = true };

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
        foreach (var command in program.Subcommands.SelectMany(command => command.Subcommands.Prepend(command)))
        {
            if (ForLevels.Contains(command.Name)) continue;
            command.Validators.Add(given =>
            {
                if (NamesLevel(given)) given.AddError($"{command.Name} doesn't take --level.");
            });
        }
    }

    /// <summary>Whether --level is given.</summary>
    public static bool NamesLevel(CommandResult given) => given.GetResult(level) is not null;

    public static StartOptions From(ParseResult call) => new(
        call.GetValue(data),
        call.GetValue(tester) || Environment.GetEnvironmentVariable("DORNAPEL_TESTER") == "1",
        call.GetValue(scene),
        call.GetValue(level),
        call.GetValue(seed),
        call.GetValue(now),
        call.GetValue(log) ? new Log((level, line) => Terminal.Remark($"{level}: {line}")) : Log.Silent)
    {
        Cloud = CloudOptions.From(call),
        Open = call.GetValue(open),
    };

    /// <summary>For a game that plays for real: the player's data is stored, and the day is the machine's.</summary>
    public GameOptions ForGame(DataFolder? playerData)
    {
        var time = new MachineTime();
        var start = time.Now;
        var shift = (Now ?? start) - start;
        var game = ForGame() with { Data = playerData, MachineTime = () => time.Now + shift, Seed = GivenSeed ?? (ulong)start.Ticks };
        return Cloud.ApplyTo(game);
    }

    /// <summary>For a game that leaves nothing behind.</summary>
    public GameOptions ForGame()
    {
        var assets = new AssetFiles(AssetFolder.Find());
        return new()
        {
            Log = Log,
            IsTester = IsTester,
            Seed = Seed,
            Open = Open,
            MachineTime = Now is { } moment ? () => moment : null,
            ReadData = name => assets.ReadIfThere($"data/{name}"),
        };
    }

    /// <summary>Puts on the stage what was asked for: a small scene, one level, or else the game.</summary>
    /// <returns>The small scene, if it is one.</returns>
    public SmallScene? OpenIn(Session session)
    {
        var small = SceneName is null ? null : Scenes[SceneName]();
        if (small is not null) small.Open(session.Stage, session.Input);
        else if (Level is null) session.Start(Features.All());
        else session.Open(LevelFolder.Read(Level, session.Game.Log), LevelFolder.Find(Level).Number, Seed);
        return small;
    }
}
