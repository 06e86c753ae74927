using Dornapel.Platform.Logging;
using NVorbis;

namespace Dornapel.Platform.Sound;

/// <summary>A piece of sound. It is unpacked once, off the main thread, from the moment somebody first asks for it.</summary>
public sealed class Sound
{
    /// <summary>All sounds of the game are recorded at this many samples a second.</summary>
    public const int Rate = 44100;

    public string Name { get; }

    /// <summary>How long it lasts. Waits for the unpacking, a few thousandths of a second for an effect.</summary>
    public double Seconds => (double)samples.Result.Left.Length / Rate;

    private readonly Task<(short[] Left, short[] Right)> samples;

    public Sound(string name, short[] left, short[] right)
    {
        Name = name;
        samples = Task.FromResult((left, right));
    }

    private Sound(string name, Task<(short[] Left, short[] Right)> samples)
    {
        Name = name;
        this.samples = samples;
    }

    /// <summary>A file that is missing or broken becomes silence and a line in the log.</summary>
    public static Sound Load(string name, string path, Log log) => new(name, Task.Run(() =>
    {
        try
        {
            return Unpack(path);
        }
        catch (Exception broken) when (broken is IOException or InvalidDataException or ArgumentException or UnauthorizedAccessException)
        {
            log.Warn($"The sound {name} stays silent: {broken.Message}");
            return ([], []);
        }
    }));

    /// <summary>Null while it is still being unpacked: whoever plays it starts as soon as it is there.</summary>
    internal (short[] Left, short[] Right)? Samples => samples.IsCompletedSuccessfully ? samples.Result : null;

    private static (short[] Left, short[] Right) Unpack(string path)
    {
        using var file = new VorbisReader(path);
        if (file.SampleRate != Rate) throw new InvalidDataException($"{path} has {file.SampleRate} samples a second, not {Rate}.");
        var left = new short[file.TotalSamples];
        var right = file.Channels == 1 ? left : new short[left.Length];
        var buffer = new float[4096 * file.Channels];
        for (int at = 0, read; at < left.Length && (read = file.ReadSamples(buffer)) > 0;)
            for (var i = 0; i < read && at < left.Length; i += file.Channels, at++)
            {
                left[at] = ToShort(buffer[i]);
                right[at] = ToShort(buffer[i + file.Channels - 1]);
            }
        return (left, right);
    }

    private static short ToShort(float sample) => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);
}
