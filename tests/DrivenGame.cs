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
/// The whole game, driven by a test, with a data folder of its own. It starts when it is first used. An error in its log fails the test.
/// <code>
/// using var game = new DrivenGame { Level = 12 };
/// game.Drive("press Level; press Play; win").Kill().Drive("home").Expect(look => look.Level == 13);
/// </code>
/// </summary>
internal sealed class DrivenGame : IDisposable
{
    public ulong Seed { get; set; } = 1;

    public bool IsTester { get; init; }

    /// <summary>The device's time. Set it for the first start. Each later start continues from the end of the previous one.</summary>
    public DateTime Now { get => driver?.DeviceTime ?? now; init => now = value; }

    /// <summary>The level that the player has reached.</summary>
    public int Level { get; init; } = 1;

    /// <summary>Called before the first start, to give the new player more than a level.</summary>
    public Action<GameRoot>? Player { get; init; }

    /// <summary>Called at every start.</summary>
    public Func<IEnumerable<IFeature>> Features { get; init; } = Dornapel.Game.Features.All;

    /// <summary>
    /// Texts that replace files of assets/data, by file name; null for a missing file. Figures that designers often change, such as the
    /// days of events, come from <see cref="TestFigures"/>.
    /// </summary>
    public Dictionary<string, string?> Data { get; } = [];

    /// <summary>The host remains the same across starts. Games with the same host play together.</summary>
    public ICloudHost CloudHost { get => field ??= new TestCloud(); init; }

    /// <summary>Changes further options of the game at every start.</summary>
    public Func<GameOptions, GameOptions> Options { get; init; } = options => options;

    /// <summary>Errors that contain one of these texts are expected, and don't fail the test.</summary>
    public List<string> ExpectedErrors { get; } = [];

    /// <summary>With this set, the monkey remembers from start to start what it has pressed.</summary>
    public Dictionary<string, int>? PressedByMonkey { get; init; }

    /// <summary>Warnings and errors of all starts.</summary>
    public ConcurrentQueue<string> Log { get; } = [];

    /// <summary>The output of the steps.</summary>
    public List<string> Said { get; } = [];

    /// <summary>The player's data folder.</summary>
    public string Folder => temp.PathOf("data");

    public Driver Driver => driver ??= Start();

    public GameApp App => Driver.Session.App;

    public GameRoot Game => App.Game;

    public SocialData Social => App.Find<SocialDataFeature>()!.Social;

    public Vexo_EventsStarterController Events => App.Find<EventsFeature>()!.Events!;

    public Look Look => Driver.Look();

    private string KilledFolder => temp.PathOf("killed");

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

    /// <summary>Runs the game until the task has ended.</summary>
    public T Await<T>(Task<T> task)
    {
        WaitUntil(() => task.IsCompleted);
        return task.Result;
    }

    /// <summary>Ends the game as a player does. The next use starts it again.</summary>
    /// <param name="away">The time until the next start.</param>
    public DrivenGame Quit(TimeSpan away = default)
    {
        now = Now + away;
        driver?.Dispose();
        data?.Dispose();
        driver = null;
        data = null;
        return this;
    }

    /// <summary>
    /// Kills the game: the folder stays as it is at this moment, or as it was at the last <see cref="DieHere"/>. The next use
    /// starts the game again.
    /// </summary>
    /// <param name="away">The time until the next start.</param>
    public DrivenGame Kill(TimeSpan away = default)
    {
        if (!Directory.Exists(KilledFolder))
        {
            driver ??= Start();
            DieHere();
        }
        // A killed game sends nothing.
        if (driver is not null) Game.Cloud.IsUnplugged = true;
        Quit(away);
        Directory.Delete(Folder, recursive: true);
        Directory.Move(KilledFolder, Folder);
        return this;
    }

    /// <summary>Called in the middle of a step: the next <see cref="Kill"/> leaves the folder as it is now.</summary>
    public void DieHere() => Copy(Folder, KilledFolder);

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
            // Each start rolls other dice.
            Seed = Seed + (starts << 32),
            IsTester = IsTester,
            // Only the time of the start: the driver advances it.
            DeviceTime = () => now,
            ReadData = name => Data.TryGetValue(name, out var text) ? text : TestFigures.Read(name) ?? assets.ReadIfThere($"data/{name}"),
        });
        var isFirstStart = starts == 0;
        starts++;
        if (isFirstStart && (Level > 1 || Player is not null))
        {
            // The new player's save, which the game then finds in its folder.
            using var newPlayer = new GameRoot(options);
            newPlayer.SPrefs.SetInt(DBKeys.Level, Level);
            Player?.Invoke(newPlayer);
        }
        var started = new Driver(
            options,
            open: session => session.Start(Features()),
            isExpected: line => ExpectedErrors.Exists(line.Contains),
            PressedByMonkey);
        started.Said += Said.Add;
        return started;
    }

    private static void Copy(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (var folder in Directory.GetDirectories(from)) Copy(folder, Path.Combine(to, Path.GetFileName(folder)));
        // The lock and a database's shared memory end with their program, and files half written in the background are never read.
        string[] skipped = ["in-use", "-shm", ".new", ".new-journal"];
        foreach (var file in Directory.GetFiles(from).Where(file => !skipped.Any(file.EndsWith)))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
    }
}
