using Dornapel.Game.Board;
using static Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.LevelScreens;

/// <summary>The picture that stands for each goal.</summary>
internal static class GoalPictures
{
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
            CrossRope or HoneyBee or WaterMelon or SunFlower or WhiteCream or YellowCream or YellowJelly
                or DiamondRing or Tshirt or JarRedBug or Clock => $"obstacles/{goal}1",
            PinkJelly => "obstacles/PinkJelly3",
            LetterBox => "obstacles/LetterBoxCandy1",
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
            _ => $"drops/{goal}",
        };
}
