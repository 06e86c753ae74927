using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Play;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class CandyLevelOutOfMovesOfferMaster
{
    /// <summary>The offer of a rung, if the player has come far enough for it.</summary>
    public CandyLevelOutOfMovesOffersInfo? Get_SpecialOfferInfo(int orderIndex) =>
        m_SpecialOffers.Find(offer => offer.m_order_Index == orderIndex);
}

public sealed partial class PlayerLevels
{
    public List<Match3DropTargetItemData> GetTargetsFor(int number) => [.. GetLevelData(number)?.targetItems ?? []];

    /// <summary>What was played last, from its start. Null before the first play.</summary>
    public MyCandyLevelMaster? ReloadCurrentLevel() => ResetCurrentLevelData(null);
}
