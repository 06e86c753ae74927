using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.PowerUps;

/// <summary>Shakes everything around a blast. It is only an animation, and changes nothing in the game.</summary>
internal sealed class ShockWave(Level level)
{
    private const double SquaresPerSecond = 10;

    /// <summary>The distance by which a blast moves the sweets beside it, in squares.</summary>
    private const double Strength = 0.5;

    /// <summary>How quickly this distance shrinks further out.</summary>
    private const double Fading = 2.25;

    /// <summary>Pulls everything on the board towards two sweets that merge, the nearest first.</summary>
    /// <param name="centre">The square where they merge.</param>
    /// <param name="primary">The other sweet's square, if the pull is towards the middle between both squares.</param>
    public void ShakeAllClose(MyBoardItemSquarePosition centre, MyBoardItemSquarePosition? primary = null)
    {
        var (x, y) = centre.ToVector2();
        var (otherX, otherY) = (primary ?? centre).ToVector2();
        var middle = ((x + otherX) / 2, (y + otherY) / 2);
        foreach (var square in level.Board)
            if (square.Pos != centre && square.Pos != primary) ShakeSingle(square, centre, middle, -Strength);
    }

    /// <summary>Pushes the eight squares around a centre away from it.</summary>
    public void ShakeAway(MyBoardItemSquarePosition centre)
    {
        foreach (var side in MyBoardItemSquarePosition.EightNeighbours)
            if (level.Board.ValidatePosition(centre + side)) ShakeSingle(level.Board[centre + side], centre, centre.ToVector2(), Strength);
    }

    /// <summary>Shakes a square beside a blast or the line of a rocket.</summary>
    /// <param name="source">The square where the bomb or the rocket went off.</param>
    public void Shake(MyBoardItemSquarePosition pos, MyBoardItemSquarePosition awayFrom, MyBoardItemSquarePosition source)
    {
        if (!level.Board.ValidatePosition(pos)) return;
        var square = level.Board[pos];
        if (CanShake(square)) level.Show(square.Container!, PowerUpClip.Push, (pos - awayFrom).Angle);
        if (square.PriorObstacle is { Kind.ShakesNearBlasts: true } obstacle) AnimateRocketShake(obstacle, pos - awayFrom, pos - source);
        var block = level.Blocks.GetSquareGroupBlock(pos);
        if (block is { Kind.ShakesNearBlasts: true } && block.Playing is not { IsRunning: true })
            level.Show(block, State.Click);
    }

    /// <param name="centre">The square where the wave begins.</param>
    /// <param name="source">The place that the sweet is pushed away from, or pulled towards if the strength is negative.</param>
    private void ShakeSingle(
        MyBoardItemSquareModel square, MyBoardItemSquarePosition centre, (double X, double Y) source, double strength)
    {
        // All eight neighbours move at the same time.
        var distance = square.Pos.SingleDistanceTo(centre) == 1 ? 1 : square.Pos.EuclideanDistanceTo(centre);
        level.Clock.After(distance / SquaresPerSecond, () =>
        {
            if (!CanShake(square)) return;
            var (x, y) = square.Pos.ToVector2();
            var offsetX = x - source.X;
            var offsetY = y - source.Y;
            var push = strength / Math.Pow(double.Hypot(offsetX, offsetY), Fading);
            square.Container!.Motion = new PushMotion(level.Clock.Now, (x, y), (x + offsetX * push, y + offsetY * push));
        }, level.Life);
    }

    private void AnimateRocketShake(
        BoardCandyObstacleItemModel obstacle, MyBoardItemSquarePosition offset, MyBoardItemSquarePosition fromSource)
    {
        // A rocket that passes above or below pushes the obstacle in the direction of its flight.
        var side = offset.SquareCol != 0 ? offset.SquareCol : fromSource.SquareCol;
        if (!obstacle.Kind.LeansAway) level.Show(obstacle, State.Click);
        else if (side != 0) level.Show(obstacle, side > 0 ? State.ShakeRight : State.ShakeLeft);
    }

    private bool CanShake(MyBoardItemSquareModel square)
    {
        if (square is not { CanMoveItem: true, Container: { Stable: true, IsMoving: false } container }) return false;
        var isAnimated = container.Playing is { IsRunning: true } || container.Motion?.EndsAt > level.Clock.Now;
        return !isAnimated;
    }
}
