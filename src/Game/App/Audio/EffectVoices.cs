using Dornapel.Platform.Sound;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>
/// The effects that are playing: a pool of voices, and one more that all repeats share. A repeat is a sound that is played again too soon.
/// </summary>
internal sealed class EffectVoices(Bus bus, Clock clock)
{
    private const int PoolSize = 28;

    /// <summary>The pool of voices.</summary>
    private readonly List<Voice> ArrayFxSource = [];

    /// <summary>The time at which each sound was last played, not counting its repeats.</summary>
    private readonly Dictionary<Sound, double> TimeFlags = [];

    /// <summary>The voice that repeats share.</summary>
    private Voice? CurrentFxSource;

    /// <returns>False if every voice is in use, so the sound is dropped.</returns>
    public bool Play(Sound sound, MyAudioPlayType mode, double volume, double pitch)
    {
        if (IsRepeat(sound, mode))
        {
            CurrentFxSource?.Stop();
            CurrentFxSource = bus.Play(sound, volume, pitch: pitch);
            return true;
        }
        TimeFlags[sound] = clock.Now;
        if (ArrayFxSource.Count == PoolSize) ArrayFxSource.RemoveAll(voice => !voice.IsPlaying);
        if (ArrayFxSource.Count == PoolSize) return false;
        ArrayFxSource.Add(bus.Play(sound, volume, pitch: pitch));
        return true;
    }

    /// <param name="sound">Null for all sounds.</param>
    public void Stop(Sound? sound, double fade)
    {
        foreach (var voice in ArrayFxSource.Append(CurrentFxSource))
            if (sound is null || voice?.Sound == sound) voice?.Stop(fade);
    }

    private bool IsRepeat(Sound sound, MyAudioPlayType mode) => TimeFlags.TryGetValue(sound, out var time) && mode switch
    {
        MyAudioPlayType.Single => clock.Now - time < sound.Seconds,
        MyAudioPlayType.Frame => clock.Now - time < Clock.Frame / 2,
        _ => false,
    };
}
