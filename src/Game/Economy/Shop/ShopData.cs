/*
 * Holds the shop's packs and the coins paid for an advertisement, as read from its JSON file, and
 * reports mistakes in them.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <summary>The packs that the shop sells.</summary>
/// <param name="CoinsForAd">The number of coins for watching an advertisement.</param>
public sealed record ShopData(IReadOnlyList<ShopPack> Bundles, IReadOnlyList<ShopPack> CoinPacks, int CoinsForAd) : IFigures
{
    public static string File => "shop.json";

    /// <summary>
    /// Names are counted across both lists, so a bundle and a heap of coins can't share one either.
    /// Null entries are skipped there, because their names can't be read.
    /// </summary>
    public IEnumerable<string> Faults() =>
    [
        .. Check.Each(Bundles, "bundles", (pack, place) => pack.Faults(place)),
        .. Check.Each(CoinPacks, "coinPacks", (pack, place) => pack.Faults(place)),
        .. Bundles.Concat(CoinPacks).Where(pack => pack is not null).CountBy(pack => pack.Name).Where(name => name.Value > 1)
            .Select(name => $"{name.Key}: {name.Value} packs have this name, and only one could be had each day. Rename the others."),
        .. Check.AtLeast(CoinsForAd, 1, "coinsForAd"),
    ];
}
