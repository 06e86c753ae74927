using Dornapel.Platform.Logging;
using NVorbis;

namespace Dornapel.Platform.Sound;

/// <summary>
/// A piece of sound. It is unpacked off the main thread when a loudspeaker asks for it, which takes a thousandth of a second, and
/// can be heard while the rest is still being unpacked. Where nobody listens it stays packed; music is played from a
/// <see cref="Tape"/>.
/// </summary>
public sealed class Sound
{
    /// <summary>All sounds of the game are recorded at this many samples a second.</summary>
    public const int Rate = 44100;

    public string Name { get; }

    /// <summary>How long it lasts. To know that, nothing is unpacked.</summary>
    public double Seconds => (double)length.Value / Rate;

    /// <summary>Too long to be kept unpacked.</summary>
    internal bool IsOnTape => newTape is not null && Seconds > 20;

    /// <summary>The tape for whoever plays it next. The first to ask has it opened.</summary>
    internal Tape NextTape => nextTape.Value;

    private readonly Func<double, Tape>? newTape;
    private readonly Lazy<long> length;
    private readonly Func<Task<Samples>> unpack;
    private Lazy<Tape> nextTape = null!;
    private volatile Task<Samples>? unpacked;

    public Sound(string name, short[] left, short[] right)
    {
        Name = name;
        length = new(left.LongLength);
        var whole = Task.FromResult(new Samples(left, right) { Ready = left.Length });
        unpack = () => whole;
    }

    /// <summary>A file that is missing or broken becomes silence and a line in the log.</summary>
    /// <param name="keep">Is given the sound each time it is unpacked, and has it <see cref="Forget"/> that one day.</param>
    internal Sound(string name, string path, Log log, Action<Sound> keep)
    {
        Name = name;
        newTape = from => new(path, Try, from);
        nextTape = new(() => newTape(0));
        length = new(() =>
        {
            long found = 0;
            Try(() => found = LengthOf(path));
            return found;
        });
        unpack = () =>
        {
            keep(this);
            return Task.Run(Open);
        };

        Samples Open()
        {
            var opened = new Samples([], []);
            if (length.Value > 0) Try(() =>
            {
                var file = new VorbisReader(path);
                var left = new short[file.TotalSamples];
                opened = new Samples(left, file.Channels == 1 ? left : new short[left.Length]);
                Task.Run(() => Try(() => Read(file, opened)));
            });
            return opened;
        }

        void Try(Action read)
        {
            try
            {
                read();
            }
            catch (Exception broken)
            {
                log.Warn($"The sound {path} stays silent: {broken.Message}");
            }
        }
    }

    /// <summary>Takes <see cref="NextTape"/> and has another opened, so that a loop goes on without a gap.</summary>
    internal Tape TakeTape()
    {
        var taken = NextTape;
        nextTape = new(newTape!(0));
        return taken;
    }

    /// <summary>A tape that begins so many seconds into the sound. <see cref="NextTape"/> is opened for what follows its end.</summary>
    internal Tape TapeFrom(double from)
    {
        _ = NextTape;
        return newTape!(from);
    }

    /// <summary>Whoever plays the sound holds on to this.</summary>
    internal Task<Samples> Unpack() => unpacked ??= unpack();

    internal void Forget() => unpacked = null;

    // The first page of an Ogg file has the rate, and each page says how many samples have gone by at its end.
    private static long LengthOf(string path)
    {
        const int rateAt = 40, countAt = 6, longestPage = 65307;
        using var file = new BinaryReader(File.OpenRead(path));
        var head = file.ReadBytes(rateAt + sizeof(int));
        if (head.Length < rateAt + sizeof(int) || !head.AsSpan().StartsWith("OggS"u8)) throw new InvalidDataException("It is no Ogg file.");
        if (BitConverter.ToInt32(head, rateAt) is not Rate and var rate)
            throw new InvalidDataException($"It has {rate} samples a second, not {Rate}.");
        file.BaseStream.Position = Math.Max(0, file.BaseStream.Length - longestPage);
        var tail = file.ReadBytes(longestPage);
        var lastPage = tail.AsSpan(..^(countAt + sizeof(long))).LastIndexOf("OggS\0"u8);
        return lastPage < 0 ? throw new InvalidDataException("It has no end.")
            : Math.Max(0, BitConverter.ToInt64(tail, lastPage + countAt));
    }

    private static void Read(VorbisReader file, Samples samples)
    {
        var left = samples.Left;
        var right = samples.Right;
        var buffer = new float[4096 * file.Channels];
        try
        {
            for (int at = 0, read; at < left.Length && (read = file.ReadSamples(buffer)) > 0; samples.Ready = at)
                for (var i = 0; i < read && at < left.Length; i += file.Channels, at++)
                {
                    left[at] = ToShort(buffer[i]);
                    right[at] = ToShort(buffer[i + file.Channels - 1]);
                }
        }
        finally
        {
            // A file that ends too early ends in silence.
            samples.Ready = left.Length;
            file.Dispose();
        }
    }

    private static short ToShort(float sample) => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);

    internal sealed class Samples(short[] left, short[] right)
    {
        public short[] Left { get; } = left;

        public short[] Right { get; } = right;

        /// <summary>How many can be heard already.</summary>
        public int Ready { get => Volatile.Read(ref field); set => Volatile.Write(ref field, value); }
    }
}
