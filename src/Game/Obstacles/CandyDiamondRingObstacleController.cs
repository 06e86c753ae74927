using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Obstacles;

/// <summary>A ring box opens with one hit and gives its ring with the next. Who is too slow finds it closed after another move.</summary>
public sealed class CandyDiamondRingObstacleController(Level level) : BoardCandyObstacleItemController(level), IMoveMechanic
{
    /// <summary>How long a box that should have closed a move ago stays open.</summary>
    private const double Overdue = 0.25;

    /// <summary>The boxes don't all snap shut at the same instant.</summary>
    private const double Scatter = 0.1;

    private readonly Dictionary<BoardCandyObstacleItemModel, Routine> timerCoroutine = [];

    public void RegisterMove()
    {
        foreach (var square in Level.Board)
        {
            // A box that this very move opened stays open for the next one.
            if (square.PriorObstacle is not { Type: ObstacleItemType.DiamondRing1 } ring || ring.LastHitTime == Level.Clock.Now) continue;
            var late = Level.Dice.Between(0, Scatter);
            if (timerCoroutine.Remove(ring, out var wait) && wait.IsRunning)
            {
                wait.Stop();
                Level.Clock.After(Overdue + late, () => CloseDiamondRing(ring), Level.Life);
            }
            else timerCoroutine[ring] = Level.WhenAtRest("Diamond ring", () => CloseDiamondRing(ring), late);
        }
    }

    private void CloseDiamondRing(BoardCandyObstacleItemModel ring)
    {
        timerCoroutine.Remove(ring);
        if (Level.Board.FirstOrDefault(square => square.PriorObstacle == ring) is { } square)
            ChangeObstacleStateType(square, ObstacleItemType.DiamondRing2, State.Close);
    }
}
