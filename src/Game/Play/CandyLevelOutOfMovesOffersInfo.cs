using Dornapel.Game.Board;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.Play;

/// <summary>An offer of moves and special sweets for coins, when the moves have run out.</summary>
public sealed partial record CandyLevelOutOfMovesOffersInfo
{
    /// <summary>The position in the series of offers.</summary>
    public int m_order_Index { get; init; }

    /// <summary>The first level in which it is offered.</summary>
    public int minLevel { get; init; }

    public int coinAmount { get; init; }

    public int moveCount { get; init; }

    public int TNTCount { get; init; }

    /// <summary>The number of single rockets.</summary>
    public int TwinKnifeCount { get; init; }

    public int PropellerCount { get; init; }

    /// <summary>The number of rainbows.</summary>
    public int MagicBowlBoosterCount { get; init; }

    /// <summary>The special sweets, in order. All rockets are horizontal here. On the board, about half of them are vertical.</summary>
    public IReadOnlyList<DropItemType> ToDropItemList() =>
    [
        .. Enumerable.Repeat(Propeller, PropellerCount),
        .. Enumerable.Repeat(MultiColorBooster, MagicBowlBoosterCount),
        .. Enumerable.Repeat(RocketHorizontal, TwinKnifeCount),
        .. Enumerable.Repeat(Bomb, TNTCount),
    ];
}
