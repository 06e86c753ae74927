using Dornapel.Platform.Time;

namespace Dornapel.Platform.Sound;

/// <summary>Mixes everything that is playing. A <see cref="Speaker"/> plays the result; a test can read it from an array.</summary>
public sealed class Mixer
{
    /// <summary>Music that starts in the middle starts this many seconds before its first beat, or the beat would click.</summary>
    private const double Lead = 0.03;

    public Bus Effects { get; }

    public Bus Music { get; }

    /// <summary>Pauses both buses while the player is away. No sound is lost.</summary>
    public bool IsPaused { set => Effects.IsHeld = Music.IsHeld = value; }

    private readonly Lock gate = new();
    private Voice? music;
    private float[] melody = [];
    private float power;
    private float room = 1;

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
        if (music is { IsPlaying: true } && music.Sound == sound) return false;
        var follows = music is { IsPlaying: true };
        StopMusic(fade);
        music = Music.Play(sound, volume, loops: true, follows ? fade : from > 0 ? Lead : 0, Math.Max(0, from - Lead));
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

    /// <summary>Writes the next samples, left and right in turn.</summary>
    public void Mix(Span<float> buffer)
    {
        if (melody.Length < buffer.Length) melody = new float[buffer.Length];
        var under = melody.AsSpan(0, buffer.Length);
        buffer.Clear();
        under.Clear();
        lock (gate)
        {
            Effects.AddTo(buffer);
            Music.AddTo(under);
        }
        for (var i = 0; i < buffer.Length; i += 2)
        {
            MakeRoom(buffer[i], buffer[i + 1]);
            buffer[i] = Soften(buffer[i] + under[i] * room);
            buffer[i + 1] = Soften(buffer[i + 1] + under[i + 1] * room);
        }
    }

    /// <summary>Turns the music down while effects are loud, and slowly up again, so that nobody notices.</summary>
    private void MakeRoom(float left, float right)
    {
        const float usual = 0.08f;
        const float min = 0.4f;
        power += (Math.Max(left * left, right * right) - power) / (0.05f * Sound.Rate);
        var wanted = Math.Clamp(usual / MathF.Sqrt(power), min, 1);
        room += (wanted - room) / ((wanted < room ? 0.03f : 0.5f) * Sound.Rate);
    }

    /// <summary>Compresses loud samples near the limit, because a hard cut would crackle.</summary>
    private static float Soften(float sample)
    {
        const float knee = 0.8f;
        var loud = Math.Abs(sample) - knee;
        return loud <= 0 ? sample : MathF.CopySign(knee + (1 - knee) * MathF.Tanh(loud / (1 - knee)), sample);
    }
}
