using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.PowerUps;

/// <summary>Shows what goes off to everything around it: nothing here changes a rule.</summary>
internal sealed class ShockWave(Level level)
{
    private const double SquaresPerSecond = 10;
    private const double Reach = 4.5;

    /// <summary>Pushes everything near away from a square, the nearest first.</summary>
    public void ShakeAllClose(MyBoardItemSquarePosition centre)
    {
        foreach (var square in level.Board)
        {
            var way = square.Pos - centre;
            if (way.Magnitude is 0 or > Reach) continue;
            var state = way.SingleDistanceTo(MyBoardItemSquarePosition.Self) == 1 ? PowerUpClip.Push : PowerUpClip.PushFar;
            level.Clock.After(way.Magnitude / SquaresPerSecond, () => Push(square, state, way.Angle), level.Life);
        }
    }

    /// <summary>Shakes one square beside a blast or a rocket's line.</summary>
    public void Shake(MyBoardItemSquarePosition pos, MyBoardItemSquarePosition awayFrom)
    {
        if (!level.Board.ValidatePosition(pos)) return;
        var square = level.Board[pos];
        Push(square, PowerUpClip.Push, (pos - awayFrom).Angle);
        if (square.PriorObstacle is { Kind.ShakesNearBlasts: true } obstacle) level.Show(obstacle, State.Click);
        if (level.Blocks.GetSquareGroupBlock(pos) is { Playing: not { IsRunning: true } } block && block.Kind.ShakesNearBlasts)
            level.Show(block, State.Click);
    }

    private void Push(MyBoardItemSquareModel square, string state, double angle)
    {
        if (square is { CanMoveItem: true, Container: { Stable: true, IsMoving: false, Playing: not { IsRunning: true } } container })
            level.Show(container, state, angle);
    }
}
