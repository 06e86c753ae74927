using Dornapel.Platform.Logging;
using NVorbis;

namespace Dornapel.Platform.Sound;

/// <summary>
/// A sound file. It is unpacked on another thread when it is first played, and can be heard while the rest is still being unpacked.
/// Without a loudspeaker it stays packed. Music is too long to keep in memory, and is read from a <see cref="SoundStream"/>.
/// </summary>
public sealed class Sound
{
    /// <summary>All sounds of the game are recorded at this many samples a second.</summary>
    public const int Rate = 44100;

    private const double MaxSecondsInMemory = 20;

    public string Name { get; }

    /// <summary>The length of the sound. Reading it unpacks nothing.</summary>
    public double Seconds => (double)length.Value / Rate;

    /// <summary>Whether the sound is too long to keep unpacked.</summary>
    internal bool IsStreamed => newStream is not null && Seconds > MaxSecondsInMemory;

    /// <summary>The stream for the next play. The first use opens it.</summary>
    internal SoundStream NextStream => nextStream.Value;

    /// <summary>Opens a stream that starts at this many seconds.</summary>
    private readonly Func<double, SoundStream>? newStream;
    private readonly Lazy<long> length;
    private readonly Func<Task<Samples>> unpack;
    private Lazy<SoundStream> nextStream = null!;
    private volatile Task<Samples>? unpacked;

    public Sound(string name, short[] left, short[] right)
    {
        Name = name;
        length = new(left.LongLength);
        var whole = Task.FromResult(new Samples(left, right) { Ready = left.Length });
        unpack = () => whole;
    }

    /// <summary>A missing or broken file becomes silence and a line in the log.</summary>
    /// <param name="beforeUnpacking">Lets the library <see cref="Forget"/> the oldest sounds when too many are unpacked.</param>
    internal Sound(string name, string path, Log log, Action<Sound> beforeUnpacking)
    {
        Name = name;
        newStream = from => new(path, Try, from);
        nextStream = new(() => newStream(0));
        length = new(() =>
        {
            long found = 0;
            Try(() => found = LengthOf(path));
            return found;
        });
        unpack = () =>
        {
            beforeUnpacking(this);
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

    /// <summary>Takes <see cref="NextStream"/> and opens another, so that a loop continues without a gap.</summary>
    internal SoundStream TakeStream()
    {
        var taken = NextStream;
        nextStream = new(newStream!(0));
        return taken;
    }

    /// <summary>Opens a stream that starts in the middle, and <see cref="NextStream"/> for the repeat after its end.</summary>
    internal SoundStream StreamFrom(double from)
    {
        // Reading the property opens the stream.
        _ = NextStream;
        return newStream!(from);
    }

    /// <summary>Returns the samples. The caller keeps them for as long as it plays the sound.</summary>
    internal Task<Samples> Unpack() => unpacked ??= unpack();

    /// <summary>Drops the samples. They stay in memory only while something plays them.</summary>
    internal void Forget() => unpacked = null;

    // The first page of an Ogg file holds the sample rate, and each page the number of samples up to its end.
    private static long LengthOf(string path)
    {
        const int kindAt = 29, rateAt = 40, secondFlagsAt = 63, headLength = 64, countAt = 6, longestPage = 65307;
        const byte beginsSomething = 2;
        using var file = new BinaryReader(File.OpenRead(path));
        var head = file.ReadBytes(headLength);
        if (head.Length < headLength || !head.AsSpan().StartsWith("OggS"u8)) throw new InvalidDataException("It is no Ogg file.");
        var kind = head.AsSpan(kindAt);
        var isVorbis = kind.StartsWith("vorbis"u8);
        // A picture comes before the sound, or begins on the page after the sound's first.
        if (kind.StartsWith("theora"u8) || (isVorbis && (head[secondFlagsAt] & beginsSomething) != 0))
            throw new InvalidDataException("It also holds a picture, such as a cover. Leave it out: ffmpeg -i IN.mp3 -vn OUT.ogg");
        if (!isVorbis) throw new InvalidDataException("It is no Ogg Vorbis file.");
        var rate = BitConverter.ToInt32(head, rateAt);
        if (rate != Rate) throw new InvalidDataException($"It has {rate} samples a second, not {Rate}.");

        file.BaseStream.Position = Math.Max(0, file.BaseStream.Length - longestPage);
        var tail = file.ReadBytes(longestPage);
        var lastPage = tail.AsSpan(..^(countAt + sizeof(long))).LastIndexOf("OggS\0"u8);
        if (lastPage < 0) throw new InvalidDataException("It has no end.");
        return Math.Max(0, BitConverter.ToInt64(tail, lastPage + countAt));
    }

    private static void Read(VorbisReader file, Samples samples)
    {
        var left = samples.Left;
        var right = samples.Right;
        // A sound with a single channel has it on both sides.
        var rightChannel = file.Channels - 1;
        var buffer = new float[4096 * file.Channels];
        try
        {
            var at = 0;
            while (at < left.Length)
            {
                var count = file.ReadSamples(buffer);
                if (count <= 0) break;
                for (var i = 0; i < count && at < left.Length; i += file.Channels)
                {
                    left[at] = ToShort(buffer[i]);
                    right[at] = ToShort(buffer[i + rightChannel]);
                    at++;
                }
                samples.Ready = at;
            }
        }
        finally
        {
            // A file that ends too early is followed by silence.
            samples.Ready = left.Length;
            file.Dispose();
        }
    }

    private static short ToShort(float sample) => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);

    internal sealed class Samples(short[] left, short[] right)
    {
        public short[] Left { get; } = left;

        public short[] Right { get; } = right;

        /// <summary>The number of samples that can already be heard.</summary>
        public int Ready { get => Volatile.Read(ref field); set => Volatile.Write(ref field, value); }
    }
}
