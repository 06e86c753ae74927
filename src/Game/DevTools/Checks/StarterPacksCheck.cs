using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that the order of the starter packs has no repeated or unknown packs, which the game would skip.</summary>
public sealed class StarterPacksCheck : IAssetCheck
{
    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        // FiguresCheck reports a file that can't be read.
        if (new Figures(name => assets.ReadIfThere($"data/{name}"), Log.Silent).Read<StarterPackData>() is not { } data) return [];
        var order = data.StarterPackShowPattern2;
        var packCount = data.AllAvalibleOffers.Count;
        IEnumerable<string> faults =
        [
            .. order.CountBy(pack => pack).Where(listing => listing.Value > 1)
                .Select(listing => $"pack {listing.Key} is listed {listing.Value} times, but offered once in each round. List it once."),
            .. order.Distinct().Where(pack => pack >= packCount)
                .Select(pack => $"there is no pack {pack}. The first is 0, and the last {packCount - 1}."),
        ];
        return faults.Select(fault => (Fault)$"data/{StarterPackData.File}: starterPackShowPattern2: {fault}");
    }
}
