using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Game;

/// <summary>
/// The options of one run of the game. The defaults suit a test: nothing is stored, and the calendar starts at a fixed moment and follows
/// the clocks.
/// </summary>
public sealed record GameOptions
{
    public static readonly DateTime FirstDayOfTests = new(2025, 1, 6, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>The folder of the player's data, or null to keep it in memory.</summary>
    public DataFolder? Data { get; init; }

    public Log Log { get; init; } = Log.Silent;

    /// <summary>The clocks of an existing stage, or null to create new ones.</summary>
    public Clocks? Clocks { get; init; }

    /// <summary>Returns the device's time in UTC. If null, the time starts at <see cref="FirstDayOfTests"/>.</summary>
    public Func<DateTime>? DeviceTime { get; init; }

    /// <summary>A more reliable source of the time than the device. Null asks the server, if the game has one.</summary>
    public Func<Task<DateTime>>? TimeServer { get; init; }

    /// <summary>Stores the documents that players share. Null keeps them in memory for this run.</summary>
    public ICloudHost? CloudHost { get; init; }

    /// <summary>The key of the local account. If null, the one in the data folder is used.</summary>
    public string? AccountKey { get; init; }

    /// <summary>The key by which a server recognises its staff.</summary>
    public string? StaffKey { get; init; }

    /// <summary>Starts the online services. The default does nothing, because services on this device are always ready.</summary>
    public Func<Task> StartCloud { get; init; } = () => Task.CompletedTask;

    /// <summary>Returns the text of a designer's data file by its name, or null if there is none.</summary>
    public Func<string, string?> ReadData { get; init; } = _ => null;

    /// <summary>The browser, the desktop's notices, the web, and the system's languages.</summary>
    public OutsideWorld Outside { get; init; } = new();

    /// <summary>The release of the game, such as 1.2.0.</summary>
    public string Version { get; init; } = GameUtilities.Version;

    /// <summary>Reads the current state of the device.</summary>
    public Func<Machine> ReadDevice { get; init; } = Machine.Read;

    /// <summary>Returns the free bytes on the disk of a folder.</summary>
    public Func<string, long> ReadFreeSpace { get; init; } = FreeSpaceOf;

    /// <summary>The seed for everything random in this run, through <see cref="GameRoot.DiceFor"/>.</summary>
    public ulong Seed { get; init; } = 1;

    /// <summary>The shortcut that started the game: "shop", "level" or "reward".</summary>
    public string? Open { get; init; }

    /// <summary>Opens the system's settings for the clock. Returns false if it can't.</summary>
    public Func<bool> OpenDateSettings { get; init; } = () => false;

    public bool IsTester { get; init; }

    /// <summary>Whether nobody is watching. Then the game doesn't wait until its pictures are drawn.</summary>
    public bool IsUnattended { get; init; }

    /// <summary>The keys that encrypt the player's data.</summary>
    public StoreKeys StoreKeys { get; init; } = new();

    // A folder that doesn't exist yet will be on the same disk as its parent.
    private static long FreeSpaceOf(string folder)
    {
        var parent = Path.GetDirectoryName(Path.GetFullPath(folder));
        if (!Directory.Exists(folder) && parent is not null) return FreeSpaceOf(parent);
        return new DriveInfo(folder).AvailableFreeSpace;
    }
}
