using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Blocks;

/// <summary>A pie that only special sweets and the mallet can cut. Under its last piece is a rainbow, which leaps onto the board.</summary>
public sealed class StraberryPieBlockModel(Level level, IReadOnlyList<MyBoardItemSquarePosition> squares)
    : SquareGroupBlockModel(level, SquareGroupBlockType.StraberryPieBlock, squares)
{
    private const double MultiColorBoosterTweenBaseSpeed = 5;
    private const double SettleTime = 0.5;

    public override void AnimateDestroy(Hit hit, Action startFall)
    {
        var target = Level.PowerUpPlaces.GetRandomPowerUpPosList().FirstOrDefault() ?? Level.Board[MainPosition];
        var dx = target.Pos.SquareCol - Middle.X;
        var dy = target.Pos.SquareRow - Middle.Y;
        // A long flight takes only a little more time than a short one, and its arc is flatter.
        var dampedDistance = Math.Pow(Math.Sqrt(dx * dx + dy * dy), 0.33);
        var time = dampedDistance / MultiColorBoosterTweenBaseSpeed;
        var height = 1 - 0.25 * dampedDistance;
        Level.Throw(this, target, nameof(DropItemType.MultiColorBooster), time, height, SettleTime,
            () => Level.Drops.CreateDropCandy(target, DropItemType.MultiColorBooster, isStable: true));
        base.AnimateDestroy(hit, startFall);
    }
}
