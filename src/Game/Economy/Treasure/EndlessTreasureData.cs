using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <param name="UnlockedAt">It runs for players above this level.</param>
/// <param name="Weekdays">On other days its button is hidden.</param>
public sealed record EndlessTreasureData(
    int UnlockedAt,
    int EventTimeInMinutes,
    int EventHoldInMinutes,
    IReadOnlyList<DayOfWeek> Weekdays,
    IReadOnlyList<Vexo_InfinityTreasureDataByIndex> MainPanel,
    IReadOnlyList<Vexo_InfinityTreasureDataByIndex> Coin,
    IReadOnlyList<Vexo_InfinityTreasureDataByIndex> Booster) : IFigures
{
    public static string File => "endless-treasure.json";

    public IReadOnlyList<Vexo_InfinityTreasureDataByIndex> ChainOf(SidePanels panel) => panel switch
    {
        SidePanels.MainPanel => MainPanel,
        SidePanels.Coin => Coin,
        _ => Booster,
    };

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(UnlockedAt, 0, "unlockedAt"),
        .. Check.Within(EventTimeInMinutes, 1, 60000, "eventTimeInMinutes"),
        .. Check.Within(EventHoldInMinutes, 1, 60000, "eventHoldInMinutes"),
        .. Check.Each(Weekdays, "weekdays", (_, _) => []),
        .. Enum.GetValues<SidePanels>().SelectMany(panel =>
            Check.Each(ChainOf(panel), $"the chain {panel}", (offer, place) => offer.Faults(place), EndlessTreasure.MaxCardShow)),
    ];
}
