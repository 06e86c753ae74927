using System.Collections.Concurrent;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Clips;

/// <summary>
/// Every clip by its name, "thing/state". A state that a thing lacks is taken from "*/state", the default of its kind;
/// where that is missing too, a short stand-in plays, and the log names it once.
/// </summary>
public sealed class ClipLibrary(IEnumerable<Clip> clips, Log log)
{
    private const double StandInLength = 0.25;

    private readonly Dictionary<string, Clip> byName = clips.ToDictionary(clip => clip.Name);
    private readonly ConcurrentDictionary<(string, string), Clip> found = new();

    public IEnumerable<string> Names => byName.Keys;

    public bool Has(string thing, string state) => byName.ContainsKey($"{thing}/{state}");

    public Clip Get(string thing, string state) => found.GetOrAdd((thing, state), Find);

    private Clip Find((string Thing, string State) wanted)
    {
        var name = $"{wanted.Thing}/{wanted.State}";
        if (byName.TryGetValue(name, out var clip) || byName.TryGetValue($"*/{wanted.State}", out clip)) return clip;
        log.Warn($"There is no clip {name} and no */{wanted.State}: a stand-in plays.");
        return new Clip { Name = name, Length = StandInLength };
    }
}
