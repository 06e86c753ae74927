using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>
/// Checks that the order of the starter packs lists each pack only once, and no unknown pack. The game skips such entries.
/// </summary>
public sealed class StarterPacksCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        // FiguresCheck reports a file that can't be read.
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
