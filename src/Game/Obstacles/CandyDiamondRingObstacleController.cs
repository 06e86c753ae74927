using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Obstacles;

/// <summary>A ring box opens with one hit and gives its ring with the next. If that comes too late, the box has closed again.</summary>
public sealed class CandyDiamondRingObstacleController(Level level) : BoardCandyObstacleItemController(level), IMoveMechanic
{
    private const ObstacleItemType OpenBox = ObstacleItemType.DiamondRing1;
    private const ObstacleItemType ClosedBox = ObstacleItemType.DiamondRing2;

    /// <summary>The seconds until a box closes if another move comes while the box is waiting for the board to rest.</summary>
    private const double DelayAfterAnotherMove = 0.25;

    /// <summary>The maximum random delay, so that the boxes don't all close at the same instant.</summary>
    private const double MaxRandomDelay = 0.1;

    private readonly Dictionary<BoardCandyObstacleItemModel, Routine> timerCoroutine = [];

    public void RegisterMove()
    {
        foreach (var square in Level.Board)
        {
            // A box that this move has opened stays open until the next move.
            if (square.PriorObstacle is not { Type: OpenBox } ring || ring.LastHitTime == Level.Clock.Now) continue;
            var delay = Level.Dice.Between(0, MaxRandomDelay);
            if (timerCoroutine.Remove(ring, out var wait) && wait.IsRunning)
            {
                wait.Stop();
                Level.Clock.After(DelayAfterAnotherMove + delay, () => CloseDiamondRing(ring), Level.Life);
            }
            else timerCoroutine[ring] = Level.WhenAtRest("Diamond ring", () => CloseDiamondRing(ring), delay);
        }
    }

    private void CloseDiamondRing(BoardCandyObstacleItemModel ring)
    {
        timerCoroutine.Remove(ring);
        if (Level.Board.FirstOrDefault(square => square.PriorObstacle == ring) is { } square)
            ChangeObstacleStateType(square, ClosedBox, State.Close);
    }
}
