using System.Diagnostics;
using System.IO.Pipelines;
using Microsoft.AspNetCore.Connections;

namespace Dornapel.Server;

/// <summary>
/// Stands between a connection and whoever reads from it. Each reading is paid for before it is done, so that it makes no difference
/// whether calls come in, requests, or what nobody has asked for.
/// </summary>
/// <param name="patience">
/// Who has sent more than he can pay for all that time is cut off: behind it all, nobody would hear that he has gone.
/// </param>
internal sealed class Toll(ConnectionContext connection, TimeSpan patience) : PipeReader, IDuplexPipe
{
    /// <summary>Null while nobody knows for whom a proxy will speak next.</summary>
    public Doorman.Pass? Payer { get; set; }

    public PipeReader Input => this;

    public PipeWriter Output => line.Output;

    // On a busy machine a wait may last too long by itself, and is then no sign that he has caught up.
    private static readonly TimeSpan Spare = TimeSpan.FromSeconds(1);

    private readonly IDuplexPipe line = connection.Transport;
    private long? behindSince;

    public override ValueTask<ReadResult> ReadAsync(CancellationToken cancellationToken = default)
    {
        var wait = Payer?.PayReadings(1) ?? -Spare;
        if (wait > TimeSpan.Zero) return ReadLater(wait, cancellationToken);
        var reading = line.Input.ReadAsync(cancellationToken);
        if (wait <= -Spare || !reading.IsCompleted) behindSince = null;
        return reading;
    }

    public override bool TryRead(out ReadResult result)
    {
        result = default;
        return !(Payer?.PayReadings(1) > TimeSpan.Zero) && line.Input.TryRead(out result);
    }

    public override void AdvanceTo(SequencePosition consumed) => line.Input.AdvanceTo(consumed);

    public override void AdvanceTo(SequencePosition consumed, SequencePosition examined) => line.Input.AdvanceTo(consumed, examined);

    public override void CancelPendingRead() => line.Input.CancelPendingRead();

    public override void Complete(Exception? exception = null) => line.Input.Complete(exception);

    private async ValueTask<ReadResult> ReadLater(TimeSpan wait, CancellationToken cancel)
    {
        // Who has hung up is done with at once.
        await Task.Delay(wait, connection.ConnectionClosed).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        var reading = line.Input.ReadAsync(cancel);
        behindSince = reading.IsCompleted ? behindSince ?? Stopwatch.GetTimestamp() : null;
        if (behindSince is { } since && Stopwatch.GetElapsedTime(since) > patience) connection.Abort();
        return await reading;
    }
}
