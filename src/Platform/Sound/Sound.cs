using Dornapel.Platform.Logging;
using NVorbis;

namespace Dornapel.Platform.Sound;

/// <summary>
/// A piece of sound. It is unpacked once, off the main thread, from the moment somebody first asks for it, and can be heard while
/// the rest is still being unpacked.
/// </summary>
public sealed class Sound
{
    /// <summary>All sounds of the game are recorded at this many samples a second.</summary>
    public const int Rate = 44100;

    public string Name { get; }

    /// <summary>How long it lasts. The first to ask waits a moment, until the file is open.</summary>
    public double Seconds => (double)samples.Result.Left.Length / Rate;

    private readonly Task<Samples> samples;

    public Sound(string name, short[] left, short[] right)
    {
        Name = name;
        samples = Task.FromResult(new Samples(left, right) { Ready = left.Length });
    }

    private Sound(string name, Task<Samples> samples)
    {
        Name = name;
        this.samples = samples;
    }

    /// <summary>A file that is missing or broken becomes silence and a line in the log.</summary>
    public static Sound Load(string name, string path, Log log, bool unpacks = true)
    {
        return new Sound(name, Task.Run(() =>
        {
            var samples = new Samples([], []);
            Try(() =>
            {
                var file = new VorbisReader(path);
                if (file.SampleRate != Rate) throw new InvalidDataException($"It has {file.SampleRate} samples a second, not {Rate}.");
                var left = new short[file.TotalSamples];
                samples = new Samples(left, file.Channels == 1 ? left : new short[left.Length]);
                if (unpacks) Task.Run(() => Try(() => Unpack(file, samples)));
                else file.Dispose();
            });
            return samples;
        }));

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

    /// <summary>Comes back when the whole sound is unpacked.</summary>
    internal void Wait() => SpinWait.SpinUntil(() => samples.Result.Ready == samples.Result.Left.Length);

    /// <summary>Null until the file is open.</summary>
    internal Samples? Unpacked => samples.IsCompletedSuccessfully ? samples.Result : null;

    private static void Unpack(VorbisReader file, Samples samples)
    {
        var (left, right) = (samples.Left, samples.Right);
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
