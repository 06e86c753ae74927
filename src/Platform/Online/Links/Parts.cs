using System.Buffers;

namespace Dornapel.Platform.Online;

/// <summary>
/// A message that comes into being in parts. In one piece, a large one would be copied again and again while it grows, each time to a
/// place that only the slowest kind of collection tidies up.
/// </summary>
public sealed class Parts : IBufferWriter<byte>
{
    public int Length { get; private set; }

    private const int SmallestPart = 512;
    private const int LargestPart = 16 << 10;

    private readonly List<ArraySegment<byte>> full = [];
    private byte[] last = [];
    private int used;

    /// <summary>All of them, in their order.</summary>
    public IEnumerable<ArraySegment<byte>> All => used == 0 ? full : full.Append(new(last, 0, used));

    public void Advance(int count)
    {
        used += count;
        Length += count;
    }

    public Memory<byte> GetMemory(int sizeHint = 0)
    {
        if (last.Length - used < Math.Max(sizeHint, 1))
        {
            if (used > 0) full.Add(new(last, 0, used));
            last = new byte[Math.Max(sizeHint, Math.Clamp(Length, SmallestPart, LargestPart))];
            used = 0;
        }
        return last.AsMemory(used);
    }

    public Span<byte> GetSpan(int sizeHint = 0) => GetMemory(sizeHint).Span;
}
