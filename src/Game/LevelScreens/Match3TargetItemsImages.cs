/*
 * Turns a goal into the path of its picture. The overload that takes a level counts the obstacles
 * placed there and shows the commonest type that serves the goal. Without a match it hands over to
 * the other overload, which works from the goal alone: first a fixed list, then the obstacle
 * table, then the pictures of drops.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.LevelScreens;

/// <summary>The pictures of the goals.</summary>
internal static class Match3TargetItemsImages
{
    /// <summary>
    /// Several kinds can share one goal. DistinctBy keeps the first of them, because ToDictionary
    /// throws on a repeated key.
    /// </summary>
    private static readonly Dictionary<Match3TargetItemEnum, ObstacleItemType> Obstacles =
        ObstacleKinds.Everything.Where(kind => kind.FamilyGoal != None).DistinctBy(kind => kind.FamilyGoal)
            .ToDictionary(kind => kind.FamilyGoal, kind => kind.Family);

    /// <summary>Returns the picture of a goal in this level. For an obstacle with layers, it shows the most frequent layer.</summary>
    public static string Of(Match3TargetItemEnum goal, CandyLevelData? level)
    {
        // Stays null without a level. Types unknown to ObstacleKinds are dropped before Get is
        // called on them.
        var layers = level?.squaresItem
            .SelectMany(square => square.obstaclesItemData)
            .Select(obstacle => obstacle.obstacleType)
            .Where(type => ObstacleKinds.Exists(type) && ObstacleKinds.Get(type).FamilyGoal == goal)
            .CountBy(type => type)
            .ToList();
        // None needs its own check, because kinds without a goal carry None and would match it. On
        // equal counts the greater enum value wins.
        if (goal == None || layers is not { Count: > 0 }) return Of(goal);
        return Match3BoardItemSpriteHandler.GetBoardCandyObstacleItemSprite(layers.MaxBy(counted => (counted.Value, counted.Key)).Key);
    }

    /// <param name="look">The sweet to show, if the goal accepts several.</param>
    public static string Of(Match3TargetItemEnum goal, DropItemType look = DropItemType.None)
    {
        // A given sweet decides the picture, and the goal then matters only for JamCups.
        if (look != DropItemType.None) return goal == JamCups ? $"blocks/JamCupsBlock.{look}" : $"drops/{look}";
        // The named arms win over the obstacle table, so a goal listed here never reaches the
        // lookup in the last arm.
        return goal switch
        {
            BlueCup2 => "drops/BlueCup",
            Rocket => "drops/RocketHorizontal",
            AnyPowerUp => "drops/FourSideRocket",
            Balloon or Boomerang or JamCups or HenBlock => $"goals/{goal}",
            JarRedBug => "effects/Ladybug",
            SimpleBox or WoodenBox => $"obstacles/{goal}2",
            IceLayer or IceLayer2 => "goals/IceLayer3",
            IceCubeLayer => "obstacles/IceObstacleLayer2",
            PinkJelly => "goals/PinkJelly2",
            YellowJelly => "goals/YellowJelly1",
            BackCarpet => "goals/BackCarpet",
            Akhrot => "obstacles/Akhrot2",
            CoinObstacle or None => "rewards/Coin",
            MilkBottle => "blocks/MilkBottlesBlock.Bottle",
            StraberryPie => "blocks/StraberryPieBlock.Pie4",
            PurpleChocolate => "blocks/PurpleChocolateBlock.Piece",
            FlowerSeed => "blocks/FlowerSeedBlock.Flower",
            ChocoKulfi => "blocks/ChocoKulfiBlock.Kulfi",
            BlueCartoon or BigPenguin => $"blocks/{goal}",
            _ => Obstacles.TryGetValue(goal, out var family) ? $"obstacles/{family}" : $"drops/{goal}",
        };
    }
}
