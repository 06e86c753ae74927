using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game;

/// <summary>What a run of the game is told from outside. Left as they are, the options give a game for a test: nothing is
/// stored, and its day begins at a fixed moment and passes with the clocks.</summary>
public sealed record GameOptions
{
    /// <summary>Where the player's data lives; null: in memory.</summary>
    public DataFolder? Data { get; init; }

    public Log Log { get; init; } = Log.Silent;

    /// <summary>The machine's universal time.</summary>
    public Func<DateTime>? MachineTime { get; init; }

    public bool IsTester { get; init; }

    public StoreKeys StoreKeys { get; init; } = new();
}
