using System.Diagnostics;

namespace Dornapel.Platform.Online;

/// <summary>One call while it is being answered: whether anybody still waits for it, and what it has cost so far.</summary>
public sealed class Errand(CancellationToken hungUp = default)
{
    /// <summary>The time in which something was done for it. Waiting for others is not its fault.</summary>
    public TimeSpan Work => new(Interlocked.Read(ref work));

    /// <summary>Of the documents that had to be looked at: a few bytes can ask for many megabytes.</summary>
    public long Bytes { get; private set; }

    public bool IsGivenUp => hungUp.IsCancellationRequested;

    /// <summary>Far more than a game ever asks for with one call.</summary>
    internal const long MostBytes = 32 << 20;

    /// <summary>Of what one call writes. A document counts each time: two hundred small changes of a large one are much work.</summary>
    internal const long MostBytesWritten = 4 << 20;

    private long work;

    /// <exception cref="OperationCanceledException">Nobody waits for it any more.</exception>
    public void GoOn() => hungUp.ThrowIfCancellationRequested();

    /// <param name="began">A timestamp of the <see cref="Stopwatch"/>.</param>
    public void CountSince(long began) => Interlocked.Add(ref work, Stopwatch.GetElapsedTime(began).Ticks);

    /// <exception cref="TooMuch">It has looked at more than any call may.</exception>
    internal void CountLook(Document document)
    {
        Bytes += document.Size;
        if (Bytes > MostBytes) throw new TooMuch();
    }

    internal sealed class TooMuch : Exception;
}
