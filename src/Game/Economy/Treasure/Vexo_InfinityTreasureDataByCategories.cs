using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The chain of one tab.</summary>
public sealed record Vexo_InfinityTreasureDataByCategories(
    SidePanels EndlessType, IReadOnlyList<Vexo_InfinityTreasureDataByIndex> SaleOfferDataByCategories);
