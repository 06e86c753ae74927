using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>
/// The chains of the endless treasure, and how long it runs and rests. Its unlock level and its days are in the events' calendar.
/// </summary>
public sealed record EndlessTreasureData(
    int EventTimeInMinutes, int EventHoldInMinutes, IReadOnlyList<Vexo_InfinityTreasureDataByCategories> AllDatas) : IFigures
{
    public static string File => "endless-treasure.json";

    public IReadOnlyList<Vexo_InfinityTreasureDataByIndex> AllSaleOfferData(SidePanels tab) =>
        AllDatas.FirstOrDefault(chain => chain?.EndlessType == tab)?.SaleOfferDataByCategories ?? [];

    public IEnumerable<string> Faults() =>
    [
        .. Check.Within(EventTimeInMinutes, 1, 60000, "eventTimeInMinutes"),
        .. Check.Within(EventHoldInMinutes, 1, 60000, "eventHoldInMinutes"),
        // Each chain must be long enough to fill all cards.
        .. Enum.GetValues<SidePanels>().SelectMany(tab =>
            Check.Each(
                AllSaleOfferData(tab), $"the chain {tab}", (offer, place) => offer.Faults(place), min: EndlessTreasure.MaxCardShow)),
    ];
}
