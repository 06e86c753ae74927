using System.Text;

namespace Dornapel.Platform.Sound;

/// <summary>Writes the output of a mixer to a WAV file, faster than real time.</summary>
public sealed class Recorder : IDisposable
{
    private const int Channels = 2;

    private readonly Mixer mixer;
    private readonly BinaryWriter file;
    private float[] buffer = [];
    /// <summary>The number of recorded moments. Each has one sample for every channel.</summary>
    private int moments;

    public Recorder(Mixer mixer, string path)
    {
        this.mixer = mixer;
        file = new BinaryWriter(File.Create(path), Encoding.ASCII);
        WriteHead();
    }

    /// <summary>Records everything up to this many seconds after the start.</summary>
    public void RecordUntil(double seconds)
    {
        var newMoments = (int)(seconds * Sound.Rate) - moments;
        if (newMoments <= 0) return;
        if (buffer.Length < newMoments * Channels) buffer = new float[newMoments * Channels];
        var part = buffer.AsSpan(0, newMoments * Channels);
        mixer.Mix(part);
        foreach (var sample in part) file.Write((short)(sample * short.MaxValue));
        moments += newMoments;
    }

    public void Dispose()
    {
        // Writes the head again, now that the length is known.
        file.Seek(0, SeekOrigin.Begin);
        WriteHead();
        file.Dispose();
    }

    private void WriteHead()
    {
        const int headBytesAfterFirstSize = 36;
        const int formatBytes = 16;
        const short pcm = 1;
        const short bitsPerSample = 16;
        const int bytesPerMoment = Channels * sizeof(short);
        var soundBytes = moments * bytesPerMoment;
        file.Write("RIFF"u8);
        file.Write(headBytesAfterFirstSize + soundBytes);
        file.Write("WAVEfmt "u8);
        file.Write(formatBytes);
        file.Write(pcm);
        file.Write((short)Channels);
        file.Write(Sound.Rate);
        file.Write(Sound.Rate * bytesPerMoment);
        file.Write((short)bytesPerMoment);
        file.Write(bitsPerSample);
        file.Write("data"u8);
        file.Write(soundBytes);
    }
}
