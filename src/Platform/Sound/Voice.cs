using Dornapel.Platform.Time;

namespace Dornapel.Platform.Sound;

/// <summary>One playing of a sound.</summary>
public sealed class Voice
{
    public Sound Sound { get; }

    /// <summary>Asks the clock, not the loudspeaker: rules that wait for a sound go on in the same way where there is none.</summary>
    public bool IsPlaying => !isStopped && (loops || clock.Now < start + Sound.Seconds);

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
    private int position;
    private float volume;
    private float target;
    private float step;
    private bool isStopped;

    internal Voice(Sound sound, Clock clock, double volume, bool loops, double fadeIn, double wait)
    {
        Sound = sound;
        this.clock = clock;
        this.loops = loops;
        start = clock.Now + wait;
        position = -(int)(wait * Sound.Rate);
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
    }

    /// <summary>Comes back when all of it can be heard.</summary>
    internal void Wait()
    {
        Prepare();
        if (unpacked?.Result is { } samples) SpinWait.SpinUntil(() => samples.Ready == samples.Left.Length);
        else Sound.NextTape.Wait();
    }

    /// <summary>Adds what comes next to the buffer: left, right, left, right…</summary>
    internal void AddTo(Span<float> buffer)
    {
        Prepare();
        var samples = unpacked is { IsCompletedSuccessfully: true } ? unpacked.Result : null;
        if (samples is null && (!Sound.IsOnTape || (tape is null && !Sound.NextTape.IsOpen))) return;
        for (var i = 0; i < buffer.Length && !IsSpent; i += 2)
        {
            if (position < 0)
            {
                position++;
                IsSpent = isStopped;
                continue;
            }
            volume = Math.Abs(target - volume) <= Math.Abs(step) ? target : volume + step;
            IsSpent = isStopped && volume == 0;
            if (IsSpent || (samples is null ? FromTape() : From(samples)) is not var (left, right)) return;
            buffer[i] += left * volume;
            buffer[i + 1] += right * volume;
        }
    }

    private (float Left, float Right)? From(Sound.Samples samples)
    {
        if (position == samples.Left.Length && loops) position = 0;
        IsSpent = position >= samples.Left.Length;
        if (IsSpent || position >= samples.Ready) return null;
        return ((float)samples.Left[position] / short.MaxValue, (float)samples.Right[position++] / short.MaxValue);
    }

    private (float Left, float Right)? FromTape()
    {
        var next = tape?.Next();
        if (next is null && (tape is null || loops)) next = (tape = Sound.TakeTape()).Next();
        IsSpent = next is null;
        return next;
    }
}
