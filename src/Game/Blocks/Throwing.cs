using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Blocks;

/// <summary>What blocks throw over the board: it flies in an arc onto a sweet and takes its place.</summary>
internal static class Throwing
{
    /// <summary>A plain sweet that may make room. Squares that are closed to machines serve only where there are no others.</summary>
    public static MyBoardItemSquareModel? FindLandingSquare(this Level level)
    {
        var squares = level.PowerUpPlaces.GetRandomPowerUpPosList();
        return squares.Find(square => !square.DisableCreamMachine) ?? squares.FirstOrDefault();
    }

    /// <param name="speed">The further it flies, the faster: four times as far takes twice the time.</param>
    public static void Throw(
        this Level level, SquareGroupBlockModel from, MyBoardItemSquareModel to, string picture,
        double speed, double settleTime, Action place)
    {
        var dx = to.Pos.SquareCol - from.Middle.X;
        var dy = to.Pos.SquareRow - from.Middle.Y;
        // Near the upper edge there is less room for an arc.
        var height = Math.Abs(dx) * (to.Pos.SquareRow < level.Board.ActiveArea.EndPosition.SquareRow - 2 ? 0.5 : 0.25);
        level.Throw(from, to, picture, Math.Sqrt(2 * Math.Sqrt(dx * dx + dy * dy) / speed), height, settleTime, place);
    }

    /// <summary>Nothing else comes to the square meanwhile, and the board is not at rest before all has settled.</summary>
    /// <param name="settleTime">How long it lies before it may fall on.</param>
    /// <param name="place">Puts the thing on the square, which is empty by then.</param>
    public static void Throw(
        this Level level, SquareGroupBlockModel from, MyBoardItemSquareModel to, string picture,
        double time, double height, double settleTime, Action place)
    {
        var running = level.Running.AsignAnimation(picture);
        var hold = to.Locks.Take(picture);
        var end = ((double)to.Pos.SquareCol, (double)to.Pos.SquareRow);
        var flight = new CurvedMotion(level.Clock.Now, time, from.Middle, end, (0, height), AutoEase.SineInOut);
        level.Add(new Effect(level.GetNewId(), picture, from.Middle) { Motion = flight }, State.Throw);
        level.Clock.After(time, () =>
        {
            level.Drops.Discard(to);
            place();
            level.Show((BoardItem?)to.PriorObstacle ?? to.Drop!, State.Land);
            level.Clock.After(settleTime, () =>
            {
                hold.Release();
                running.Release();
                level.Gravity.FindSquareGravity(to);
            }, level.Life);
        }, level.Life);
    }
}
