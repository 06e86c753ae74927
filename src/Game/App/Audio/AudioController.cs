using Dornapel.Game.PlayerData;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Plays music and sounds at the player's volumes.</summary>
public sealed partial class AudioController
{
    public const float DefaultSFXValue = 1;
    private const double FadeSeconds = 0.4;
    private const double PauseFadeSeconds = 0.2;

    /// <summary>Called when the player switches the effects on or off.</summary>
    public delegate void SFXToggle(bool isOn);

    public bool IsMusicEnabled => StoredVolume(DBKeys.MusicVolume) > 0;

    public bool IsFxEnabled => StoredVolume(DBKeys.SoundVolume) > 0;

    /// <summary>Whether music is on. Setting it starts or stops the chosen music, but doesn't change the stored volume.</summary>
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

    /// <summary>Chooses the pieces of music. By default, the time of day is always noon.</summary>
    public MusicPlan Plan { get; init; } = new(() => DateTime.MinValue.AddHours(12));

    /// <summary>Raised when a sound or a piece of music starts.</summary>
    public event Action<string>? Played;

    private event SFXToggle? SFXToggleEvent;

    private readonly SPrefs prefs;
    private readonly Clock clock;
    private readonly EffectVoices effects;
    private readonly Dictionary<string, double> lastPlayed = [];
    private readonly Variety variety = new();
    private (string Piece, double From)? song;
    private bool isSongPlaying;
    private bool isSfxPaused;
    private Motion? pauseFade;

    /// <summary>The part of the music's volume that is heard: 1, or less while the music pauses.</summary>
    private double musicShare = 1;

    /// <param name="clock">A clock that runs in real time.</param>
    public AudioController(Mixer mixer, SoundLibrary sounds, SPrefs prefs, Clock clock)
    {
        Mixer = mixer;
        Sounds = sounds;
        this.prefs = prefs;
        this.clock = clock;
        effects = new(mixer.Effects, clock);
        SoundVolumeChanged();
    }

    /// <summary>Limits a volume to 1. A value below 0 means the usual volume.</summary>
    public static float Volume(float value, float usual) => value >= 0 ? Math.Min(value, 1) : usual;

    /// <summary>Plays a sound by its name, unless it was played too shortly before.</summary>
    public void Play(string sound)
    {
        var gap = Sounds.OptionsOf(sound).Gap;
        if (gap > 0 && lastPlayed.TryGetValue(sound, out var last) && clock.Now - last <= gap) return;
        lastPlayed[sound] = clock.Now;
        Play(sound, MyAudioPlayType.Multiple, DefaultSFXValue);
    }

    public void StopSound(string sound)
    {
        foreach (var variant in Sounds.AllOf(sound)) effects.Stop(variant, FadeSeconds);
    }

    public void StopSound<T>(T name) where T : struct, Enum
    {
        if (GetAudioClip(name) is { } sound) StopSound(sound);
    }

    /// <summary>Chooses a piece of music for <see cref="PlaySong"/>.</summary>
    public void SetMusic(MusicName music) => song = Plan[music];

    /// <summary>Starts the chosen music, silently while its volume is 0.</summary>
    public void PlaySong()
    {
        if (song is not { } chosen) return;
        isSongPlaying = true;
        // If the music was paused, it must be heard again.
        if (pauseFade is not null) PauseMusic(isPaused: false);
        var volume = Sounds.OptionsOf(chosen.Piece).Volume;
        var hasStarted = Mixer.PlayMusic(Sounds[chosen.Piece], volume, FadeSeconds, chosen.From);
        if (hasStarted) Played?.Invoke(chosen.Piece);
    }

    /// <param name="afterStop">Called when the music has faded out; at once if nothing has to fade.</param>
    public void StopSong(Action? afterStop = null, bool fastStop = false)
    {
        var seconds = isSongPlaying && !fastStop ? FadeSeconds : 0;
        isSongPlaying = false;
        Mixer.StopMusic(seconds);
        if (seconds == 0) afterStop?.Invoke();
        else if (afterStop is not null) clock.After(seconds, afterStop);
    }

    /// <summary>Fades the music out and pauses it, or continues it from there.</summary>
    public void PauseMusic(bool isPaused)
    {
        pauseFade?.Stop();
        if (!isPaused) Mixer.Music.IsPaused = false;
        var from = musicShare;
        pauseFade = clock.Change(PauseFadeSeconds, t =>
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

    /// <summary>Applies the stored volumes. Call it after they have changed elsewhere, for example with a restored save.</summary>
    public void SoundVolumeChanged()
    {
        Mixer.Music.Volume = StoredVolume(DBKeys.MusicVolume) * musicShare;
        Mixer.Effects.Volume = isSfxPaused ? 0 : StoredVolume(DBKeys.SoundVolume);
    }

    private static string? GetAudioClip<T>(T name) where T : struct, Enum => Enum.GetName(name) is { } clip and not "None" ? clip : null;

    private float StoredVolume(string key) => Volume(prefs.GetFloat(key), usual: 0);

    private void Play(string? sound, MyAudioPlayType mode, float volume)
    {
        if (sound is null || Mixer.Effects.Volume == 0) return;
        var options = Sounds.OptionsOf(sound);
        var (loudness, pitch) = options.Varies ? variety.Vary() : (1, 1);
        var variant = variety.Choose(sound, Sounds.AllOf(sound));
        var totalVolume = options.Volume * loudness * Volume(volume, DefaultSFXValue);
        var hasStarted = effects.Play(variant, mode, totalVolume, pitch);
        if (hasStarted) Played?.Invoke(sound);
    }
}
