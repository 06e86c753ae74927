using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Board;

/// <summary>What counts for a goal, as the editor's counters see it.</summary>
public static partial class TargetItemExtensions
{
    /// <summary>One of the six plain colours.</summary>
    public static bool CheckIsColorType(this Match3TargetItemEnum goal) => goal is >= BlueColor and <= RedColor;
}
