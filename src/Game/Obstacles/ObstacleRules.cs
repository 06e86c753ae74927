/*
 * Wires the special obstacle, sweet and ground behaviour into a level. AddTo hands each controller
 * to level.Obstacles as the rule for one obstacle family, and those that also act after a move go
 * into level.Mechanics under a MoveOrder key. AddGround then sets up carpet, ropes and belts,
 * mostly as placers: callbacks that turn an obstacle type into state on a square instead of an
 * obstacle model.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using static Dornapel.Game.Board.ObstacleItemType;

namespace Dornapel.Game.Obstacles;

/// <summary>Sets up the obstacles and sweets with special behaviour. All others just follow their rows in the tables of kinds.</summary>
public static class ObstacleRules
{
    private static readonly (MyBoardItemSquarePosition Step, ObstacleItemType Rope, ObstacleItemType BreakableRope, ObstacleItemType Belt)[]
        Directions =
    [
        (Left, RopeLeft, BreakableRopeLeft, TransporterObstacleLeft),
        (Right, RopeRight, BreakableRopeRight, TransporterObstacleRight),
        (Up, RopeUp, BreakableRopeUp, TransporterObstacleUp),
        (Down, RopeDown, BreakableRopeDown, TransporterObstacleDown),
    ];

    /// <summary>
    /// Needs level.Board, Matches, Controls and Drops to be set already, because constructors
    /// called here store the board or subscribe to events. Running it twice on one level would
    /// subscribe those handlers twice, so one removed sweet would send off two ladybugs.
    /// </summary>
    public static void AddTo(Level level)
    {
        Add(MoveOrder.YellowJelly, YellowJelly1, new YellowJellyManager(level));
        Add(MoveOrder.DiamondRings, DiamondRing1, new CandyDiamondRingObstacleController(level));
        Add(MoveOrder.BalanceChests, ChestObstacle1, new BalanceChestObstacleController(level));
        Add(MoveOrder.LetterBoxes, LetterBoxCandy1, new LetterBoxObstacleController(level));
        level.Obstacles.SetRule(SunFlower1, new SunFlowerObstacleController(level));
        level.Obstacles.SetRule(PinkJelly1, new PinkJellyObstacleController(level));
        level.Obstacles.SetRule(Ribbon1, new RibbonObstacleController(level));
        var eggs = new ChickenEggFlyObstacleController(level);
        level.Obstacles.SetRule(ChickenFlyBird1, eggs);
        // A changed area can bring eggs that are all cracked already, and then no hit would come
        // to start the flight.
        level.Events.OnActiveBoardChangeSignal += eggs.FlyAllChicken;
        level.Obstacles.SetRule(JarRedBug1, new JarRedBugObstacleController(level));
        // A letter box that is open but empty in the level file starts with a letter.
        level.Obstacles.SetPlacer([LetterBoxCandy2], (square, _) => level.Obstacles.CreateObstacleItemModel(square, LetterBoxCandy1));
        // Balloons are sweets, not obstacles, so they get a turn after each move but no obstacle
        // rule.
        level.Mechanics.Add(MoveOrder.Balloons, new BalloonManager(level));
        AddGround(level);

        // Both registrations must share one instance: the letter boxes, for example, use the same
        // pending routine in hits and in moves.
        void Add<TRule>(MoveOrder turn, ObstacleItemType family, TRule rule) where TRule : BoardCandyObstacleItemController, IMoveMechanic
        {
            level.Obstacles.SetRule(family, rule);
            level.Mechanics.Add(turn, rule);
        }
    }

    /// <summary>Sets up everything that lies between the squares or on the ground.</summary>
    private static void AddGround(Level level)
    {
        var carpet = new BackCarpetClothManager(level);
        level.BackCarpet = carpet;
        level.BreakableRopes = new BreakableRopeManager(level);
        level.Obstacles.SetPlacer([BackCarpet], (square, _) => carpet.CreateBackCarpetModel(square));
        foreach (var (step, rope, breakableRope, belt) in Directions)
        {
            level.Obstacles.SetPlacer([rope], (square, _) => CreateRopeModel(level.Board, square, step));
            level.Obstacles.SetPlacer([breakableRope], (square, _) => CreateBreakableRopeModel(level.Board, square, step));
            // The first belt laid on a square stays, and a later one is ignored.
            level.Obstacles.SetPlacer([belt], (square, _) => square.Belt ??= new(square.Pos, step));
        }
    }

    // The level file may list the rope between two squares at both of them.
    private static void CreateRopeModel(MyBoardManager board, MyBoardItemSquareModel square, MyBoardItemSquarePosition step)
    {
        if (!board.IsRopeBlockingBetween(square.Pos, square.Pos + step)) square.Ropes |= step.Side;
    }

    private static void CreateBreakableRopeModel(MyBoardManager board, MyBoardItemSquareModel square, MyBoardItemSquarePosition step)
    {
        // Marking one of the two squares is enough, since breaking the rope clears the facing
        // sides of both.
        if (!board.IsBreakableRopeBlockingBetween(square.Pos, square.Pos + step)) square.BreakableRopes |= step.Side;
    }
}
