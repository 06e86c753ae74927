using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Dornapel.Platform.Logging;
using SDL;
using static SDL.SDL3;

namespace Dornapel.Platform.Sound;

/// <summary>
/// The player's loudspeaker. Without one, the game runs silently, and looks now and then whether there is one again: the desktop's sound
/// server may start after the game, or anew.
/// </summary>
public sealed class Speaker : IDisposable
{
    private const int SecondsBetweenLooks = 3;

    private readonly Mixer mixer;
    private readonly GCHandle self;
    private readonly PeriodicTimer timer = new(TimeSpan.FromSeconds(SecondsBetweenLooks));
    private readonly Task looking;
    private unsafe SDL_AudioStream* stream;
    private float[] buffer = [];

    public Speaker(Mixer mixer, Log log)
    {
        this.mixer = mixer;
        self = GCHandle.Alloc(this);
        if (!Open()) log.Info($"No sound, because there is nothing to play it on. {SDL_GetError()}");
        looking = KeepOpen();
    }

    public void Dispose()
    {
        timer.Dispose();
        looking.Wait();
        Close();
        self.Free();
    }

    /// <summary>Runs on another thread, because some sound servers take long to answer.</summary>
    private async Task KeepOpen()
    {
        while (await timer.WaitForNextTickAsync())
        {
            if (IsHeard()) continue;
            Close();
            // All sound servers of Linux understand PulseAudio. While none runs, SDL would otherwise open the sound card itself, and a
            // server that starts later could not use it.
            if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pulseaudio");
            Open();
            SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        }
    }

    private unsafe bool Open()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Sound.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) && HasCard())
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, GCHandle.ToIntPtr(self));
        if (stream == null) return false;
        mixer.DropMissedSounds();
        return SDL_ResumeAudioStreamDevice(stream);
    }

    private unsafe void Close()
    {
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Returns false if ALSA has no sound card, because ALSA would fill the player's terminal with errors.</summary>
    private static bool HasCard() => SDL_GetCurrentAudioDriver() != "alsa" || Directory.Exists("/dev/snd");

    /// <summary>Whether the sound reaches a device that still exists. SDL goes on asking for samples when the device is gone.</summary>
    private unsafe bool IsHeard()
    {
        if (stream == null) return false;
        var name = SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(stream));
        using var devices = SDL_GetAudioPlaybackDevices();
        for (var i = 0; i < (devices?.Count ?? 0); i++)
            if (SDL_GetAudioDeviceName(devices![i]) == name) return true;
        return false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void Fill(nint user, SDL_AudioStream* stream, int bytes, int total)
    {
        if (GCHandle.FromIntPtr(user).Target is not Speaker speaker) return;
        // An even number, because samples come in pairs: left and right.
        var samples = (bytes / sizeof(float) + 1) & ~1;
        if (speaker.buffer.Length < samples) speaker.buffer = new float[samples];
        var part = speaker.buffer.AsSpan(0, samples);
        speaker.mixer.Mix(part);
        fixed (float* start = part) SDL_PutAudioStreamData(stream, (nint)start, samples * sizeof(float));
    }
}
