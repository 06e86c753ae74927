namespace Dornapel.Server;

/// <summary>How much a server takes from anybody. Who calls too fast is not refused, but served more slowly.</summary>
public sealed record Limits
{
    public int Connections { get; init; } = 50_000;

    /// <summary>A school or a phone company may hide many players behind one address.</summary>
    public int ConnectionsOfOneAddress { get; init; } = 300;

    /// <summary>
    /// Of one player, on all his links. A call counts once more for every 4 KB that it sends, fetches or writes on, and for every
    /// 5 ms that it keeps the server busy.
    /// </summary>
    public int CallsPerSecond { get; init; } = 50;

    /// <summary>After a quiet time: a game that starts loads much at once.</summary>
    public int CallsAtOnce { get; init; } = 1000;

    /// <summary>All behind one address together may cost as much as so many who call without a pause.</summary>
    public int BusyPlayersOfOneAddress { get; init; } = 20;

    public int SignInsOfOneAddressPerMinute { get; init; } = 60;

    /// <summary>Of what waits on a player's links: for him to read it, for its end, or for its answer.</summary>
    public int UnsentBytes { get; init; } = 16 << 20;

    /// <summary>The same for all together, with the connections themselves: a third of the memory that there is.</summary>
    public long WaitingBytes { get; init; } = GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / 3;

    /// <summary>Of the documents that a player's queries follow. A game follows less than 2 MB.</summary>
    public int FollowedBytes { get; init; } = 16 << 20;

    /// <summary>To say who calls, to end a message that has begun, and to answer the heartbeat, which comes as often.</summary>
    public int SecondsToAnswer { get; init; } = 15;
}
