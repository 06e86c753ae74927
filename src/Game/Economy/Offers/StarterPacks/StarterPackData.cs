using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="ShowPattern">Places in <paramref name="Offers"/>, in the order in which they are offered.</param>
public sealed record StarterPackData(
    int UnlockLevel, int OfferVisibleTimeInMinutes, IReadOnlyList<int> ShowPattern, IReadOnlyList<Vexo_OfferPackData> Offers) : IFigures
{
    public static string File => "starter-packs.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(UnlockLevel, 1, "unlockLevel"),
        .. Check.Within(OfferVisibleTimeInMinutes, 1, 60000, "offerVisibleTimeInMinutes"),
        .. Check.Each(ShowPattern, "showPattern", (index, place) => Check.AtLeast(index, 0, place)),
        .. Check.Each(Offers, "offers", (offer, place) => offer.RewardDatas.Faults(place)),
    ];
}
