using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Obstacles;

/// <summary>Which kinds of obstacles and sweets have a mind of their own. All others live by their row in the tables of kinds.</summary>
public static class ObstacleRules
{
    public static void AddTo(Level level)
    {
        Add(MoveTurn.DiamondRings, ObstacleItemType.DiamondRing1, new CandyDiamondRingObstacleController(level));
        Add(MoveTurn.BalanceChests, ObstacleItemType.ChestObstacle1, new BalanceChestObstacleController(level));
        Add(MoveTurn.LetterBoxes, ObstacleItemType.LetterBoxCandy1, new LetterBoxObstacleController(level));
        level.Obstacles.SetRule(ObstacleItemType.SunFlower1, new SunFlowerObstacleController(level));
        level.Obstacles.SetRule(ObstacleItemType.PinkJelly1, new PinkJellyObstacleController(level));
        level.Obstacles.SetRule(ObstacleItemType.Ribbon1, new RibbonObstacleController(level));
        level.Obstacles.SetRule(ObstacleItemType.ChickenFlyBird1, new ChickenEggFlyObstacleController(level));
        level.Obstacles.SetRule(ObstacleItemType.JarRedBug1, new JarRedBugObstacleController(level));
        level.Mechanics.Add(MoveTurn.Balloons, new BalloonManager(level));

        void Add<TRule>(MoveTurn turn, ObstacleItemType family, TRule rule) where TRule : ObstacleRule, IMoveMechanic
        {
            level.Obstacles.SetRule(family, rule);
            level.Mechanics.Add(turn, rule);
        }
    }
}
