using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <summary>What the shop sells.</summary>
/// <param name="CoinsForAd">What a watched advertisement pays.</param>
public sealed record ShopData(IReadOnlyList<ShopPack> Bundles, IReadOnlyList<ShopPack> CoinPacks, int CoinsForAd) : IFigures
{
    public static string File => "shop.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.Each(Bundles, "bundles", (pack, place) => pack.Faults(place)),
        .. Check.Each(CoinPacks, "coinPacks", (pack, place) => pack.Faults(place)),
        .. Check.AtLeast(CoinsForAd, 1, "coinsForAd"),
    ];
}
