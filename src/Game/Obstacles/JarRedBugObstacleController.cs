using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Obstacles;

/// <summary>
/// Every hit lets a ladybug out of the jar. It settles on an orange or red sweet, and flies to its goal when that sweet is removed. If
/// there is no such sweet, it flies to its goal at once.
/// </summary>
public sealed class JarRedBugObstacleController : BoardCandyObstacleItemController
{
    private const Match3TargetItemEnum Goal = Match3TargetItemEnum.JarRedBug;
    private const string LockTarget = "JarRedBugTarget";

    /// <summary>The speed in squares a second. Distant sweets are reached at twice this speed.</summary>
    private const double JarRedBugBaseSpeed = 5;
    private const int MaxNearDistance = 4;

    private static readonly (double X, double Y) Swing = (0.8, 0.8);

    private static readonly DropItemType[] DropPriorityToFlyOnForBugs = [DropItemType.OrangeColor, DropItemType.RedColor];

    public JarRedBugObstacleController(Level level) : base(level)
    {
        level.Drops.Removed += (square, drop, _) =>
        {
            if (drop.IsLadyBugOn) level.Goals.CreateTween(square.Pos, Goal);
        };
    }

    protected override void Release(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle)
    {
        foreach (var colour in DropPriorityToFlyOnForBugs)
        {
            var seats = Level.Board.Where(seat => seat.Drop?.Type == colour && !seat.IsLocked && IsSeat(seat)).ToList();
            if (seats.Count == 0) continue;
            FlyToTargetObject(square, Level.Dice.Pick(seats));
            return;
        }
        Level.Goals.CreateTween(square.Pos, Goal);
    }

    private static bool IsSeat(MyBoardItemSquareModel square) =>
        square is { HasObstacleItem: false, DisableLadybug: false, Drop: { Kind.IsPlainColour: true, IsLadyBugOn: false } };

    private void FlyToTargetObject(MyBoardItemSquareModel jarSquare, MyBoardItemSquareModel seat)
    {
        var distance = jarSquare.Pos.SingleDistanceTo(seat.Pos);
        var speed = distance > MaxNearDistance ? 2 * JarRedBugBaseSpeed : JarRedBugBaseSpeed;
        var duration = distance / speed;
        var sweet = seat.Drop!;
        sweet.IsBugChoosen = true;
        var hold = seat.Locks.Take(LockTarget);
        var waiting = Level.Waiting.Take(LockTarget);
        var from = jarSquare.Pos.ToVector2();
        var to = seat.Pos.ToVector2();
        var flight = new CurvedMotion(Level.Clock.Now, duration, from, to, Swing, AutoEase.QuadInOut);
        Level.Add(new Effect(Level.GetNewId(), "Ladybug", from) { Motion = flight }, State.Idle);
        Level.Clock.After(duration, () =>
        {
            hold.Release();
            waiting.Release();
            sweet.IsBugChoosen = false;
            if (IsSeat(seat)) seat.Drop!.IsLadyBugOn = true;
            else Level.Goals.CreateTween(seat.Pos, Goal);
            Level.Matches.CatchUp(seat);
            // By now, the jar may be gone, and sweets can fall into its square.
            Level.Gravity.FindSquareGravity(jarSquare);
            Level.Gravity.FindSquareGravity(jarSquare.Pos + Down);
        }, Level.Life);
    }
}
