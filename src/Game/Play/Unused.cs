using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Play;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class CandyLevelOutOfMovesOfferMaster
{
    /// <summary>The offer at a position in the series, if the player has come far enough for it.</summary>
    public CandyLevelOutOfMovesOffersInfo? Get_SpecialOfferInfo(int orderIndex) =>
        m_SpecialOffers.Find(offer => offer.m_order_Index == orderIndex);
}

public sealed partial class PlayerLevels
{
    public List<Match3DropTargetItemData> GetTargetsFor(int number) => [.. GetLevelData(number)?.targetItems ?? []];

    /// <summary>Plays the level on the screen again from its start. Returns null if there is none.</summary>
    public MyCandyLevelMaster? ReloadCurrentLevel() => ResetCurrentLevelData(boosters: null);
}
