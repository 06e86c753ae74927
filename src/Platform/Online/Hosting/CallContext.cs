using System.Diagnostics;

namespace Dornapel.Platform.Online;

/// <summary>A call while it is being answered: whether the caller still waits for it, and its cost so far.</summary>
public sealed class CallContext(CancellationToken cancel = default)
{
    /// <summary>The time spent on the call itself, without waiting for others.</summary>
    public TimeSpan Work => new(Interlocked.Read(ref work));

    /// <summary>The size of all documents that the call had to read. Even a short call can ask for many megabytes.</summary>
    public long Bytes { get; private set; }

    public bool IsCancelled => cancel.IsCancellationRequested;

    /// <summary>The maximum size of the documents that one call may read: far more than a game ever reads with one call.</summary>
    internal const long MaxBytes = 32 << 20;

    /// <summary>
    /// The maximum size of the documents that one call may write. A document counts again for each change, because two hundred small
    /// changes of a large document are a lot of work.
    /// </summary>
    internal const long MaxBytesWritten = 4 << 20;

    private long work;

    /// <exception cref="OperationCanceledException">The caller no longer waits.</exception>
    public void ThrowIfCancelled() => cancel.ThrowIfCancellationRequested();

    /// <summary>Adds the time since <paramref name="began"/> to <see cref="Work"/>.</summary>
    /// <param name="began">A timestamp of the <see cref="Stopwatch"/>.</param>
    public void CountSince(long began) => Interlocked.Add(ref work, Stopwatch.GetElapsedTime(began).Ticks);

    /// <exception cref="TooMuch">The call has read more than any call may.</exception>
    internal void CountRead(Document document)
    {
        Bytes += document.Size;
        if (Bytes > MaxBytes) throw new TooMuch();
    }

    internal sealed class TooMuch : Exception;
}
