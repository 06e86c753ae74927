namespace Dornapel.Server;

/// <summary>
/// What one player costs, over all of his links and also when he comes back; or all players behind one address. Who has spent more
/// than he has is not refused, but served later.
/// </summary>
/// <param name="share">As many times what one player may cost.</param>
internal sealed class Purse(Limits limits, double share)
{
    private const int CallsPerSecondOfOneTurn = 500;
    private const double BytesOfOneCall = 4096;
    private const double SecondsOfOneCall = 0.005;
    private const double CallsOfOneWrite = 0.25;
    private const double ReadingsOfOneCall = 5;
    private const double ReadingsOwedByOneLink = 10;

    /// <summary>The links that pay from it now.</summary>
    public HashSet<Doorman.Pass> Links { get; } = [];

    /// <summary>Nothing is owed, and nothing would be forgotten with it.</summary>
    public bool IsFull => calls.IsFull && readings.IsFull;

    /// <summary>What waits on his links, in either direction.</summary>
    public long Waiting => Interlocked.Read(ref waiting);

    /// <summary>More waits than may.</summary>
    public bool KeepsTooMuch => Waiting > limits.UnsentBytes * share;

    /// <summary>No more queries may be listened to.</summary>
    public bool FollowsTooMuch => Interlocked.Read(ref followed) > limits.FollowedBytes * share;

    private readonly Budget calls = new(limits.CallsPerSecond * share, limits.CallsAtOnce * share);

    // Nobody has more of these at once than a player: whatever comes in is work before it is known whether it is a call.
    // And a link that stays waits until its own are paid. What is owed beyond that is owed by those who have gone: whoever opens and
    // closes connections has had his work done, and would only leave the waiting to the others of his address.
    private readonly Budget readings = new(
        limits.CallsPerSecond * share * ReadingsOfOneCall, limits.CallsAtOnce * ReadingsOfOneCall,
        mostOwed: limits.ConnectionsOfOneAddress * ReadingsOwedByOneLink);

    // So few at a time that nobody else waits long behind them.
    private readonly SemaphoreSlim turns = new((int)Math.Clamp(limits.CallsPerSecond * share / CallsPerSecondOfOneTurn, 1, 100_000));
    private long followed;
    private long waiting;

    /// <summary>Ends when all is paid and there is a free turn, which <see cref="Pay"/> gives back.</summary>
    public async Task Enter(CancellationToken cancel)
    {
        await turns.WaitAsync(cancel);
        try
        {
            while (calls.Spend(0) is var debt && debt > TimeSpan.Zero) await Task.Delay(debt, cancel);
        }
        catch
        {
            turns.Release();
            throw;
        }
    }

    /// <summary>Each call uses up a share of a second, and a larger one when it has kept the server busy.</summary>
    public void Pay(int writes, long bytes, TimeSpan work)
    {
        calls.Spend(1 + writes * CallsOfOneWrite + bytes / BytesOfOneCall + work.TotalSeconds / SecondsOfOneCall);
        turns.Release();
    }

    /// <summary>Answers how long to wait before it is read.</summary>
    public TimeSpan PayReadings(int count) => readings.Spend(count);

    public void CountFollowed(long more) => Interlocked.Add(ref followed, more);

    public void CountWaiting(long more) => Interlocked.Add(ref waiting, more);
}
