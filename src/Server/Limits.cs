namespace Dornapel.Server;

/// <summary>The server's limits for its callers. Too many calls are not refused, but answered more slowly.</summary>
public sealed record Limits
{
    public int Connections { get; init; } = 50_000;

    /// <summary>The maximum number of connections from one address, which all players in a school may share.</summary>
    public int ConnectionsOfOneAddress { get; init; } = 300;

    /// <summary>
    /// The number of calls that one player can make in a second, on all connections together. A call counts once more for every 4 KB that
    /// it sends, reads or changes, and for every 5 ms of the server's time.
    /// </summary>
    public int CallsPerSecond { get; init; } = 50;

    /// <summary>The number of calls that a player can make at once after a pause. A game makes many when it starts.</summary>
    public int CallsAtOnce { get; init; } = 1000;

    /// <summary>The limit for all calls from one address, as a multiple of the limit for one player.</summary>
    public int BusyPlayersOfOneAddress { get; init; } = 20;

    public int SignInsOfOneAddressPerMinute { get; init; } = 60;

    /// <summary>
    /// The maximum size of the data that waits on one player's connections: calls that are incomplete or unanswered, and messages that the
    /// game has not read.
    /// </summary>
    public int UnsentBytes { get; init; } = 16 << 20;

    /// <summary>
    /// The maximum memory for all connections and the data that waits on them. By default a third of the server's memory.
    /// </summary>
    public long WaitingBytes { get; init; } = GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / 3;

    /// <summary>The maximum size of the documents that one player's queries follow. A game follows less than 2 MB.</summary>
    public int FollowedBytes { get; init; } = 16 << 20;

    /// <summary>
    /// The time-out for a greeting, for the rest of a message, and for a heartbeat. It is also the time between heartbeats.
    /// </summary>
    public int SecondsToAnswer { get; init; } = 15;
}
