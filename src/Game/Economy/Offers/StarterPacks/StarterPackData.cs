/*
 * Holds the figures of the rotating starter packs: how long each is offered, in which order, what
 * it contains, and from which level.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="StarterPackShowPattern2">Indexes of <paramref name="AllAvalibleOffers"/>, in the order in which they are offered.</param>
public sealed record StarterPackData(
    int OfferVisibleTimeInMinutes, IReadOnlyList<int> StarterPackShowPattern2, IReadOnlyList<Vexo_OfferPackData> AllAvalibleOffers,
    int UnlockLevel = Globalvariables.StarterPackUnlockLevel) : IFigures
{
    public static string File => "starter-packs.json";

    /// <summary>
    /// Pattern indexes are only checked for being 0 or more. One past the end of AllAvalibleOffers
    /// passes here, and IsViable in Vexo_StarterPackScript then leaves it out of the rotation.
    /// </summary>
    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(UnlockLevel, 1, "unlockLevel"),
        .. Check.Within(OfferVisibleTimeInMinutes, 1, 60000, "offerVisibleTimeInMinutes"),
        .. Check.Each(StarterPackShowPattern2, "starterPackShowPattern2", (index, place) => Check.AtLeast(index, 0, place)),
        .. Check.Each(AllAvalibleOffers, "allAvalibleOffers", (offer, place) => offer.RewardDatas.Faults(place)),
    ];
}
