using Dornapel.Platform.Time;

namespace Dornapel.Platform.Sound;

/// <summary>Voices that have one volume control in common: the effects, or the music.</summary>
public sealed class Bus
{
    private const int MostVoices = 32;

    /// <summary>0 is off, 1 is as recorded.</summary>
    public double Volume { get; set; } = 1;

    /// <summary>Everything stands still, and goes on from there.</summary>
    public bool IsPaused { get; set; }

    /// <summary>As <see cref="IsPaused"/>, but asked for by the window, not by the game.</summary>
    internal bool IsHeld { get; set; }

    private readonly Clock clock;
    private readonly Lock gate;
    private readonly List<Voice> voices = [];
    private float[] sum = [];
    private float heard = 1;

    internal Bus(Clock clock, Lock gate)
    {
        this.clock = clock;
        this.gate = gate;
    }

    /// <param name="from">So many seconds into the sound it begins.</param>
    /// <param name="pitch">2 is an octave higher, and twice as fast.</param>
    public Voice Play(
        Sound sound, double volume = 1, bool loops = false, double fadeIn = 0, double from = 0, double pitch = 1)
    {
        var voice = new Voice(sound, clock, volume, loops, fadeIn) { From = from, Pitch = pitch };
        // What happens while the player is elsewhere would all sound at once on the return.
        if (IsHeld && !loops) return voice;
        // Before the loudspeaker can ask for the same.
        if (sum.Length > 0) voice.Prepare();
        lock (gate)
        {
            if (voices.Count == MostVoices) voices.RemoveAt(0);
            voices.Add(voice);
        }
        return voice;
    }

    internal void Wait()
    {
        foreach (var voice in voices) voice.Wait();
    }

    internal void AddTo(Span<float> buffer)
    {
        var isStill = IsPaused || IsHeld;
        if (isStill && heard < 0.001) return;
        if (sum.Length < buffer.Length) sum = new float[buffer.Length];
        var mine = sum.AsSpan(0, buffer.Length);
        mine.Clear();
        foreach (var voice in voices) voice.AddTo(mine);
        voices.RemoveAll(voice => voice.IsSpent);

        // Changes of volume glide over a few hundredths of a second.
        const float glide = 1f / (0.03f * Sound.Rate);
        var wanted = isStill ? 0 : (float)Volume;
        for (var i = 0; i < mine.Length; i += 2)
        {
            heard += (wanted - heard) * glide;
            buffer[i] += mine[i] * heard;
            buffer[i + 1] += mine[i + 1] * heard;
        }
    }
}
