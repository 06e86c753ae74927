using System.Threading.Channels;

namespace Dornapel.Server;

/// <summary>
/// What waits for one game to read it. Answers leave first: no game relies on their order with the news. And of what has changed several
/// times meanwhile, only the latest leaves. So a line that is slow stays of use, however often others change what its player listens to.
/// </summary>
internal sealed class Outbox(Doorman.Pass pass)
{
    private const int BytesOfEmptyNews = 100;

    private readonly Channel<Letter> letters = Channel.CreateUnboundedPrioritized<Letter>(new() { SingleReader = true });

    /// <summary>By listener, with the room that they take.</summary>
    private readonly Dictionary<int, (Reply Whole, long Bytes)> news = [];

    private long lastNumber;

    /// <summary>Answers how many bytes it has.</summary>
    public long Answer(Reply reply)
    {
        var message = Wire.Pack(reply);
        if (!pass.Hold(message.Length) || !letters.Writer.TryWrite(new(Next(), message))) pass.Hold(-message.Length);
        return message.Length;
    }

    /// <inheritdoc cref="Answer"/>
    public long Tell(Reply more)
    {
        var bytes = BytesOf(more);
        var spare = 0L;
        if (!pass.Hold(bytes)) return bytes;
        lock (news)
        {
            if (news.TryGetValue(more.Listener, out var earlier))
            {
                var whole = Join(earlier.Whole, more);
                news[more.Listener] = (whole, BytesOf(whole));
                spare = earlier.Bytes + bytes - BytesOf(whole);
            }
            else
            {
                news[more.Listener] = (more, bytes);
                letters.Writer.TryWrite(new(Next(), null, more.Listener));
            }
        }
        if (spare != 0) pass.Hold(-spare);
        return bytes;
    }

    /// <summary>False when nothing will come any more.</summary>
    public ValueTask<bool> Wait() => letters.Reader.WaitToReadAsync(CancellationToken.None);

    /// <summary>What leaves next, and how much room it has taken until now.</summary>
    public (Parts Message, long Bytes)? Take()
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
        // It ends the listener, or begins anew.
        if (later.Status != CloudStatus.Done || later.Removed is null) return later;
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
    private readonly record struct Letter(long Number, Parts? Answer, int Listener = 0) : IComparable<Letter>
    {
        public int CompareTo(Letter other) => (Answer is null, Number).CompareTo((other.Answer is null, other.Number));
    }
}
