using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The use of a special sweet, or of two together.</summary>
/// <param name="Type">The sweet that went off, or that was moved onto the other.</param>
/// <param name="Partner">The other sweet of a combination, or none.</param>
/// <param name="IsCreatedByCombo">Whether a combination made this sweet. Statistics then count only the combination.</param>
public readonly record struct PowerUpUse(
    MyBoardItemSquarePosition Pos, DropItemType Type, DropItemType Partner = DropItemType.None, bool IsCreatedByCombo = false)
{
    public bool IsCombo => Partner != DropItemType.None;

    /// <summary>A four-sided rocket counts as a rocket only in a combination.</summary>
    public SwapType SwapType => Type == DropItemType.FourSideRocket && !IsCombo ? SwapType.Candy_Candy : SwapTypeOf(Type, Partner);

    /// <summary>The order of the two makes no difference.</summary>
    public static SwapType SwapTypeOf(DropItemType first, DropItemType second)
    {
        var low = Math.Min(Rank(first), Rank(second));
        var high = Math.Max(Rank(first), Rank(second));
        // In the enum, each pair of equals is followed by its combinations with the higher ranks.
        ReadOnlySpan<SwapType> pairsOfEquals =
        [
            SwapType.Candy_Candy, SwapType.Rocket_Rocket, SwapType.Bomb_Bomb, SwapType.Propeller_Propeller,
            SwapType.MultiColorBooster_MultiColorBooster,
        ];
        return pairsOfEquals[low] + (high - low);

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
