using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Obstacles;

/// <summary>Chests open and close alternately, once a move. An open one gives a coin to the first hit.</summary>
public sealed class BalanceChestObstacleController(Level level) : BoardCandyObstacleItemController(level), IMoveMechanic
{
    private Routine? animationWait;

    public void RegisterMove()
    {
        // Moves may come faster than the board rests. Each of them still opens or closes every chest.
        if (animationWait is { IsRunning: true })
        {
            animationWait.Stop();
            ToggleAll();
        }
        animationWait = Level.WhenAtRest("Chests", ToggleAll);
    }

    private void ToggleAll()
    {
        foreach (var square in Level.Board)
        {
            if (square.PriorObstacle is not { Kind.Family: ObstacleItemType.ChestObstacle1 } chest) continue;
            if (chest.Type == ObstacleItemType.ChestObstacle2) OpenBalanceChest(square);
            else CloseBalanceChest(square);
        }
    }

    private void OpenBalanceChest(MyBoardItemSquareModel square) =>
        ChangeObstacleStateType(square, ObstacleItemType.ChestObstacle1, State.Open);

    private void CloseBalanceChest(MyBoardItemSquareModel square) =>
        ChangeObstacleStateType(square, ObstacleItemType.ChestObstacle2, State.Close);
}
