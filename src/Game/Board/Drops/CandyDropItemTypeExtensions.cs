using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.Board;

/// <summary>Questions about a kind of drop. They also accept unknown numbers, which may come from a file or an editor.</summary>
public static partial class CandyDropItemTypeExtensions
{
    public static bool CheckColorAt(this DropItemType type) => type is >= BlueColor and <= RedColor;
    public static DropItemType ColorToBalloon(this DropItemType type) => type.CheckColorAt() ? FlyBalloon1 + (type - BlueColor) : type;

    /// <summary>The name in quests, in English.</summary>
    public static string GetNameFromDropType(this DropItemType type) => type switch
    {
        >= BlueColor and <= RedColor => type.ToString().Replace("Color", " Candy"),
        Bomb => "TNT",
        RocketHorizontal or RocketVertical => "Knife",
        MultiColorBooster => "Magic Ball",
        Propeller => "Flying Whisk",
        _ => "-",
    };
}
