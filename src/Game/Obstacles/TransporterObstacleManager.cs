using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Obstacles;

/// <summary>
/// Once everything else that follows a move is over, each conveyor belt carries its items one square on. A belt with something on it that
/// can't be carried stands still for this move.
/// </summary>
public sealed class TransporterObstacleManager(Level level, List<List<TransporterObstacleModel>> transporterObstacleGroups) : IMoveMechanic
{
    private const string Owner = "TransporterObstacleMove";

    /// <summary>
    /// The time in seconds between two checks whether the board is at rest. It is also the delay before the first check and after the last.
    /// </summary>
    private const double CheckInterval = 0.15;
    private const double TransporterObstacleMoveDuration = 0.6;

    /// <summary>The time in seconds that an item takes to enter a portal. It takes the same time to leave it.</summary>
    private const double TransporterObstaclePortalScaleDuration = 0.5;

    private readonly MyBoardManager board = level.Board;
    private Routine? step;

    /// <summary>Joins the pieces on the board into belts, which then run after each of the player's moves.</summary>
    /// <param name="portals">The ends of the portals that belts run through. Two ends with the same number belong together.</param>
    public static void AddTo(Level level, IEnumerable<TransporterObstaclePortalData> portals)
    {
        var transporterObstacleGroups = new TransporterObstacleLinks(level.Board, level.Log).Join(portals);
        if (transporterObstacleGroups.Count > 0)
            level.Mechanics.Add(MoveOrder.Belts, new TransporterObstacleManager(level, transporterObstacleGroups));
    }

    public void RegisterMove()
    {
        if (level.State == BoardStateEnum.Complete) level.Log.Debug("transporter cant move level win");
        // The belts skip this move, and don't make up for it later.
        else if (step is { IsRunning: true }) level.Log.Debug("transporter cant move count already Moving so need to wait");
        else step = level.Clock.Run(Step(), level.Life);
    }

    private IEnumerable<Wait> Step()
    {
        using var waiting = level.Waiting.Take(Owner);
        using var input = level.LockUserInterActionActions(Owner);
        yield return Wait.Seconds(CheckInterval);
        // The belts come last. By then the only hold left is their own.
        yield return Wait.Until(() => level.IsAtRest && level.Waiting.Count == 1, every: CheckInterval);
        yield return Wait.Seconds(CheckInterval);
        if (level.State == BoardStateEnum.Complete) yield break;
        var movingGroups = transporterObstacleGroups.FindAll(belt => belt.TrueForAll(CanMove));
        if (movingGroups.Count == 0) yield break;

        using var running = level.Running.AsignAnimation(Owner);
        using var spawners = level.Spawner.TurnOffAllSpawners(Owner);
        using var gravity = level.Gravity.DeActiveGravity(Owner);
        using var hints = level.Hints.DeActivateHints(Owner);
        var squares = movingGroups.SelectMany(belt => belt).Select(piece => piece.Position).ToList();
        var hasPortal = movingGroups.Exists(belt => belt.Exists(piece => piece.IsTransporterEnter));
        using (board.LockSquares(squares, Owner))
        {
            foreach (var belt in movingGroups) MoveTransporterObstacleGroup(belt);
            yield return Wait.Seconds(hasPortal ? 2 * TransporterObstaclePortalScaleDuration : TransporterObstacleMoveDuration);
        }
        // Guests that have been carried onto an exit leave the board.
        foreach (var pos in squares) level.Gravity.FindExitPoint(board[pos]);
        level.Matches.CheckAll();
        // These holds end before the method does, so that sweets can fall and the board can come to rest. Until then, the player can't act.
        level.Gravity.ActivateGravity(gravity);
        level.Spawner.TurnOnAllSpawners(spawners);
        level.Hints.ActivateHints(hints);
        running.Release();
        yield return Wait.Until(() => level.IsAtRest, every: CheckInterval);
    }

    private bool CanMove(TransporterObstacleModel piece) =>
        board[piece.Position] is { IsLocked: false, IsStable: true, CanMoveItemTransporterObstacleItem: true } square
            && board.IsActive(square);

    // The board has every item on its new square at once. Only the picture still has to travel there.
    private void MoveTransporterObstacleGroup(List<TransporterObstacleModel> belt)
    {
        var loads = belt.Select(piece => board[piece.Position].Container).ToList();
        for (var i = 0; i < belt.Count; i++)
        {
            board[belt[i].Next.Position].Container = loads[i];
            if (loads[i] is { } load) Animate(load, belt[i]);
        }
    }

    private void Animate(DropCandyItemContainerModel load, TransporterObstacleModel piece)
    {
        var from = piece.Position.ToVector2();
        var to = piece.Next.Position.ToVector2();
        if (!piece.IsTransporterEnter)
        {
            load.Motion = new EasedMotion(level.Clock.Now, TransporterObstacleMoveDuration, from, to, AutoEase.Linear);
            return;
        }
        // The picture stays on the old square until the item has entered the portal.
        load.Motion = new EasedMotion(level.Clock.Now, TransporterObstaclePortalScaleDuration, from, from, AutoEase.Linear);
        level.Show(load, State.BeltIn, piece.Direction.Angle);
        level.Clock.After(TransporterObstaclePortalScaleDuration, () =>
        {
            load.Motion = null;
            level.Show(load, State.BeltOut, piece.Next.Direction.Angle);
        }, level.Life);
    }
}
