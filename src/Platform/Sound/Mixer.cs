using Dornapel.Platform.Time;

namespace Dornapel.Platform.Sound;

/// <summary>Mixes everything that is playing. A <see cref="Speaker"/> plays the result; a test can read it from an array.</summary>
public sealed class Mixer
{
    /// <summary>Music that begins at a later beat fades in from this many seconds before it, or the beat would click.</summary>
    private const double LeadInSeconds = 0.03;

    public Bus Effects { get; }

    public Bus Music { get; }

    /// <summary>Pauses both buses while the player is away. Sounds that were playing continue afterwards.</summary>
    public bool IsPaused
    {
        set
        {
            Effects.IsHeld = value;
            Music.IsHeld = value;
        }
    }

    private readonly Lock gate = new();
    private Voice? music;
    private float[] musicBuffer = [];
    private float effectsPower;
    private float musicVolume = 1;

    /// <param name="clock">A clock that runs in real time.</param>
    public Mixer(Clock clock)
    {
        Effects = new Bus(clock, gate);
        Music = new Bus(clock, gate);
    }

    /// <summary>Fades out the current music while the new music starts. Returns false if this sound is already playing.</summary>
    /// <param name="from">The beat to start at, in seconds. The music repeats from its beginning.</param>
    public bool PlayMusic(Sound sound, double volume = 1, double fade = 0.4, double from = 0)
    {
        var isReplacing = music is { IsPlaying: true };
        if (isReplacing && music!.Sound == sound) return false;
        StopMusic(fade);
        var leadIn = from > 0 ? LeadInSeconds : 0;
        var start = Math.Max(0, from - LeadInSeconds);
        music = Music.Play(sound, volume, loops: true, fadeIn: isReplacing ? fade : leadIn, from: start);
        return true;
    }

    public void StopMusic(double fade = 0.4)
    {
        music?.Stop(fade);
        music = null;
    }

    /// <summary>Waits until everything is unpacked, for listeners that read faster than real time.</summary>
    public void WaitForSounds()
    {
        lock (gate)
        {
            Effects.Wait();
            Music.Wait();
        }
    }

    /// <summary>
    /// Drops all sounds except loops. Called when a loudspeaker asks for samples after a while without any, because it would otherwise play
    /// everything that it has missed at once.
    /// </summary>
    public void DropMissedSounds()
    {
        lock (gate)
        {
            Effects.DropMissedSounds();
            Music.DropMissedSounds();
        }
    }

    /// <summary>Writes the next samples, left and right in turn.</summary>
    public void Mix(Span<float> buffer)
    {
        if (musicBuffer.Length < buffer.Length) musicBuffer = new float[buffer.Length];
        var musicSamples = musicBuffer.AsSpan(0, buffer.Length);
        buffer.Clear();
        musicSamples.Clear();
        lock (gate)
        {
            Effects.AddTo(buffer);
            Music.AddTo(musicSamples);
        }
        for (var i = 0; i < buffer.Length; i += 2)
        {
            AdjustMusicVolume(buffer[i], buffer[i + 1]);
            buffer[i] = Soften(buffer[i] + musicSamples[i] * musicVolume);
            buffer[i + 1] = Soften(buffer[i + 1] + musicSamples[i + 1] * musicVolume);
        }
    }

    /// <summary>Turns the music down while effects are loud, and slowly up again, so that nobody notices.</summary>
    private void AdjustMusicVolume(float left, float right)
    {
        const float maxIgnoredLoudness = 0.08f;
        const float minVolume = 0.4f;
        const float secondsToMeasure = 0.05f;
        const float secondsToTurnDown = 0.03f;
        const float secondsToTurnUp = 0.5f;
        effectsPower += (Math.Max(left * left, right * right) - effectsPower) / (secondsToMeasure * Sound.Rate);
        var wanted = Math.Clamp(maxIgnoredLoudness / MathF.Sqrt(effectsPower), minVolume, 1);
        var seconds = wanted < musicVolume ? secondsToTurnDown : secondsToTurnUp;
        musicVolume += (wanted - musicVolume) / (seconds * Sound.Rate);
    }

    /// <summary>Compresses loud samples near the limit, because a hard cut would crackle.</summary>
    private static float Soften(float sample)
    {
        const float knee = 0.8f;
        var loud = Math.Abs(sample) - knee;
        return loud <= 0 ? sample : MathF.CopySign(knee + (1 - knee) * MathF.Tanh(loud / (1 - knee)), sample);
    }
}
