using System.Collections.Concurrent;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Platform.Clips;

/// <summary>
/// Every clip by its name, "thing/state". A thing with a number, like Box3, takes the states that it lacks from its family, Box;
/// what the family lacks comes from "*/state". Where that is missing too, a short stand-in plays, and the log names it once.
/// </summary>
public sealed class ClipLibrary(IEnumerable<Clip> clips, Log log)
{
    private const double StandInLength = 0.25;

    // Read when the first is wanted: the home needs none.
    private readonly Lazy<Dictionary<string, Clip>> byName = new(() => clips.DistinctBy(clip => clip.Name).ToDictionary(clip => clip.Name));
    private readonly ConcurrentDictionary<(string, string), Clip> found = new();

    /// <summary>All clips that the game brings along. For those of a file that can't be read stand-ins play, and the log says so.</summary>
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
        var family = wanted.Thing.AsSpan().IndexOfAnyInRange('0', '9') is > 0 and var number ? wanted.Thing[..number] : "*";
        if (byName.Value.TryGetValue(name, out var clip)
            || byName.Value.TryGetValue($"{family}/{wanted.State}", out clip)
            || byName.Value.TryGetValue($"*/{wanted.State}", out clip)) return clip;
        log.Warn($"Cant Play{wanted.Thing} Anim {wanted.State}: there is no clip {name} and no */{wanted.State}, so a stand-in plays.");
        return new Clip { Name = name, Length = StandInLength };
    }
}
