using System.Diagnostics;
using System.IO.Pipelines;
using Microsoft.AspNetCore.Connections;

namespace Dornapel.Server;

/// <summary>
/// Charges each read from a connection before it takes place, whether the data are calls, requests, or anything else.
/// </summary>
/// <param name="maxDebtTime">
/// A connection that stays in debt for this long is closed. The server can't notice that a caller has left before it has read all of
/// their data.
/// </param>
internal sealed class ThrottledReader(ConnectionContext connection, TimeSpan maxDebtTime) : PipeReader, IDuplexPipe
{
    /// <summary>The connection that pays for the reads. Null while it is unknown for whom a proxy will send the next request.</summary>
    public ConnectionLimiter.AcceptedConnection? Payer { get; set; }

    public PipeReader Input => this;

    public PipeWriter Output => inner.Output;

    // A debt ends only with this much credit. Less may come from a wait that took too long on a busy computer.
    private static readonly TimeSpan MinCredit = TimeSpan.FromSeconds(1);

    private readonly IDuplexPipe inner = connection.Transport;
    private long? inDebtSince;

    public override ValueTask<ReadResult> ReadAsync(CancellationToken cancellationToken = default)
    {
        // A negative wait is credit. Without a payer, there is no debt.
        var wait = Payer?.PayReads(1) ?? -MinCredit;
        if (wait > TimeSpan.Zero) return ReadLater(wait, cancellationToken);
        var reading = inner.Input.ReadAsync(cancellationToken);
        var wasDataWaiting = reading.IsCompleted;
        if (wait <= -MinCredit || !wasDataWaiting) inDebtSince = null;
        return reading;
    }

    public override bool TryRead(out ReadResult result)
    {
        result = default;
        var wait = Payer?.PayReads(1) ?? TimeSpan.Zero;
        return wait <= TimeSpan.Zero && inner.Input.TryRead(out result);
    }

    public override void AdvanceTo(SequencePosition consumed) => inner.Input.AdvanceTo(consumed);

    public override void AdvanceTo(SequencePosition consumed, SequencePosition examined) => inner.Input.AdvanceTo(consumed, examined);

    public override void CancelPendingRead() => inner.Input.CancelPendingRead();

    public override void Complete(Exception? exception = null) => inner.Input.Complete(exception);

    private async ValueTask<ReadResult> ReadLater(TimeSpan wait, CancellationToken cancel)
    {
        // A closed connection ends the wait at once.
        await Task.Delay(wait, connection.ConnectionClosed).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        var reading = inner.Input.ReadAsync(cancel);
        var wasDataWaiting = reading.IsCompleted;
        if (wasDataWaiting) inDebtSince ??= Stopwatch.GetTimestamp();
        else inDebtSince = null;
        if (inDebtSince is { } since && Stopwatch.GetElapsedTime(since) > maxDebtTime) connection.Abort();
        return await reading;
    }
}
