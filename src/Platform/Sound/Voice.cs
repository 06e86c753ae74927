using Dornapel.Platform.Time;

namespace Dornapel.Platform.Sound;

/// <summary>One playing of a sound.</summary>
public sealed class Voice
{
    public Sound Sound { get; }

    /// <summary>Asks the clock, not the loudspeaker: rules that wait for a sound go on in the same way where there is none.</summary>
    public bool IsPlaying => !isStopped && (loops || clock.Now < start + Sound.Seconds / Pitch);

    /// <summary>How many times as fast it runs: 2 is an octave higher.</summary>
    internal double Pitch { get; init; } = 1;

    /// <summary>So many seconds into the sound it begins.</summary>
    internal double From
    {
        get;
        init
        {
            field = value;
            position = value * Sound.Rate;
        }
    }

    /// <summary>Nothing more will be heard of it.</summary>
    internal bool IsSpent
    {
        get;
        private set
        {
            field = value;
            if (value) tape?.Dispose();
        }
    }

    private readonly Clock clock;
    private readonly double start;
    private readonly bool loops;
    private Task<Sound.Samples>? unpacked;
    private Tape? tape;
    private double position;
    private float volume;
    private float target;
    private float step;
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
        // Even "at once" takes a moment, or the loudspeaker clicks.
        target = (float)to;
        step = (target - volume) / (float)(Math.Max(seconds, 0.005) * Sound.Rate);
    }

    public void Stop(double fade = 0)
    {
        isStopped = true;
        Fade(0, fade);
    }

    /// <summary>Somebody listens: what is about to be heard is unpacked.</summary>
    internal void Prepare()
    {
        if (!Sound.IsOnTape) unpacked ??= Sound.Unpack();
        else if (From > 0) tape ??= Sound.TapeFrom(From);
    }

    /// <summary>Comes back when all of it can be heard.</summary>
    internal void Wait()
    {
        Prepare();
        if (unpacked?.Result is { } samples) SpinWait.SpinUntil(() => samples.Ready == samples.Left.Length);
        else (tape ?? Sound.NextTape).Wait();
    }

    /// <summary>Adds what comes next to the buffer: left, right, left, right…</summary>
    internal void AddTo(Span<float> buffer)
    {
        Prepare();
        var samples = unpacked is { IsCompletedSuccessfully: true } ? unpacked.Result : null;
        if (samples is null && (!Sound.IsOnTape || !(tape ?? Sound.NextTape).IsOpen)) return;
        for (var i = 0; i < buffer.Length && !IsSpent; i += 2)
        {
            volume = Math.Abs(target - volume) <= Math.Abs(step) ? target : volume + step;
            IsSpent = isStopped && volume == 0;
            if (IsSpent || (samples is null ? FromTape() : FromMemory(samples)) is not var (left, right)) return;
            buffer[i] += left * volume;
            buffer[i + 1] += right * volume;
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

    private (float Left, float Right)? FromTape()
    {
        var next = tape?.Next();
        if (next is null && (tape is null || loops)) next = (tape = Sound.TakeTape()).Next();
        IsSpent = next is null;
        return next;
    }
}
