using System.Diagnostics;

namespace Dornapel.Platform.Online;

/// <summary>So much may be spent a second, and after a quiet time so much at once. Who has spent more waits until it is paid.</summary>
/// <param name="mostOwed">Nobody waits for more than this.</param>
public sealed class Budget(double perSecond, double atOnce, double mostOwed = double.PositiveInfinity)
{
    /// <summary>Nothing has been spent for so long that all is there again.</summary>
    public bool IsFull
    {
        get
        {
            lock (gate) return paidUntil <= Now - secondsAtOnce;
        }
    }

    private static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    private readonly Lock gate = new();
    private readonly double secondsAtOnce = atOnce / perSecond;
    private double paidUntil = double.NegativeInfinity;

    /// <summary>Answers how long it takes until all is paid; below zero when there is something left.</summary>
    public TimeSpan Spend(double amount)
    {
        lock (gate)
        {
            var now = Now;
            paidUntil = Math.Min(Math.Max(paidUntil, now - secondsAtOnce) + amount / perSecond, now + mostOwed / perSecond);
            return TimeSpan.FromSeconds(paidUntil - now);
        }
    }
}
