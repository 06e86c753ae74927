using Dornapel.Game.Board;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.Play;

/// <summary>Moves and special sweets for coins, when the moves have run out.</summary>
public sealed partial record CandyLevelOutOfMovesOffersInfo
{
    /// <summary>Its rung on the ladder.</summary>
    public int m_order_Index { get; init; }

    /// <summary>The level from which on it is offered.</summary>
    public int minLevel { get; init; }

    public int coinAmount { get; init; }

    public int moveCount { get; init; }

    public int TNTCount { get; init; }

    public int TwinKnifeCount { get; init; }

    public int PropellerCount { get; init; }

    public int MagicBowlBoosterCount { get; init; }

    /// <summary>The special sweets, in the order in which they come. Rockets lie here; on the board half of them stand.</summary>
    public IReadOnlyList<DropItemType> ToDropItemList() =>
    [
        .. Enumerable.Repeat(Propeller, PropellerCount),
        .. Enumerable.Repeat(MultiColorBooster, MagicBowlBoosterCount),
        .. Enumerable.Repeat(RocketHorizontal, TwinKnifeCount),
        .. Enumerable.Repeat(Bomb, TNTCount),
    ];
}
