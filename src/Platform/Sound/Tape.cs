using NVorbis;

namespace Dornapel.Platform.Sound;

/// <summary>One run through a long sound, unpacked bit by bit as it is heard. As a whole it would take ten megabytes a minute.</summary>
/// <param name="attempt">Runs what may find the file broken. The tape ends there.</param>
/// <param name="from">Seconds into the sound where it begins.</param>
internal sealed class Tape(string path, Action<Action> attempt, double from = 0) : IDisposable
{
    private readonly Task<VorbisReader?> opening = Task.Run(() =>
    {
        VorbisReader? file = null;
        attempt(() =>
        {
            var stream = File.OpenRead(path);
            // Read once, it stays with the system: the loudspeaker must not wait for a disk.
            stream.CopyTo(Stream.Null);
            stream.Position = 0;
            file = new(stream);
            if (from > 0) file.SeekTo((long)(from * Sound.Rate));
        });
        return file;
    });

    private readonly float[] piece = new float[2048];
    private int at;
    private int count;
    private int channels;
    private bool isOver;

    public bool IsOpen => opening.IsCompleted;

    public void Wait() => opening.Wait();

    public void Dispose() => opening.Result?.Dispose();

    /// <summary>The next sample; null at the end.</summary>
    public (float Left, float Right)? Next()
    {
        if (at >= count && !isOver) ReadOn();
        if (isOver) return null;
        at += channels;
        return (piece[at - channels], piece[at - 1]);
    }

    private void ReadOn()
    {
        at = 0;
        count = 0;
        if (opening.Result is { } file) attempt(() =>
        {
            channels = file.Channels;
            count = file.ReadSamples(piece);
        });
        isOver = count == 0;
        if (isOver) Dispose();
    }
}
