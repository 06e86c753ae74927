/*
 * Maps a goal to the key of its picture. A given look wins over the switch; otherwise the switch
 * names particular goals, and the rest fall to the Obstacles table, then to a drop named after the
 * goal. For example, SimpleBox gives obstacles/SimpleBox2, and CoinObstacle and None both give the
 * coin.
 */
using Dornapel.Game.Board;
using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.LevelScreens;

/// <summary>The picture that stands for each goal.</summary>
internal static class GoalPictures
{
    /// <summary>
    /// Finds the obstacle family behind a goal. ToDictionary throws on a repeated key, so where
    /// several kinds share a goal, DistinctBy keeps the first in the order of
    /// ObstacleKinds.Everything. Kinds without a goal are left out.
    /// </summary>
    private static readonly Dictionary<Match3TargetItemEnum, ObstacleItemType> Obstacles =
        ObstacleKinds.Everything.Where(kind => kind.FamilyGoal != None).DistinctBy(kind => kind.FamilyGoal).ToDictionary(kind => kind.FamilyGoal, kind => kind.Family);

    /// <param name="look">The very drop that is meant, where a goal takes several.</param>
    public static string Of(Match3TargetItemEnum goal, DropItemType look = DropItemType.None) => look is not DropItemType.None
        ? goal == JamCups ? $"blocks/JamCupsBlock.{look}" : $"drops/{look}"
        : goal switch
        {
            BlueCup2 => "drops/BlueCup",
            Rocket => "drops/RocketHorizontal",
            AnyPowerUp => "drops/FourSideRocket",
            Balloon => "drops/FlyBalloon6",
            Boomerang => "drops/Boomerang1",
            SimpleBox or WoodenBox => $"obstacles/{goal}2",
            IceLayer or IceLayer2 => "obstacles/IceLayer3",
            IceCubeLayer => "obstacles/IceObstacleLayer2",
            PinkJelly => "obstacles/PinkJelly3",
            BackCarpet => "obstacles/BackCarpet",
            Akhrot => "obstacles/Akhrot2",
            CoinObstacle or None => "rewards/Coin",
            MilkBottle => "blocks/MilkBottlesBlock.Bottle",
            JamCups => "blocks/JamCupsBlock.PurpleColor",
            StraberryPie => "blocks/StraberryPieBlock.Pie4",
            PurpleChocolate => "blocks/PurpleChocolateBlock.Piece",
            FlowerSeed => "blocks/FlowerSeedBlock.Flower",
            ChocoKulfi => "blocks/ChocoKulfiBlock.Kulfi",
            HenBlock or BlueCartoon or BigPenguin => $"blocks/{goal}",
            _ => Obstacles.TryGetValue(goal, out var family) ? $"obstacles/{family}" : $"drops/{goal}",
        };
}
