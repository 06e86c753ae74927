using System.Threading.Channels;

namespace Dornapel.Server;

/// <summary>
/// The messages that wait until a game reads them. Answers overtake news. No game relies on the order of the two. When a document
/// changes several times meanwhile, only its latest version is sent. So a slow connection still works, however often others change what
/// its player listens to.
/// </summary>
internal sealed class Outbox(ConnectionLimiter.AcceptedConnection accepted)
{
    private const int BytesOfEmptyNews = 100;

    private readonly Channel<Letter> letters = Channel.CreateUnboundedPrioritized<Letter>(new() { SingleReader = true });

    /// <summary>The unsent news by listener, with the memory that each takes.</summary>
    private readonly Dictionary<int, (Reply Whole, long Bytes)> news = [];

    private long lastNumber;

    /// <summary>Queues the answer to a call, and returns its size in bytes.</summary>
    public long Answer(Reply reply)
    {
        var message = Wire.Pack(reply);
        var isOpen = accepted.AddWaitingBytes(message.Length);
        var isQueued = isOpen && letters.Writer.TryWrite(new(Next(), message));
        if (!isQueued) accepted.AddWaitingBytes(-message.Length);
        return message.Length;
    }

    /// <summary>Queues news for a listener, joined to any that still waits, and returns the size of the new part in bytes.</summary>
    public long Tell(Reply added)
    {
        var bytes = BytesOf(added);
        var bytesSavedByJoining = 0L;
        var isOpen = accepted.AddWaitingBytes(bytes);
        if (!isOpen) return bytes;
        lock (news)
        {
            if (news.TryGetValue(added.Listener, out var earlier))
            {
                var whole = Join(earlier.Whole, added);
                news[added.Listener] = (whole, BytesOf(whole));
                bytesSavedByJoining = earlier.Bytes + bytes - BytesOf(whole);
            }
            else
            {
                news[added.Listener] = (added, bytes);
                letters.Writer.TryWrite(new(Next(), Answer: null, added.Listener));
            }
        }
        if (bytesSavedByJoining != 0) accepted.AddWaitingBytes(-bytesSavedByJoining);
        return bytes;
    }

    /// <summary>Returns false when no more messages will come.</summary>
    public ValueTask<bool> Wait() => letters.Reader.WaitToReadAsync(CancellationToken.None);

    /// <summary>Returns the next message, and the memory that it has taken until now.</summary>
    public (ChunkedBuffer Message, long Bytes)? Take()
    {
        if (!letters.Reader.TryRead(out var letter)) return null;
        if (letter.Answer is { } answer) return (answer, answer.Length);
        lock (news)
        {
            news.Remove(letter.Listener, out var latest);
            return (Wire.Pack(latest.Whole), latest.Bytes);
        }
    }

    public void Close() => letters.Writer.TryComplete();

    private static long BytesOf(Reply news) => BytesOfEmptyNews
        + (news.Documents ?? []).Sum(document => (long)document.Size + document.Path.Length)
        + (news.Removed ?? []).Sum(path => (long)path.Length);

    private static Reply Join(Reply earlier, Reply later)
    {
        // The later news ends the listener, or has the whole result again, so the earlier news is not needed.
        if (later.Status != CloudStatus.Done || later.Removed is null) return later;
        // The earlier news ends the listener, so nothing can follow it.
        if (earlier.Status != CloudStatus.Done) return earlier;
        var changed = later.Documents!.Select(document => document.Path).ToHashSet();
        var stale = changed.Union(later.Removed).ToHashSet();
        return later with
        {
            Documents = [.. earlier.Documents!.Where(document => !stale.Contains(document.Path)), .. later.Documents!],
            Removed = earlier.Removed is null ? null : [.. earlier.Removed.Union(later.Removed).Where(path => !changed.Contains(path))],
        };
    }

    private long Next() => Interlocked.Increment(ref lastNumber);

    /// <param name="Answer">Null for the news of a listener.</param>
    private readonly record struct Letter(long Number, ChunkedBuffer? Answer, int Listener = 0) : IComparable<Letter>
    {
        // Answers come before news.
        public int CompareTo(Letter other) => (Answer is null, Number).CompareTo((other.Answer is null, other.Number));
    }
}
