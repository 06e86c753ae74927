using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Obstacles;

/// <summary>Which kinds of obstacles and sweets have a mind of their own. All others live by their row in the tables of kinds.</summary>
public static class ObstacleRules
{
    /// <summary>Gives a level the behaviour of its obstacles and sweets. What acts once a move comes back, in its order.</summary>
    public static IEnumerable<IMoveMechanic> AddTo(Level level)
    {
        var rings = new CandyDiamondRingObstacleController(level);
        var chests = new BalanceChestObstacleController(level);
        var letterBoxes = new LetterBoxObstacleController(level);
        level.Obstacles.SetRule(ObstacleItemType.DiamondRing1, rings);
        level.Obstacles.SetRule(ObstacleItemType.ChestObstacle1, chests);
        level.Obstacles.SetRule(ObstacleItemType.LetterBoxCandy1, letterBoxes);
        level.Obstacles.SetRule(ObstacleItemType.SunFlower1, new SunFlowerObstacleController(level));
        level.Obstacles.SetRule(ObstacleItemType.PinkJelly1, new PinkJellyObstacleController(level));
        level.Obstacles.SetRule(ObstacleItemType.Ribbon1, new RibbonObstacleController(level));
        level.Obstacles.SetRule(ObstacleItemType.ChickenFlyBird1, new ChickenEggFlyObstacleController(level));
        level.Obstacles.SetRule(ObstacleItemType.JarRedBug1, new JarRedBugObstacleController(level));
        return [rings, chests, letterBoxes, new BalloonManager(level)];
    }
}
