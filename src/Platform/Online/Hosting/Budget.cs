using System.Diagnostics;

namespace Dornapel.Platform.Online;

/// <summary>
/// A rate limit: an amount for each second, and a larger amount at once after a pause. Spending more costs waiting time.
/// </summary>
/// <param name="maxOwed">The largest possible debt. What is spent beyond it is forgotten.</param>
public sealed class Budget(double perSecond, double atOnce, double maxOwed = double.PositiveInfinity)
{
    /// <summary>Whether the whole amount is available, as after enough time without spending.</summary>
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
    // The time, on the clock of Now, at which the debt is paid. While it has passed, there is something left to spend.
    private double paidUntil = double.NegativeInfinity;

    /// <summary>Returns the time until the debt is paid; negative while there is something left to spend.</summary>
    public TimeSpan Spend(double amount)
    {
        lock (gate)
        {
            var now = Now;
            var unpaidFrom = Math.Max(paidUntil, now - secondsAtOnce);
            paidUntil = Math.Min(unpaidFrom + amount / perSecond, now + maxOwed / perSecond);
            return TimeSpan.FromSeconds(paidUntil - now);
        }
    }
}
