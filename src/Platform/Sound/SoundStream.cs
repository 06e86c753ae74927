using NVorbis;

namespace Dornapel.Platform.Sound;

/// <summary>Reads a long sound piece by piece while it plays. Unpacked, each minute would take ten megabytes of memory.</summary>
/// <param name="attempt">Runs a callback, and logs the error if the file is broken. The sound then ends.</param>
/// <param name="from">The position to start at, in seconds.</param>
internal sealed class SoundStream(string path, Action<Action> attempt, double from = 0) : IDisposable
{
    private readonly Task<VorbisReader?> opening = Task.Run(() =>
    {
        VorbisReader? file = null;
        attempt(() =>
        {
            var stream = File.OpenRead(path);
            // Reading the file once puts it into the system's cache, so that playing never waits for the disk.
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

    /// <summary>Returns the next sample, or null at the end.</summary>
    public (float Left, float Right)? Next()
    {
        if (at >= count && !isOver) ReadNextPiece();
        if (isOver) return null;
        // With a single channel, both are the same.
        var left = at;
        var right = at + channels - 1;
        at += channels;
        return (piece[left], piece[right]);
    }

    private void ReadNextPiece()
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
