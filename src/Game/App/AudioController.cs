using Dornapel.Game.PlayerData;
using Dornapel.Platform.Sound;

namespace Dornapel.Game.App;

/// <summary>Music and sounds, as loud as the player wants them.</summary>
public sealed class AudioController
{
    public bool IsMusicEnabled => prefs.GetFloat(DBKeys.MusicVolume) > 0;

    public bool IsFxEnabled => prefs.GetFloat(DBKeys.SoundVolume) > 0;

    private readonly Mixer mixer;
    private readonly SoundLibrary sounds;
    private readonly SPrefs prefs;

    public AudioController(Mixer mixer, SoundLibrary sounds, SPrefs prefs)
    {
        (this.mixer, this.sounds, this.prefs) = (mixer, sounds, prefs);
        SoundVolumeChanged();
    }

    public void Play(string sound) => mixer.Effects.Play(sounds[sound]);

    /// <summary>Plays on silently while music is off, and is heard again once it is on.</summary>
    public void SetMusic(string music) => mixer.PlayMusic(sounds[music]);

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
        mixer.Music.Volume = prefs.GetFloat(DBKeys.MusicVolume);
        mixer.Effects.Volume = prefs.GetFloat(DBKeys.SoundVolume);
    }
}
