namespace Dornapel.Server;

/// <summary>
/// The quota of one player, over all connections and also after reconnecting; or of all players behind one address. Calls beyond it are not
/// refused, but answered later.
/// </summary>
/// <param name="share">The size of this quota, as a multiple of the limits of one player.</param>
internal sealed class Quota(Limits limits, double share)
{
    private const int CallsPerSecondOfOneTurn = 500;
    private const double BytesOfOneCall = 4096;
    private const double SecondsOfOneCall = 0.005;
    private const double CallsOfOneWrite = 0.25;
    private const double ReadsOfOneCall = 5;
    private const double ReadsOwedByOneConnection = 10;

    /// <summary>The connections that use this quota now.</summary>
    public HashSet<ConnectionLimiter.AcceptedConnection> Connections { get; } = [];

    /// <summary>Whether nothing is owed, so that the quota can be forgotten.</summary>
    public bool IsFull => calls.IsFull && reads.IsFull;

    /// <summary>The size of the data that waits on the connections, in either direction.</summary>
    public long Waiting => Interlocked.Read(ref waiting);

    /// <summary>Whether more data waits than the limit allows.</summary>
    public bool HoldsTooMuch => Waiting > limits.UnsentBytes * share;

    /// <summary>Whether the followed documents exceed the limit, so that further queries to listen to are refused.</summary>
    public bool FollowsTooMuch => Interlocked.Read(ref followed) > limits.FollowedBytes * share;

    private readonly Budget calls = new(limits.CallsPerSecond * share, limits.CallsAtOnce * share);

    // The number of reads at once isn't multiplied by the share, because all incoming data is work, before it is known whether it is a
    // call. A connection that stays open has to wait for its own debt. Anything beyond that is owed by connections that have closed: their
    // work is already done, and only others at the address would have to wait for it.
    private readonly Budget reads = new(
        limits.CallsPerSecond * share * ReadsOfOneCall, limits.CallsAtOnce * ReadsOfOneCall,
        maxOwed: limits.ConnectionsOfOneAddress * ReadsOwedByOneConnection);

    // Only a few calls of this quota are answered at a time, so that nobody else waits long behind them.
    private readonly SemaphoreSlim turns = new((int)Math.Clamp(limits.CallsPerSecond * share / CallsPerSecondOfOneTurn, 1, 100_000));
    private long followed;
    private long waiting;

    /// <summary>Completes when all debt is paid and a turn is free. <see cref="Pay"/> returns the turn.</summary>
    public async Task Enter(CancellationToken cancel)
    {
        await turns.WaitAsync(cancel);
        try
        {
            var debt = calls.Spend(0);
            while (debt > TimeSpan.Zero)
            {
                await Task.Delay(debt, cancel);
                debt = calls.Spend(0);
            }
        }
        catch
        {
            turns.Release();
            throw;
        }
    }

    /// <summary>Charges a call. Large and slow calls cost more.</summary>
    public void Pay(int writes, long bytes, TimeSpan work)
    {
        calls.Spend(1 + writes * CallsOfOneWrite + bytes / BytesOfOneCall + work.TotalSeconds / SecondsOfOneCall);
        turns.Release();
    }

    /// <summary>Returns how long to wait before reading.</summary>
    public TimeSpan PayReads(int count) => reads.Spend(count);

    public void CountFollowed(long change) => Interlocked.Add(ref followed, change);

    public void CountWaiting(long change) => Interlocked.Add(ref waiting, change);
}
