namespace Dornapel.Server;

/// <summary>
/// The quota of one player, or of all callers at one address. It applies to all their connections together, and reconnecting doesn't
/// renew it. Calls beyond it are not refused, but answered later.
/// </summary>
/// <param name="share">The size of this quota, as a multiple of the limits of one player.</param>
internal sealed class Quota(Limits limits, double share)
{
    private const int CallsPerSecondOfOneSlot = 500;

    // The amounts of data, time and network reads that cost as much as one call, and the price of a write in calls.
    private const double BytesOfOneCall = 4096;
    private const double SecondsOfOneCall = 0.005;
    private const double ReadsOfOneCall = 5;
    private const double CallsOfOneWrite = 0.25;

    private const double ReadsOwedByOneConnection = 10;

    /// <summary>The connections that use this quota now.</summary>
    public HashSet<ConnectionLimiter.AcceptedConnection> Connections { get; } = [];

    /// <summary>Whether the quota is unused, and can be forgotten.</summary>
    public bool OwesNothing => calls.IsFull && networkReads.IsFull;

    /// <summary>The size of the data that waits on the connections, in either direction.</summary>
    public long Waiting => Interlocked.Read(ref waiting);

    /// <summary>Whether more data waits than the limit allows.</summary>
    public bool HasTooMuchWaiting => Waiting > limits.UnsentBytes * share;

    /// <summary>Whether the followed documents exceed the limit, so that the player can't listen to another query.</summary>
    public bool FollowsTooMuch => Interlocked.Read(ref followed) > limits.FollowedBytes * share;

    private readonly Budget calls = new(limits.CallsPerSecond * share, limits.CallsAtOnce * share);

    // Reading takes the server's time, whether or not the data is a call, so every read is charged. Without waiting, an address may make
    // only as many reads as one player. The debt is limited to what open connections can owe, so that nobody pays for closed ones.
    private readonly Budget networkReads = new(
        limits.CallsPerSecond * share * ReadsOfOneCall, limits.CallsAtOnce * ReadsOfOneCall,
        maxOwed: limits.ConnectionsOfOneAddress * ReadsOwedByOneConnection);

    // Each call occupies a slot while it is answered. There are only a few, so that nobody else waits long behind this quota's calls.
    private readonly SemaphoreSlim slots = new((int)Math.Clamp(limits.CallsPerSecond * share / CallsPerSecondOfOneSlot, 1, 100_000));
    private long followed;
    private long waiting;

    /// <summary>Waits for a slot, and until all debt is paid. <see cref="Pay"/> frees the slot.</summary>
    public async Task Enter(CancellationToken cancel)
    {
        await slots.WaitAsync(cancel);
        try
        {
            // Spending nothing only asks how long the debt will last.
            var debt = calls.Spend(0);
            while (debt > TimeSpan.Zero)
            {
                await Task.Delay(debt, cancel);
                debt = calls.Spend(0);
            }
        }
        catch
        {
            slots.Release();
            throw;
        }
    }

    /// <summary>Charges a call. Large and slow calls cost more.</summary>
    public void Pay(int writes, long bytes, TimeSpan work)
    {
        calls.Spend(1 + writes * CallsOfOneWrite + bytes / BytesOfOneCall + work.TotalSeconds / SecondsOfOneCall);
        slots.Release();
    }

    /// <summary>Returns how long to wait before reading. A negative time is unused credit.</summary>
    public TimeSpan PayReads(int count) => networkReads.Spend(count);

    public void AddFollowedBytes(long change) => Interlocked.Add(ref followed, change);

    public void AddWaitingBytes(long change) => Interlocked.Add(ref waiting, change);
}
