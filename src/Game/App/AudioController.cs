using Dornapel.Game.PlayerData;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Music and sounds, as loud as the player wants them.</summary>
public sealed class AudioController
{
    public bool IsMusicEnabled => prefs.GetFloat(DBKeys.MusicVolume) > 0;

    public bool IsFxEnabled => prefs.GetFloat(DBKeys.SoundVolume) > 0;

    public Mixer Mixer { get; }

    public SoundLibrary Sounds { get; }

    /// <summary>A sound or a piece of music begins.</summary>
    public event Action<string>? Played;

    private readonly SPrefs prefs;
    private readonly Clock clock;
    private readonly Dictionary<string, (double Time, Voice Voice)> lastPlayed = [];

    /// <param name="clock">Runs like the clock on the wall.</param>
    public AudioController(Mixer mixer, SoundLibrary sounds, SPrefs prefs, Clock clock)
    {
        (Mixer, Sounds, this.prefs, this.clock) = (mixer, sounds, prefs, clock);
        SoundVolumeChanged();
    }

    public void Play(string sound)
    {
        var manner = Sounds.MannerOf(sound);
        if (lastPlayed.TryGetValue(sound, out var last) && clock.Now - last.Time <= manner.Gap) return;
        lastPlayed[sound] = (clock.Now, Mixer.Effects.Play(Sounds[sound], manner.Volume));
        Played?.Invoke(sound);
    }

    public void StopSound(string sound)
    {
        if (lastPlayed.TryGetValue(sound, out var last)) last.Voice.Stop(fade: 0.4);
    }

    /// <summary>Plays on silently while music is off, and is heard again once it is on.</summary>
    /// <param name="wait">Seconds of silence before it, for a jingle.</param>
    public void SetMusic(string music, double wait = 0)
    {
        if (Mixer.PlayMusic(Sounds[music], Sounds.MannerOf(music).Volume, wait: wait)) Played?.Invoke(music);
    }

    public void StopSong() => Mixer.StopMusic();

    public void SetMusicVolume(float volume)
    {
        prefs.SetFloat(DBKeys.MusicVolume, volume);
        SoundVolumeChanged();
    }

    public void SetSfxVolume(float volume)
    {
        prefs.SetFloat(DBKeys.SoundVolume, volume);
        SoundVolumeChanged();
    }

    private void SoundVolumeChanged()
    {
        Mixer.Music.Volume = prefs.GetFloat(DBKeys.MusicVolume);
        Mixer.Effects.Volume = prefs.GetFloat(DBKeys.SoundVolume);
    }
}
