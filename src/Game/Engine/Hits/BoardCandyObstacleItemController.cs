using Dornapel.Game.Board;
using Dornapel.Platform.Clips;

namespace Dornapel.Game.Engine;

/// <summary>
/// The behaviour of obstacles, as their rows in <see cref="ObstacleKinds"/> describe it. A family that needs more derives from this class
/// and overrides the steps that differ.
/// </summary>
public class BoardCandyObstacleItemController(Level level)
{
    /// <summary>
    /// The delay in seconds between the end of an obstacle's last clip and one more check whether something can fall into its square.
    /// </summary>
    private const double FallCheckDelay = 0.5;

    protected Level Level { get; } = level;

    /// <summary>Whether the obstacle accepts a hit from this source.</summary>
    public virtual bool CheckTriggerSource(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle, Hit hit)
    {
        var isSafe = obstacle.Kind.IsSafeWhileLocked && hit.Source == TriggeredSourceType.DropDestroy && square.IsLocked;
        return hit.IsFrom(obstacle.Kind.Accepts) && !isSafe;
    }

    /// <summary>Whether an accepted hit changes anything.</summary>
    public virtual bool TakesDamage(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle, Hit hit) => true;

    /// <summary>Shows the loss of a layer. The next layer is already on the board.</summary>
    public virtual void AnimateDecrease(MyBoardItemSquareModel square, BoardCandyObstacleItemModel old, BoardCandyObstacleItemModel next)
    {
        Play(old, State.Break)
            .At(Mark.Release, () => Release(square, old))
            .At(Mark.NearEnd, () =>
            {
                if (next.Kind.IsMovableObstacle) Level.Gravity.FindSquareGravity(square);
            })
            .AtEnd(() =>
            {
                // AllowSame: the sweet under the next layer can match.
                if (next.Kind is { IsMovableObstacle: true, AllowSame: true }) Level.Matches.CheckLocalMatch(square.Pos);
            });
        Level.KeepShowing(old, square.Pos);
        Level.Show(next, State.Jolt);
    }

    /// <summary>Shows the end of an obstacle that is already off the board, counts it for its goal and frees the square.</summary>
    public virtual void AnimateDestroy(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle)
    {
        var hold = square.Locks.Take("ObstacleRemove");
        Play(obstacle, LastState(obstacle))
            .At(Mark.Release, () => Release(square, obstacle))
            .At(Mark.NearEnd, () =>
            {
                hold.Release();
                Collect(square, obstacle);
            })
            .At(Mark.StartFall, () => Level.Matches.CatchUp(square))
            .AtEnd(() => Level.Clock.After(FallCheckDelay, () => Level.Gravity.FindSquareGravity(square), Level.Life));
        if (obstacle.Kind.MovesDrop && square.Drop is { } sweet && sweet.Playing is not { IsRunning: true })
            Level.Show(sweet, State.Jolt);
        Level.KeepShowing(obstacle, square.Pos);
    }

    /// <summary>The state whose clip shows the loss of the last layer.</summary>
    protected virtual string LastState(BoardCandyObstacleItemModel obstacle) => State.Break;

    /// <summary>Releases the content of a broken layer.</summary>
    protected virtual void Release(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle)
    {
        if (obstacle.Kind.CoinSource != CoinGiverTypeEnum.None) Level.Goals.CreateCoinItemTween(square.Pos, obstacle.Kind.CoinSource);
    }

    /// <summary>Counts the destroyed obstacle for its goal.</summary>
    protected virtual void Collect(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle)
    {
        if (obstacle.Kind.Goal == Match3TargetItemEnum.None) return;
        // Obstacles that always fly to their goal count when they land. The others count at once, and fly only to a collector on the board.
        if (obstacle.Kind.FliesToGoal) Level.Goals.CreateTween(square.Pos, obstacle.Kind.Goal);
        else Level.Goals.AddOrCreateTween(square.Pos, obstacle.Kind.Goal);
    }

    /// <summary>Changes the top obstacle of a square into another type, without a hit.</summary>
    protected void ChangeObstacleStateType(MyBoardItemSquareModel square, ObstacleItemType type, string state)
    {
        var changed = Level.Obstacles.ReplaceObstacleItem(square, square.PriorObstacle!, type);
        Level.Show(changed, state);
    }

    private Playing Play(BoardCandyObstacleItemModel obstacle, string state) =>
        obstacle.Kind.LetsBoardRest ? Level.PlayDuringRest(obstacle, state) : Level.Play(obstacle, state);
}
