using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using SDL;
using static SDL.SDL3;

namespace Dornapel.Platform.Sound;

/// <summary>
/// The player's loudspeaker. Without one, the game runs silently. On Linux, it looks again every few seconds, because the sound server may
/// start after the game, or anew.
/// </summary>
public sealed unsafe class Speaker : IDisposable
{
    private const double SecondsBetweenLooks = 3;
    private const ulong MaxMillisecondsToLook = 1000;

    /// <summary>A loudspeaker that plays asks for samples many times a second.</summary>
    private const ulong MaxMillisecondsBetweenSamples = 500;

    private readonly Mixer mixer;
    private readonly Clock clock;
    private readonly Life life = new();
    private readonly GCHandle self;
    private SDL_AudioStream* stream;
    private float[] buffer = [];
    private ulong lastFilled = SDL_GetTicks();

    /// <param name="clock">A clock of the thread that polls SDL's events. On another thread, looking would damage SDL's memory.</param>
    public Speaker(Mixer mixer, Clock clock, Log log)
    {
        this.mixer = mixer;
        this.clock = clock;
        self = GCHandle.Alloc(this);
        if (!Open()) log.Info($"No sound, because there is nothing to play it on. {SDL_GetError()}");
        if (OperatingSystem.IsLinux()) LookLater();
    }

    public void Dispose()
    {
        life.End();
        Close();
        self.Free();
    }

    private void LookLater() => clock.After(SecondsBetweenLooks, Look, life);

    private void Look()
    {
        if (IsHeard())
        {
            LookLater();
            return;
        }
        Close();
        // All sound servers understand PulseAudio. While none runs, SDL would otherwise open the sound card itself, and a server that
        // starts later could not use it.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pulseaudio");
        var began = SDL_GetTicks();
        var isOpen = Open();
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        // A server that doesn't answer would hold up the game each time.
        if (isOpen || SDL_GetTicks() - began < MaxMillisecondsToLook) LookLater();
    }

    private bool Open()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Sound.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) && HasCard())
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, GCHandle.ToIntPtr(self));
        return stream != null && SDL_ResumeAudioStreamDevice(stream);
    }

    private void Close()
    {
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Returns false if ALSA has no sound card, because ALSA would fill the player's terminal with errors.</summary>
    private static bool HasCard() => SDL_GetCurrentAudioDriver() != "alsa" || Directory.Exists("/dev/snd");

    /// <summary>
    /// Whether the sound reaches a device. When a sound server ends, SDL goes on asking for samples, but no longer lists the device.
    /// </summary>
    private bool IsHeard()
    {
        if (stream == null) return false;
        var usesServer = SDL_GetCurrentAudioDriver() is "pulseaudio" or "pipewire";
        if (!usesServer) return true;
        var name = SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(stream));
        using var devices = SDL_GetAudioPlaybackDevices();
        for (var i = 0; i < (devices?.Count ?? 0); i++)
            if (SDL_GetAudioDeviceName(devices![i]) == name) return true;
        return false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint user, SDL_AudioStream* stream, int bytes, int total)
    {
        if (GCHandle.FromIntPtr(user).Target is not Speaker speaker) return;
        var now = SDL_GetTicks();
        if (now - speaker.lastFilled > MaxMillisecondsBetweenSamples) speaker.mixer.DropMissedSounds();
        speaker.lastFilled = now;
        // An even number, because samples come in pairs: left and right.
        var samples = (bytes / sizeof(float) + 1) & ~1;
        if (speaker.buffer.Length < samples) speaker.buffer = new float[samples];
        var part = speaker.buffer.AsSpan(0, samples);
        speaker.mixer.Mix(part);
        fixed (float* start = part) SDL_PutAudioStreamData(stream, (nint)start, samples * sizeof(float));
    }
}
