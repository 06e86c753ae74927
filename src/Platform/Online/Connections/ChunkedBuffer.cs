using System.Buffers;

namespace Dornapel.Platform.Online;

/// <summary>
/// A message that is written in parts. A single array would be copied whenever it has to grow, and large arrays are freed only by the
/// slowest kind of garbage collection.
/// </summary>
public sealed class ChunkedBuffer : IBufferWriter<byte>
{
    public int Length { get; private set; }

    private const int MinPart = 512;
    private const int MaxPart = 16 << 10;

    private readonly List<ArraySegment<byte>> finishedParts = [];
    private byte[] last = [];
    private int used;

    public IEnumerable<ArraySegment<byte>> All => used == 0 ? finishedParts : finishedParts.Append(new(last, 0, used));

    public void Advance(int count)
    {
        used += count;
        Length += count;
    }

    public Memory<byte> GetMemory(int sizeHint = 0)
    {
        if (last.Length - used < Math.Max(sizeHint, 1))
        {
            if (used > 0) finishedParts.Add(new(last, 0, used));
            last = new byte[Math.Max(sizeHint, Math.Clamp(Length, MinPart, MaxPart))];
            used = 0;
        }
        return last.AsMemory(used);
    }

    public Span<byte> GetSpan(int sizeHint = 0) => GetMemory(sizeHint).Span;
}
