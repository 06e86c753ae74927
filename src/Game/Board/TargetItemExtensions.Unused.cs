using static Dornapel.Game.Board.Match3TargetItemEnum;
using Drop = Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.Board;

// Members that nothing calls. The rest of each class is in its own file.

public static partial class TargetItemExtensions
{
    public static bool IsDropType(this Match3TargetItemEnum goal) =>
        goal.CheckIsColorType() || goal is BlueCup or Bomb or Rocket or MultiColorBooster or Propeller or AnyPowerUp
            or PinkFruit or Boomerang or Balloon or Penguin or LeafAndTeddy;

    public static bool IsBlockType(this Match3TargetItemEnum goal) =>
        goal is ChocoKulfi or MilkBottle or JamCups or StraberryPie or PurpleChocolate or FlowerSeed or HenBlock or BlueCartoon;

    public static bool IsPowerUp(this Match3TargetItemEnum goal) => goal is Bomb or Rocket or AnyPowerUp;
    public static bool IsTargetSwappable(this Match3TargetItemEnum goal) => goal is (>= None and <= RedColor) or Boomerang or Balloon;

    /// <summary>Returns only <see cref="Drop.None"/> if no drop counts for the goal, and also for the rainbow.</summary>
    public static List<Drop> GetDropTargetType(this Match3TargetItemEnum goal) => goal switch
    {
        BlueCup or BlueCup2 => [Drop.BlueCup],
        Rocket => [Drop.RocketHorizontal, Drop.RocketVertical],
        AnyPowerUp => [Drop.RocketHorizontal, Drop.RocketVertical, Drop.MultiColorBooster, Drop.FourSideRocket, Drop.Bomb, Drop.Propeller],
        _ when goal != MultiColorBooster && goal.IsDropType() =>
            [.. DropKinds.Everything.Where(kind => kind.Goal == goal).Select(kind => kind.Type)],
        _ => [Drop.None],
    };

    /// <summary>Returns the obstacles that count for the goal, each with its layers from the thinnest to the thickest.</summary>
    public static List<ObstacleItemType> GetObstacleTargetType(this Match3TargetItemEnum goal) => goal switch
    {
        None or Clock => [],
        IceLayer => [.. LayersOf(IceCubeLayer), .. LayersOf(IceLayer), .. LayersOf(IceLayer2)],
        IceLayer2 => [.. LayersOf(IceLayer), .. LayersOf(IceLayer2), .. LayersOf(IceCubeLayer)],
        SimpleBox or WoodenBox or CrossRope => [.. LayersOf(goal).OrderBy(type => ObstacleKinds.Get(type).Durability)],
        _ => [.. LayersOf(goal)],
    };

    private static IEnumerable<ObstacleItemType> LayersOf(Match3TargetItemEnum goal) =>
        Enum.GetValues<ObstacleItemType>().Where(type => type.GetTargetTypeForObstacle() == goal);
}
