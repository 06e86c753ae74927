using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests;

/// <summary>
/// The whole game in the hands of a test, with a data folder of its own. It starts when it is first used; an error in its log
/// fails the test.
/// <code>
/// using var game = new DrivenGame { Level = 12 };
/// game.Drive("press Level; press Play; win").Kill().Drive("home").Expect(look => look.Level == 13);
/// </code>
/// </summary>
internal sealed class DrivenGame : IDisposable
{
    public ulong Seed { get; set; } = 1;

    public bool IsTester { get; init; }

    /// <summary>When the game first starts. Later starts go on from where the one before has ended.</summary>
    public DateTime Now { get => driver?.MachineTime ?? now; init => now = value; }

    /// <summary>The level that the player has reached.</summary>
    public int Level { get; init; } = 1;

    /// <summary>Gives the new player whatever else he has, before the first start.</summary>
    public Action<GameRoot>? Player { get; init; }

    /// <summary>Asked at every start.</summary>
    public Func<IEnumerable<IFeature>> Features { get; init; } = Dornapel.Game.Features.All;

    /// <summary>
    /// Texts in the place of the files of assets/data, by their names; null where the file is to be missing. For what designers often
    /// change, as the days of events, there are <see cref="TestFigures"/>.
    /// </summary>
    public Dictionary<string, string?> Data { get; } = [];

    /// <summary>It outlasts the starts. Games that are given the same one play together.</summary>
    public ICloudHost CloudHost { get => field ??= new TestCloud(); init; }

    /// <summary>Changes whatever else the game is told, at every start.</summary>
    public Func<GameOptions, GameOptions> Options { get; init; } = options => options;

    /// <summary>Errors that hold one of these texts are what the test is about, and don't fail it.</summary>
    public List<string> ExpectedErrors { get; } = [];

    /// <summary>Given one, the monkey remembers from start to start what it has pressed.</summary>
    public Dictionary<string, int>? PressedByMonkey { get; init; }

    /// <summary>Warnings and errors of all starts.</summary>
    public ConcurrentQueue<string> Log { get; } = [];

    /// <summary>What the steps have printed.</summary>
    public List<string> Said { get; } = [];

    /// <summary>The player's data folder.</summary>
    public string Folder => temp.PathOf("data");

    public Driver Driver => driver ??= Start();

    public GameApp App => Driver.Session.App;

    public GameRoot Game => App.Game;

    public SocialData Social => App.Find<SocialDataFeature>()!.Social;

    public Vexo_EventsStarterController Events => App.Find<EventsFeature>()!.Events!;

    public Look Look => Driver.Look();

    private string Killed => temp.PathOf("killed");

    private readonly TempFolder temp = new();
    private readonly AssetFiles assets = new(AssetFolder.Find());
    private DateTime now = GameOptions.FirstDayOfTests;
    private DataFolder? data;
    private Driver? driver;
    private ulong starts;

    public DrivenGame Drive(string steps)
    {
        Driver.Drive(steps);
        return this;
    }

    public DrivenGame Expect(Func<Look, bool> holds, [CallerArgumentExpression(nameof(holds))] string what = "")
    {
        var look = Look;
        Assert.True(holds(look), $"Not so: {what}\n{look}");
        return this;
    }

    public DrivenGame WaitUntil(
        Func<bool> isSo, double seconds = 10, [CallerArgumentExpression(nameof(isSo))] string what = "")
    {
        Driver.WaitUntil(isSo, what, seconds);
        return this;
    }

    /// <summary>Plays on until the task has ended.</summary>
    public T Await<T>(Task<T> task)
    {
        WaitUntil(() => task.IsCompleted);
        return task.Result;
    }

    /// <summary>Ends the game as a player does. Whatever is asked of it next starts it again.</summary>
    /// <param name="away">So much later.</param>
    public DrivenGame Quit(TimeSpan away = default)
    {
        now = Now + away;
        driver?.Dispose();
        data?.Dispose();
        driver = null;
        data = null;
        return this;
    }

    /// <summary>Pulls the plug: the folder stays as it is at this moment. Whatever is asked of the game next starts it again.</summary>
    /// <param name="away">So much later.</param>
    public DrivenGame Kill(TimeSpan away = default)
    {
        if (!Directory.Exists(Killed))
        {
            _ = Driver;
            DieHere();
        }
        // The dead send nothing.
        if (driver is not null) Game.Cloud.IsUnplugged = true;
        Quit(away);
        Directory.Delete(Folder, recursive: true);
        Directory.Move(Killed, Folder);
        return this;
    }

    /// <summary>For a moment in the middle of a step: the next <see cref="Kill"/> leaves the folder as it is now.</summary>
    public void DieHere() => Copy(Folder, Killed);

    public void Dispose()
    {
        Quit();
        temp.Dispose();
    }

    private Driver Start()
    {
        var log = new Log((level, line) =>
        {
            if (level >= LogLevel.Warning) Log.Enqueue(line);
        });
        data ??= new DataFolder(Folder, log);
        var options = Options(new()
        {
            Data = data,
            Log = log,
            CloudHost = CloudHost is TestCloud cloud ? cloud.At(() => Now) : CloudHost,
            Seed = Seed + (starts << 32),
            IsTester = IsTester,
            MachineTime = () => now,
            ReadData = name => Data.TryGetValue(name, out var text) ? text : TestFigures.Read(name) ?? assets.ReadIfThere($"data/{name}"),
        });
        if (starts++ == 0 && (Level > 1 || Player is not null))
        {
            using var before = new GameRoot(options);
            before.SPrefs.SetInt(DBKeys.Level, Level);
            Player?.Invoke(before);
        }
        var started = new Driver(
            options, session => session.Start(Features()), line => ExpectedErrors.Exists(line.Contains), PressedByMonkey);
        started.Said += Said.Add;
        return started;
    }

    private static void Copy(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (var folder in Directory.GetDirectories(from)) Copy(folder, Path.Combine(to, Path.GetFileName(folder)));
        // The lock and a database's shared memory die with their program, and what is half written in the background is never read.
        string[] passing = ["in-use", "-shm", ".new", ".new-journal"];
        foreach (var file in Directory.GetFiles(from).Where(file => !passing.Any(file.EndsWith)))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
    }
}
