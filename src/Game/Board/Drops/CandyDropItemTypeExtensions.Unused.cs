/*
 * Sorts drop types into groups and converts between plain colours, boomerangs and balloons. The
 * conversions keep the distance from the first member of a group, so they depend on the three
 * groups listing their colours in the same order without gaps in the enum. Matching reduces both
 * drops to their plain colour first and then compares.
 */
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.Board;

// Members that nothing calls. The rest of each class is in its own file.

public static partial class CandyDropItemTypeExtensions
{
    public static bool CheckBoomerangAt(this DropItemType type) => type is >= Boomerang1 and <= Boomerang6;
    public static bool CheckBalloonAt(this DropItemType type) => type is >= FlyBalloon1 and <= FlyBalloon6;
    /// <summary>
    /// ToColor comes first, so boomerangs and balloons count as coloured too.
    /// </summary>
    public static bool CheckColorCandyAt(this DropItemType type) => type.ToColor().CheckColorAt();

    /// <summary>Whether the two match.</summary>
    public static bool CheckCollectableAt(this DropItemType one, DropItemType other) =>
        one.CheckColorCandyAt() && one.ToColor() == other.ToColor();

    /// <summary>
    /// Boomerangs and balloons aren't power-ups here.
    /// </summary>
    public static bool IsPowerUp(this DropItemType type) => type is Bomb or MultiColorBooster or Propeller || type.IsAnyKindOfRocket();
    public static bool IsAnyKindOfRocket(this DropItemType type) => type is RocketHorizontal or RocketVertical or FourSideRocket;

    // These methods convert one kind to another of the same colour, and return all other kinds unchanged.
    public static DropItemType ToColor(this DropItemType type) => type.BoomerangToColor().BalloonToColor();

    /// <summary>
    /// The third colour is BlueColor + 2 and becomes Boomerang1 + 2, which is Boomerang3.
    /// </summary>
    public static DropItemType ColorToBoomerang(this DropItemType type) => type.CheckColorAt() ? Boomerang1 + (type - BlueColor) : type;
    public static DropItemType BoomerangToColor(this DropItemType type) => type.CheckBoomerangAt() ? BlueColor + (type - Boomerang1) : type;

    /// <summary>
    /// Only boomerangs change; a plain colour has to go through ColorToBoomerang first.
    /// </summary>
    public static DropItemType BoomerangToBallon(this DropItemType type) =>
        type.CheckBoomerangAt() ? FlyBalloon1 + (type - Boomerang1) : type;

    public static DropItemType BalloonToColor(this DropItemType type) => type.CheckBalloonAt() ? BlueColor + (type - FlyBalloon1) : type;

    public static DropItemType BalloonToBoomerang(this DropItemType type) =>
        type.CheckBalloonAt() ? Boomerang1 + (type - FlyBalloon1) : type;

    /// <summary>
    /// The first two arms go before the table, so they override its goals. A type without a row
    /// gives None, because Exists is asked before Get.
    /// </summary>
    public static Match3TargetItemEnum GetTargetItemTypeForDropType(this DropItemType type) => type switch
    {
        BlueCup => Match3TargetItemEnum.BlueCup2,
        FourSideRocket => Match3TargetItemEnum.Rocket,
        _ => DropKinds.Exists(type) ? DropKinds.Get(type).Goal : Match3TargetItemEnum.None,
    };

    /// <summary>Drops without a jump of their own fly like a propeller.</summary>
    public static JumpObjType GetJumpType(this DropItemType type) => type switch
    {
        Bomb => JumpObjType.Bomb,
        RocketHorizontal => JumpObjType.RocketHorizontal,
        RocketVertical => JumpObjType.RocketVertical,
        MultiColorBooster => JumpObjType.MultiColorBooster,
        _ => JumpObjType.Propeller,
    };
}
