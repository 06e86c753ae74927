using System.Diagnostics;

namespace Dornapel.Platform.Online;

/// <summary>
/// A rate limit: an amount for each second, and a larger amount at once after a pause. Whoever spends more has to wait.
/// </summary>
/// <param name="maxOwed">The largest possible debt. What is spent beyond it is forgotten.</param>
public sealed class Budget(double perSecond, double atOnce, double maxOwed = double.PositiveInfinity)
{
    /// <summary>Whether the whole amount is available, as after enough time without spending.</summary>
    public bool IsFull
    {
        get
        {
            lock (gate) return debtFreeAt <= Now - secondsToFill;
        }
    }

    private static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    private readonly Lock gate = new();
    private readonly double secondsToFill = atOnce / perSecond;
    // The value of Now at which the debt is paid. After that, the amount to spend grows.
    private double debtFreeAt = double.NegativeInfinity;

    /// <summary>Returns the time until the debt is paid; negative while there is something left to spend.</summary>
    public TimeSpan Spend(double amount)
    {
        lock (gate)
        {
            var now = Now;
            // However long the pause, no more than atOnce is saved up.
            var start = Math.Max(debtFreeAt, now - secondsToFill);
            debtFreeAt = Math.Min(start + amount / perSecond, now + maxOwed / perSecond);
            return TimeSpan.FromSeconds(debtFreeAt - now);
        }
    }
}
