using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Obstacles;

/// <summary>Every move opens the closed chests and closes the open ones. An open chest gives a coin at the first hit.</summary>
public sealed class BalanceChestObstacleController(Level level) : BoardCandyObstacleItemController(level), IMoveMechanic
{
    private Routine? pendingToggle;

    public void RegisterMove()
    {
        // Every move toggles the chests, even if the board doesn't come to rest before the next one.
        if (pendingToggle is { IsRunning: true })
        {
            pendingToggle.Stop();
            ToggleAll();
        }
        pendingToggle = Level.WhenAtRest("Chests", ToggleAll);
    }

    private void ToggleAll()
    {
        foreach (var square in Level.Board)
        {
            if (square.PriorObstacle is not { Kind.Family: ObstacleItemType.ChestObstacle1 } chest) continue;
            var isClosed = chest.Type == ObstacleItemType.ChestObstacle2;
            if (isClosed) OpenBalanceChest(square);
            else CloseBalanceChest(square);
        }
    }

    private void OpenBalanceChest(MyBoardItemSquareModel square) =>
        ChangeObstacleStateType(square, ObstacleItemType.ChestObstacle1, State.Open);

    private void CloseBalanceChest(MyBoardItemSquareModel square) =>
        ChangeObstacleStateType(square, ObstacleItemType.ChestObstacle2, State.Close);
}
