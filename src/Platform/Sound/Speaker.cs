using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Dornapel.Platform.Logging;
using SDL;
using static SDL.SDL3;

namespace Dornapel.Platform.Sound;

/// <summary>The player's loudspeaker. Without one, the game runs silently.</summary>
public sealed unsafe class Speaker : IDisposable
{
    private readonly Mixer mixer;
    private readonly GCHandle self;
    private readonly SDL_AudioStream* stream;
    private float[] buffer = [];

    public Speaker(Mixer mixer, Log log)
    {
        this.mixer = mixer;
        self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Sound.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) && HasCard())
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, GCHandle.ToIntPtr(self));
        if (stream == null) log.Info($"No sound, because there is nothing to play it on. {SDL_GetError()}");
        else SDL_ResumeAudioStreamDevice(stream);
    }

    public void Dispose()
    {
        if (stream != null) SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        self.Free();
    }

    /// <summary>Returns false if ALSA has no sound card, because ALSA would fill the player's terminal with errors.</summary>
    private static bool HasCard() => SDL_GetCurrentAudioDriver() != "alsa" || Directory.Exists("/dev/snd");

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint user, SDL_AudioStream* stream, int bytes, int total)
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
