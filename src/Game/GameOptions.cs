using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Game;

/// <summary>What a run of the game is told from outside. Left as they are, the options give a game for a test: nothing is
/// stored, and its day begins at a fixed moment and passes with the clocks.</summary>
public sealed record GameOptions
{
    public static readonly DateTime FirstDayOfTests = new(2025, 1, 6, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Where the player's data lives; null: in memory.</summary>
    public DataFolder? Data { get; init; }

    public Log Log { get; init; } = Log.Silent;

    /// <summary>Those of a stage that stands already; null: the game has its own.</summary>
    public Clocks? Clocks { get; init; }

    /// <summary>The machine's universal time.</summary>
    public Func<DateTime>? MachineTime { get; init; }

    /// <summary>Knows the time better than the machine; null: the server, if the game has one.</summary>
    public Func<Task<DateTime>>? TimeServer { get; init; }

    /// <summary>Where the documents are that players share; null: in memory, for this run alone.</summary>
    public ICloudHost? CloudHost { get; init; }

    /// <summary>The key of the local account; null: the installation's own.</summary>
    public string? AccountKey { get; init; }

    /// <summary>What a server knows its staff by.</summary>
    public string? StaffKey { get; init; }

    /// <summary>Makes the online services ready. Those on this machine are ready at once.</summary>
    public Func<Task> StartCloud { get; init; } = () => Task.CompletedTask;

    /// <summary>The text of a designer's data file, by its name; null when there is none.</summary>
    public Func<string, string?> ReadData { get; init; } = _ => null;

    /// <summary>The browser, the desktop's notices, the web, and the system's languages.</summary>
    public OutsideWorld Outside { get; init; } = new();

    /// <summary>Which release of the game this is, as in 1.2.0.</summary>
    public string Version { get; init; } = GameUtilities.Version;

    /// <summary>The computer as it is right now.</summary>
    public Func<Machine> ReadMachine { get; init; } = Machine.Read;

    /// <summary>The bytes that the disk of a folder has free.</summary>
    public Func<string, long> ReadFreeSpace { get; init; } = FreeSpaceOf;

    /// <summary>All chance of a run comes from this number, through <see cref="GameRoot.DiceFor"/>.</summary>
    public ulong Seed { get; init; } = 1;

    /// <summary>The shortcut by which the game was started: "shop", "level" or "reward".</summary>
    public string? Open { get; init; }

    /// <summary>Leads the player to where the computer's clock is set, and says whether it could.</summary>
    public Func<bool> OpenDateSettings { get; init; } = () => false;

    public bool IsTester { get; init; }

    /// <summary>Nobody looks on: nothing waits for a picture.</summary>
    public bool IsUnattended { get; init; }

    public StoreKeys StoreKeys { get; init; } = new();

    // A folder that is yet to be made will lie on the disk of the one above it.
    private static long FreeSpaceOf(string folder) =>
        !Directory.Exists(folder) && Path.GetDirectoryName(Path.GetFullPath(folder)) is { } above ? FreeSpaceOf(above)
        : new DriveInfo(folder).AvailableFreeSpace;
}
