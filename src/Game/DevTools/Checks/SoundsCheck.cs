using Dornapel.Platform.Logging;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that every sound has the right format and is complete, and that every alias names a sound.</summary>
public sealed class SoundsCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        var faults = new List<string>();
        var sounds = new SoundLibrary(assets.PathOf("sounds"), new Log((_, line) =>
        {
            lock (faults) faults.Add($"sounds: {line}");
        }));
        var files = assets.Find("sounds", ".ogg").Select(file => Path.GetFileNameWithoutExtension(file));
        // Reading the length of a sound opens its file, and the log receives any fault.
        foreach (var sound in sounds.Names.Concat(files).SelectMany(sounds.AllOf)) _ = sound.Seconds;
        lock (faults) return [.. faults];
    }
}
