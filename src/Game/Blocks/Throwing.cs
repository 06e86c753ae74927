using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Blocks;

/// <summary>Throws things from blocks over the board. They fly in an arc onto a sweet and replace it.</summary>
internal static class Throwing
{
    /// <summary>
    /// Finds a plain sweet that can be replaced. Squares with disableCreamMachine are used only if there are no others.
    /// </summary>
    public static MyBoardItemSquareModel? FindLandingSquare(this Level level)
    {
        var squares = level.PowerUpPlaces.GetRandomPowerUpPosList();
        return squares.Find(square => !square.DisableCreamMachine) ?? squares.FirstOrDefault();
    }

    public static void Throw(
        this Level level, SquareGroupBlockModel from, MyBoardItemSquareModel to, string picture,
        double acceleration, double settleTime, Action putDown)
    {
        var dx = to.Pos.SquareCol - from.Middle.X;
        var dy = to.Pos.SquareRow - from.Middle.Y;
        // Row 0 is the bottom. Near the top there is less room for an arc.
        var isNearTop = to.Pos.SquareRow >= level.Board.ActiveArea.EndPosition.SquareRow - 2;
        var height = Math.Abs(dx) * (isNearTop ? 0.25 : 0.5);
        var distance = Math.Sqrt(dx * dx + dy * dy);
        var time = Math.Sqrt(2 * distance / acceleration);
        level.Throw(from, to, picture, time, height, settleTime, putDown);
    }

    /// <summary>Throws something onto a square, which is locked until it has settled. The board isn't at rest before that.</summary>
    /// <param name="settleTime">The time in seconds between the landing and the moment when the thing may fall.</param>
    /// <param name="putDown">Puts the thing on the square, which is empty by then.</param>
    public static void Throw(
        this Level level, SquareGroupBlockModel from, MyBoardItemSquareModel to, string picture,
        double time, double height, double settleTime, Action putDown)
    {
        var running = level.Running.AsignAnimation(owner: picture);
        var hold = to.Locks.Take(owner: picture);
        var end = to.Pos.ToVector2();
        var flight = new CurvedMotion(level.Clock.Now, time, from.Middle, end, (0, height), AutoEase.SineInOut);
        level.Add(new Effect(level.GetNewId(), picture, from.Middle) { Motion = flight }, State.Throw);
        level.Clock.After(time, () =>
        {
            level.Drops.Discard(to);
            putDown();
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
