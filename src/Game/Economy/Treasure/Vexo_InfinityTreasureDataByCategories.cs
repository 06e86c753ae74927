using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The chain of offers in one tab of the endless treasure.</summary>
public sealed record Vexo_InfinityTreasureDataByCategories(
    SidePanels EndlessType, IReadOnlyList<Vexo_InfinityTreasureDataByIndex> SaleOfferDataByCategories);
