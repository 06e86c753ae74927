using Dornapel.Platform.Time;

namespace Dornapel.Platform.Sound;

/// <summary>Adds up all that sounds at one moment. A <see cref="Speaker"/> plays the sum; a test can listen to it in an array.</summary>
public sealed class Mixer
{
    public Bus Effects { get; }

    public Bus Music { get; }

    /// <summary>The player is elsewhere: nothing sounds, and nothing is lost.</summary>
    public bool IsPaused { set => Effects.IsHeld = Music.IsHeld = value; }

    private readonly Lock gate = new();
    private Voice? music;

    /// <param name="clock">Runs like the clock on the wall.</param>
    public Mixer(Clock clock)
    {
        Effects = new Bus(clock, gate);
        Music = new Bus(clock, gate);
    }

    /// <summary>One music at a time: the old one fades out under the new one. The one that is playing plays on.</summary>
    public void PlayMusic(Sound sound, double fade = 0.4)
    {
        if (music is { IsPlaying: true } && music.Sound == sound) return;
        var follows = music is { IsPlaying: true };
        StopMusic(fade);
        music = Music.Play(sound, loops: true, fadeIn: follows ? fade : 0);
    }

    public void StopMusic(double fade = 0.4)
    {
        music?.Stop(fade);
        music = null;
    }

    /// <summary>Writes what comes next, <see cref="Sound.Rate"/> times a second left and right.</summary>
    public void Mix(Span<float> buffer)
    {
        buffer.Clear();
        lock (gate)
        {
            Effects.AddTo(buffer);
            Music.AddTo(buffer);
        }
        foreach (ref var sample in buffer) sample = Soften(sample);
    }

    /// <summary>Bends what is too loud gently towards the limit. A hard cut would crackle.</summary>
    private static float Soften(float sample)
    {
        const float knee = 0.8f;
        var loud = Math.Abs(sample) - knee;
        return loud <= 0 ? sample : MathF.CopySign(knee + (1 - knee) * MathF.Tanh(loud / (1 - knee)), sample);
    }
}
