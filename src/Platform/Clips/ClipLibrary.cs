using System.Collections.Concurrent;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Platform.Clips;

/// <summary>
/// All clips by name, "object/state". If there is no clip Box3/Idle, Box/Idle plays, or else */Idle. If all three are missing, a short
/// empty clip takes their place, and the log names it once.
/// </summary>
public sealed class ClipLibrary(IEnumerable<Clip> clips, Log log)
{
    private const double StandInLength = 0.25;

    // The clips are read when the first one is needed. The home screen needs none.
    private readonly Lazy<Dictionary<string, Clip>> byName = new(() => clips.DistinctBy(clip => clip.Name).ToDictionary(clip => clip.Name));
    private readonly ConcurrentDictionary<(string, string), Clip> found = new();

    /// <summary>Loads all clips of the game. Clips from an unreadable file count as missing, and the log names the file.</summary>
    public static ClipLibrary Load(AssetFiles assets, Log log)
    {
        return new(assets.Find("clips", ".json").SelectMany(Read), log);

        IReadOnlyList<Clip> Read(string file)
        {
            try
            {
                return ClipReader.Read(assets.Read(file));
            }
            catch (FormatException broken)
            {
                log.Error($"{file} can't be read, stand-ins play for its clips: {broken.Message}");
                return [];
            }
        }
    }

    public IEnumerable<string> Names => byName.Value.Keys;

    public bool Has(string thing, string state) => byName.Value.ContainsKey($"{thing}/{state}");

    public Clip Get(string thing, string state) => found.GetOrAdd((thing, state), Find);

    private Clip Find((string Thing, string State) wanted)
    {
        var name = $"{wanted.Thing}/{wanted.State}";
        var digit = wanted.Thing.AsSpan().IndexOfAnyInRange('0', '9');
        var family = digit > 0 ? wanted.Thing[..digit] : "*";
        if (byName.Value.TryGetValue(name, out var clip)
            || byName.Value.TryGetValue($"{family}/{wanted.State}", out clip)
            || byName.Value.TryGetValue($"*/{wanted.State}", out clip)) return clip;
        log.Warn($"Cant Play{wanted.Thing} Anim {wanted.State}: there is no clip {name} and no */{wanted.State}, so a stand-in plays.");
        return new Clip { Name = name, Length = StandInLength };
    }
}
