using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Board;

/// <summary>Questions about the kind of a goal.</summary>
public static partial class TargetItemExtensions
{
    /// <summary>Whether the goal is one of the six plain colours.</summary>
    public static bool CheckIsColorType(this Match3TargetItemEnum goal) => goal is >= BlueColor and <= RedColor;
}
