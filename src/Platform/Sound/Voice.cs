using Dornapel.Platform.Time;

namespace Dornapel.Platform.Sound;

/// <summary>One play of a sound.</summary>
public sealed class Voice
{
    public Sound Sound { get; }

    /// <summary>Whether the sound is still playing. The clock decides, so the answer is the same without a loudspeaker.</summary>
    public bool IsPlaying => !isStopped && (loops || clock.Now < start + Sound.Seconds / Pitch);

    internal bool IsEndless => loops && !isStopped;

    /// <summary>The speed: 2 is twice as fast and an octave higher.</summary>
    internal double Pitch { get; init; } = 1;

    /// <summary>The position in the sound to start at, in seconds.</summary>
    internal double From
    {
        get;
        init
        {
            field = value;
            position = value * Sound.Rate;
        }
    }

    /// <summary>Whether the voice has ended, and can be removed.</summary>
    internal bool IsSpent
    {
        get;
        set
        {
            field = value;
            if (value) stream?.Dispose();
        }
    }

    private readonly Clock clock;
    private readonly double start;
    private readonly bool loops;
    private Task<Sound.Samples>? unpacked;
    private SoundStream? stream;
    private double position;
    private float volume;
    private float targetVolume;
    private float volumeStep;
    private bool isStopped;

    internal Voice(Sound sound, Clock clock, double volume, bool loops, double fadeIn)
    {
        Sound = sound;
        this.clock = clock;
        this.loops = loops;
        start = clock.Now;
        this.volume = fadeIn > 0 ? 0 : (float)volume;
        Fade(volume, fadeIn);
    }

    public void Fade(double to, double seconds)
    {
        // Even an immediate change takes 5 milliseconds, or the loudspeaker clicks.
        targetVolume = (float)to;
        volumeStep = (targetVolume - volume) / (float)(Math.Max(seconds, 0.005) * Sound.Rate);
    }

    public void Stop(double fade = 0)
    {
        isStopped = true;
        Fade(0, fade);
    }

    /// <summary>Starts to unpack a short sound, or opens the stream of a long one that starts in the middle.</summary>
    internal void Prepare()
    {
        if (!Sound.IsStreamed) unpacked ??= Sound.Unpack();
        else if (From > 0) stream ??= Sound.StreamFrom(From);
    }

    /// <summary>Waits until the whole sound is unpacked, or its stream is open.</summary>
    internal void Wait()
    {
        Prepare();
        if (unpacked?.Result is { } samples) SpinWait.SpinUntil(() => samples.Ready == samples.Left.Length);
        else (stream ?? Sound.NextStream).Wait();
    }

    /// <summary>Adds the next samples to the buffer, left and right in turn.</summary>
    internal void AddTo(Span<float> buffer)
    {
        Prepare();
        var samples = unpacked is { IsCompletedSuccessfully: true } ? unpacked.Result : null;
        var isReady = samples is not null || (Sound.IsStreamed && (stream ?? Sound.NextStream).IsOpen);
        if (!isReady) return;
        for (var i = 0; i < buffer.Length && !IsSpent; i += 2)
        {
            volume = Math.Abs(targetVolume - volume) <= Math.Abs(volumeStep) ? targetVolume : volume + volumeStep;
            IsSpent = isStopped && volume == 0;
            if (IsSpent) return;
            var next = samples is null ? FromStream() : FromMemory(samples);
            if (next is not { } sample) return;
            buffer[i] += sample.Left * volume;
            buffer[i + 1] += sample.Right * volume;
        }
    }

    private (float Left, float Right)? FromMemory(Sound.Samples samples)
    {
        if (position >= samples.Left.Length && loops) position = 0;
        IsSpent = position >= samples.Left.Length;
        if (IsSpent || position >= samples.Ready) return null;
        var at = (int)position;
        var next = Math.Min(at + 1, samples.Ready - 1);
        var share = (float)(position - at);
        position += Pitch;
        return (Between(samples.Left), Between(samples.Right));

        float Between(short[] side) => float.Lerp(side[at], side[next], share) / short.MaxValue;
    }

    private (float Left, float Right)? FromStream()
    {
        var next = stream?.Next();
        if (stream is null || (next is null && loops))
        {
            stream = Sound.TakeStream();
            next = stream.Next();
        }
        IsSpent = next is null;
        return next;
    }
}
