using Dornapel.Game.PlayerData;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Music and sounds, as loud as the player wants them. Nothing but the two setters changes what the player has chosen.</summary>
public sealed partial class AudioController
{
    public const float DefaultSFXValue = 1;
    private const double Fade = 0.4;
    private const double PauseFade = 0.2;

    /// <summary>Hears whether the effects are on now.</summary>
    public delegate void SFXToggle(bool isOn);

    public bool IsMusicEnabled => Stored(DBKeys.MusicVolume) > 0;

    public bool IsFxEnabled => Stored(DBKeys.SoundVolume) > 0;

    /// <summary>Setting it starts the chosen music, or stops it.</summary>
    public bool MusicEnabled
    {
        get => IsMusicEnabled;
        set
        {
            if (value) PlaySong();
            else StopSong();
        }
    }

    public Mixer Mixer { get; }

    public SoundLibrary Sounds { get; }

    /// <summary>Where the player is it is noon, unless somebody knows better.</summary>
    public MusicPlan Plan { get; init; } = new(() => DateTime.MinValue.AddHours(12));

    /// <summary>A sound or a piece of music begins.</summary>
    public event Action<string>? Played;

    private event SFXToggle? SFXToggleEvent;

    private readonly SPrefs prefs;
    private readonly Clock clock;
    private readonly EffectVoices effects;
    private readonly Dictionary<string, double> lastPlayed = [];
    private readonly Variety variety = new();
    private (string Piece, double From)? song;
    private bool isSinging;
    private bool isSfxPaused;
    private Motion? pausing;
    private double musicShare = 1;

    /// <param name="clock">Runs like the clock on the wall.</param>
    public AudioController(Mixer mixer, SoundLibrary sounds, SPrefs prefs, Clock clock)
    {
        Mixer = mixer;
        Sounds = sounds;
        this.prefs = prefs;
        this.clock = clock;
        effects = new(mixer.Effects, clock);
        SoundVolumeChanged();
    }

    /// <summary>A volume between 0 and 1; below 0 stands for the usual one.</summary>
    public static float Volume(float value, float usual) => value >= 0 ? Math.Min(value, 1) : usual;

    /// <summary>Any sound of the folder. It keeps to itself the gap that is written there.</summary>
    public void Play(string sound)
    {
        if (Sounds.MannerOf(sound).Gap is > 0 and var gap && lastPlayed.TryGetValue(sound, out var last) && clock.Now - last <= gap) return;
        lastPlayed[sound] = clock.Now;
        Play(sound, MyAudioPlayType.Multiple, DefaultSFXValue);
    }

    public void StopSound(string sound)
    {
        foreach (var one in Sounds.AllOf(sound)) effects.Stop(one, Fade);
    }

    public void StopSound<T>(T name) where T : struct, Enum
    {
        if (GetAudioClip(name) is { } sound) StopSound(sound);
    }

    /// <summary>Chooses a piece of music for <see cref="PlaySong"/>.</summary>
    public void SetMusic(MusicName music) => song = Plan[music];

    /// <summary>It plays on silently while music is off, and is heard again once it is on.</summary>
    public void PlaySong()
    {
        if (song is not var (piece, from)) return;
        isSinging = true;
        if (pausing is not null) PauseMusic(false);
        if (Mixer.PlayMusic(Sounds[piece], Sounds.MannerOf(piece).Volume, Fade, from)) Played?.Invoke(piece);
    }

    /// <param name="afterStop">Called when the music has faded; at once when there was none.</param>
    public void StopSong(Action? afterStop = null, bool fastStop = false)
    {
        var seconds = isSinging && !fastStop ? Fade : 0;
        isSinging = false;
        Mixer.StopMusic(seconds);
        if (seconds == 0) afterStop?.Invoke();
        else if (afterStop is not null) clock.After(seconds, afterStop);
    }

    /// <summary>The music fades and stands still, or goes on from there.</summary>
    public void PauseMusic(bool isPaused)
    {
        pausing?.Stop();
        if (!isPaused) Mixer.Music.IsPaused = false;
        var from = musicShare;
        pausing = clock.Change(PauseFade, t =>
        {
            musicShare = double.Lerp(from, isPaused ? 0 : 1, t);
            Mixer.Music.IsPaused = isPaused && t >= 1;
            SoundVolumeChanged();
        });
    }

    public void SetMusicVolume(float volume)
    {
        prefs.SetFloat(DBKeys.MusicVolume, volume);
        SoundVolumeChanged();
    }

    public void SetSfxVolume(float volume)
    {
        var wasOn = IsFxEnabled;
        prefs.SetFloat(DBKeys.SoundVolume, volume);
        SoundVolumeChanged();
        if (IsFxEnabled != wasOn) SFXToggleEvent?.Invoke(IsFxEnabled);
    }

    /// <summary>For whoever has changed the stored volumes, as by bringing back a saved game.</summary>
    public void SoundVolumeChanged()
    {
        Mixer.Music.Volume = Stored(DBKeys.MusicVolume) * musicShare;
        Mixer.Effects.Volume = isSfxPaused ? 0 : Stored(DBKeys.SoundVolume);
    }

    private static string? GetAudioClip<T>(T name) where T : struct, Enum => Enum.GetName(name) is { } clip and not "None" ? clip : null;

    private float Stored(string key) => Volume(prefs.GetFloat(key), 0);

    private void Play(string? sound, MyAudioPlayType mode, float volume)
    {
        if (sound is null || Mixer.Effects.Volume == 0) return;
        var manner = Sounds.MannerOf(sound);
        var (louder, pitch) = manner.Varies ? variety.Vary() : (1, 1);
        var voice = variety.Choose(sound, Sounds.AllOf(sound));
        if (effects.Play(voice, mode, manner.Volume * louder * Volume(volume, DefaultSFXValue), pitch)) Played?.Invoke(sound);
    }
}
