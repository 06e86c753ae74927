using System.Diagnostics;

namespace Dornapel.Server;

/// <summary>So much may be spent a second, and after a quiet time so much at once. Who has spent more waits until it is paid.</summary>
internal sealed class Budget(double perSecond, double atOnce)
{
    public bool IsFull
    {
        get
        {
            lock (gate) return paidUntil <= Earliest;
        }
    }

    private double Earliest => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency - atOnce / perSecond;

    private readonly Lock gate = new();
    private double paidUntil = double.NegativeInfinity;

    /// <summary>Answers how long it takes until all is paid; below zero when there is something left.</summary>
    public TimeSpan Spend(double amount)
    {
        lock (gate)
        {
            var earliest = Earliest;
            paidUntil = Math.Max(paidUntil, earliest) + amount / perSecond;
            return TimeSpan.FromSeconds(paidUntil - earliest - atOnce / perSecond);
        }
    }
}
