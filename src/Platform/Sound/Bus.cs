using Dornapel.Platform.Time;

namespace Dornapel.Platform.Sound;

/// <summary>A group of voices that share one volume control: the effects, or the music.</summary>
public sealed class Bus
{
    private const int MaxVoices = 32;
    private const double Inaudible = 0.001;

    /// <summary>The volume, from 0 (silent) to 1 (as recorded).</summary>
    public double Volume { get; set; } = 1;

    /// <summary>While paused, every voice keeps its position.</summary>
    public bool IsPaused { get; set; }

    /// <summary>The same as <see cref="IsPaused"/>, but set by the window instead of the game.</summary>
    internal bool IsHeld { get; set; }

    private readonly Clock clock;
    private readonly Lock gate;
    private readonly List<Voice> voices = [];
    private float[] mix = [];
    private float currentVolume = 1;

    internal Bus(Clock clock, Lock gate)
    {
        this.clock = clock;
        this.gate = gate;
    }

    /// <param name="from">The position in the sound to start at, in seconds.</param>
    /// <param name="pitch">2 is an octave higher, and twice as fast.</param>
    public Voice Play(
        Sound sound, double volume = 1, bool loops = false, double fadeIn = 0, double from = 0, double pitch = 1)
    {
        var voice = new Voice(sound, clock, volume, loops, fadeIn) { From = from, Pitch = pitch };
        // Sounds that start while the player is away would all be heard together on the return.
        if (IsHeld && !loops) return voice;
        // Sounds stay packed until an output, such as the loudspeaker, has asked for samples.
        var hasOutput = mix.Length > 0;
        if (hasOutput) voice.Prepare();
        lock (gate)
        {
            if (voices.Count == MaxVoices) voices.RemoveAt(0);
            voices.Add(voice);
        }
        return voice;
    }

    /// <summary>Waits until all its sounds are unpacked.</summary>
    internal void Wait()
    {
        foreach (var voice in voices) voice.Wait();
    }

    internal void DropMissedSounds()
    {
        foreach (var voice in voices.Where(voice => !voice.IsEndless)) voice.IsSpent = true;
        voices.RemoveAll(voice => voice.IsSpent);
    }

    internal void AddTo(Span<float> buffer)
    {
        var isSilenced = IsPaused || IsHeld;
        if (isSilenced && currentVolume < Inaudible) return;
        if (mix.Length < buffer.Length) mix = new float[buffer.Length];
        var samples = mix.AsSpan(0, buffer.Length);
        samples.Clear();
        foreach (var voice in voices) voice.AddTo(samples);
        voices.RemoveAll(voice => voice.IsSpent);

        // Changes of volume take a few hundredths of a second, or they would click.
        const float glide = 1f / (0.03f * Sound.Rate);
        var wantedVolume = isSilenced ? 0 : (float)Volume;
        for (var i = 0; i < samples.Length; i += 2)
        {
            currentVolume += (wantedVolume - currentVolume) * glide;
            buffer[i] += samples[i] * currentVolume;
            buffer[i + 1] += samples[i + 1] * currentVolume;
        }
    }
}
