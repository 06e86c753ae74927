using System.Diagnostics;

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

    /// <summary>The links that pay from it now.</summary>
    public int Links { get; set; }

    /// <summary>Nothing is owed, and nothing would be forgotten with it.</summary>
    public bool IsFull
    {
        get
        {
            lock (gate) return paidUntil <= Now - Credit;
        }
    }

    /// <summary>No more queries may be listened to.</summary>
    public bool FollowsTooMuch => Interlocked.Read(ref followed) > limits.FollowedBytes * share;

    private static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    private double Credit => (double)limits.CallsAtOnce / limits.CallsPerSecond;

    private readonly Lock gate = new();

    // So few at a time that nobody else waits long behind them.
    private readonly SemaphoreSlim turns = new((int)Math.Clamp(limits.CallsPerSecond * share / CallsPerSecondOfOneTurn, 1, 100_000));
    private double paidUntil = double.NegativeInfinity;
    private long followed;
    private long unsent;

    /// <summary>Ends when all is paid and there is a free turn, which <see cref="Pay"/> gives back.</summary>
    public async Task Enter(CancellationToken cancel)
    {
        await turns.WaitAsync(cancel);
        try
        {
            while (Debt() is > 0 and var seconds) await Task.Delay(TimeSpan.FromSeconds(seconds), cancel);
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
        var calls = 1 + writes * CallsOfOneWrite + bytes / BytesOfOneCall + work.TotalSeconds / SecondsOfOneCall;
        lock (gate) paidUntil = Math.Max(paidUntil, Now - Credit) + calls / limits.CallsPerSecond / share;
        turns.Release();
    }

    public void CountFollowed(long more) => Interlocked.Add(ref followed, more);

    /// <summary>False when more would wait unread than may.</summary>
    public bool CountUnsent(long more) => Interlocked.Add(ref unsent, more) <= limits.UnsentBytes * share;

    private double Debt()
    {
        lock (gate) return paidUntil - Now;
    }
}
