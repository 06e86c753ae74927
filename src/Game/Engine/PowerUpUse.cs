using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Special sweets went off.</summary>
/// <param name="Pos">Where.</param>
/// <param name="Type">The one that went off, or that was moved onto the other.</param>
/// <param name="Partner">The other one of a combination; else none.</param>
/// <param name="IsCreatedByCombo">A combination had made it: no use of its own.</param>
public readonly record struct PowerUpUse(
    MyBoardItemSquarePosition Pos, DropItemType Type, DropItemType Partner = DropItemType.None, bool IsCreatedByCombo = false)
{
    public bool IsCombo => Partner != DropItemType.None;

    /// <summary>A four-sided rocket has no kind of its own; in a combination it is a rocket.</summary>
    public SwapType SwapType => Type == DropItemType.FourSideRocket && !IsCombo ? SwapType.Candy_Candy : SwapTypeOf(Type, Partner);

    /// <summary>The order of the two makes no difference.</summary>
    public static SwapType SwapTypeOf(DropItemType one, DropItemType other)
    {
        var low = Math.Min(Rank(one), Rank(other));
        var high = Math.Max(Rank(one), Rank(other));
        ReadOnlySpan<SwapType> twins =
        [
            SwapType.Candy_Candy, SwapType.Rocket_Rocket, SwapType.Bomb_Bomb, SwapType.Propeller_Propeller,
            SwapType.MultiColorBooster_MultiColorBooster,
        ];
        return twins[low] + (high - low);

        static int Rank(DropItemType type) => type switch
        {
            DropItemType.RocketHorizontal or DropItemType.RocketVertical or DropItemType.FourSideRocket => 1,
            DropItemType.Bomb => 2,
            DropItemType.Propeller => 3,
            DropItemType.MultiColorBooster => 4,
            _ => 0,
        };
    }
}
