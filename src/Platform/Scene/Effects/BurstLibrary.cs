using System.Text.Json;
using System.Text.Json.Serialization;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Platform.Scene;

/// <summary>All bursts by name. If a burst is missing, a small puff of stars is shown instead, and the log says so once.</summary>
public sealed class BurstLibrary
{
    private static readonly JsonSerializerOptions Options =
        new(JsonForms.Handwritten) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    private static readonly Burst StandIn = new() { Pictures = ["effects/Star"], Count = 5, Speed = new(200, 400), Drag = 3 };

    public IEnumerable<string> Names => bursts.Keys;

    private readonly Dictionary<string, Burst> bursts;
    private readonly Log log;

    /// <param name="text">The bursts as JSON. If they can't be read, the log says so, and stand-ins are shown.</param>
    public BurstLibrary(string text, Log log)
    {
        this.log = log;
        try
        {
            bursts = JsonSerializer.Deserialize<Dictionary<string, Burst>>(text, Options) ?? [];
        }
        catch (JsonException fault)
        {
            log.Error($"The bursts can't be read, so stand-ins are shown: {fault.Message}");
            bursts = [];
        }
    }

    public bool Has(string name) => bursts.ContainsKey(name);

    public Burst this[string name]
    {
        get
        {
            if (bursts.TryGetValue(name, out var burst)) return burst;
            log.Warn($"There is no burst {name}, so a stand-in is shown.");
            bursts[name] = StandIn;
            return StandIn;
        }
    }
}
