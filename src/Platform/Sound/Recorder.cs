using System.Text;

namespace Dornapel.Platform.Sound;

/// <summary>Writes the output of a mixer to a WAV file, faster than real time.</summary>
public sealed class Recorder : IDisposable
{
    private const int Channels = 2;

    private readonly Mixer mixer;
    private readonly BinaryWriter file;
    private float[] buffer = [];
    private int samples;

    public Recorder(Mixer mixer, string path)
    {
        this.mixer = mixer;
        file = new BinaryWriter(File.Create(path), Encoding.ASCII);
        WriteHead();
    }

    /// <summary>Records everything up to this many seconds after the start.</summary>
    public void HearUntil(double seconds)
    {
        var more = (int)(seconds * Sound.Rate) - samples;
        if (more <= 0) return;
        if (buffer.Length < more * Channels) buffer = new float[more * Channels];
        var part = buffer.AsSpan(0, more * Channels);
        mixer.Mix(part);
        foreach (var sample in part) file.Write((short)(sample * short.MaxValue));
        samples += more;
    }

    public void Dispose()
    {
        file.Seek(0, SeekOrigin.Begin);
        WriteHead();
        file.Dispose();
    }

    private void WriteHead()
    {
        const int headRest = 36;
        const int bytes = Channels * sizeof(short);
        file.Write("RIFF"u8);
        file.Write(headRest + samples * bytes);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)Channels);
        file.Write(Sound.Rate);
        file.Write(Sound.Rate * bytes);
        file.Write((short)bytes);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(samples * bytes);
    }
}
