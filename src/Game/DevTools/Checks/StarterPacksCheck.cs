using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>The order of the starter packs lists each once, and none that doesn't exist. The game passes over such slips.</summary>
public sealed class StarterPacksCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        // One that can't be read is named by the check of all figures.
        if (new Figures(name => assets.ReadIfThere($"data/{name}"), Log.Silent).Read<StarterPackData>() is not { } data) return [];
        var order = data.StarterPackShowPattern2;
        var packs = data.AllAvalibleOffers.Count;
        IEnumerable<string> faults =
        [
            .. order.CountBy(pack => pack).Where(pack => pack.Value > 1)
                .Select(pack => $"pack {pack.Key} is listed {pack.Value} times, but offered once in each round. List it once."),
            .. order.Distinct().Where(pack => pack >= packs)
                .Select(pack => $"there is no pack {pack}. The first is 0, and the last {packs - 1}."),
        ];
        return faults.Select(fault => $"data/{StarterPackData.File}: starterPackShowPattern2: {fault}");
    }
}
