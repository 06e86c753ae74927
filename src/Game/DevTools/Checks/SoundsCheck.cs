using Dornapel.Platform.Logging;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Every sound has the right format and an end, and every other name for one leads to a file.</summary>
public sealed class SoundsCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        var faults = new List<string>();
        var sounds = new SoundLibrary(assets.PathOf("sounds"), new Log((_, line) =>
        {
            lock (faults) faults.Add($"sounds: {line}");
        }));
        foreach (var name in sounds.Names) _ = sounds[name].Seconds;
        lock (faults) return [.. faults];
    }
}
