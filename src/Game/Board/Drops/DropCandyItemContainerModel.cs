namespace Dornapel.Game.Board;

/// <summary>All that lies on a square and moves together: at most one drop, and the obstacles over it.</summary>
public sealed class DropCandyItemContainerModel(int guid) : BoardItem(guid)
{
    public override string Name => "Square";

    public DropCandyItemModel? DropItemModel { get; set; }

    /// <summary>In the order in which they were put here.</summary>
    public IReadOnlyList<BoardCandyObstacleItemModel> ObstaclesItemModel => obstacles;

    /// <summary>The obstacle that takes the hits and gives the square its look.</summary>
    public BoardCandyObstacleItemModel? PriorObstacle { get; private set; }

    /// <summary>At rest in its square; false while it falls.</summary>
    public bool Stable { get; set; }

    /// <summary>The square that it lies on, or falls into.</summary>
    public MyBoardItemSquarePosition Home { get; internal set; }

    /// <summary>How it is drawn on its way to <see cref="Home"/>. Null once it has been there.</summary>
    public Motion? Motion { get; set; }

    /// <summary>On its way: it takes no new fall.</summary>
    public bool IsMoving { get; set; }

    /// <summary>The key of the fall curve at which the last fall ended: what falls on keeps its speed.</summary>
    public int LastCurveIndex { get; set; }

    /// <summary>How many portals it has come through since a move, and which move that was.</summary>
    public (int Move, int Count) Passages { get; set; }

    public bool AllowBackCarpetSpread => obstacles.TrueForAll(obstacle => obstacle.Kind.AllowBackCarpetSpread);

    public bool CanMoveObstacleItem => obstacles.TrueForAll(obstacle => obstacle.Kind.IsMovableObstacle);

    public bool IsSwapableItem => obstacles.TrueForAll(obstacle => obstacle.Kind.IsSwapableObstacle);

    public bool CanMoveObstacleItemOnTransporterObstacleItem =>
        obstacles.TrueForAll(obstacle => obstacle.Kind.IsMovableOnTransporterObstacle);

    /// <summary>The drop stands still under what lies over it.</summary>
    public bool HaltsDrop => obstacles.Exists(obstacle => obstacle.Kind.HaltDropAnim);

    /// <summary>Whether the drop takes part in matches: nothing lies over it, or only what lets it.</summary>
    public bool AllowsMatch => PriorObstacle is not { Kind.AllowSame: false };

    private readonly List<BoardCandyObstacleItemModel> obstacles = [];

    public void AddObstacleModelItem(BoardCandyObstacleItemModel obstacle)
    {
        obstacles.Add(obstacle);
        RefreshPriorObstacleItem();
    }

    /// <summary>False when it does not lie here.</summary>
    public bool RemoveObstacleModelItem(BoardCandyObstacleItemModel obstacle)
    {
        if (!obstacles.Remove(obstacle)) return false;
        RefreshPriorObstacleItem();
        return true;
    }

    /// <summary>The new one counts as put here last.</summary>
    public void ReplaceObstacleModelItem(BoardCandyObstacleItemModel old, BoardCandyObstacleItemModel next)
    {
        obstacles.Remove(old);
        obstacles.Add(next);
        RefreshPriorObstacleItem();
    }

    // Of several with the same priority the first one put here stays on top.
    private void RefreshPriorObstacleItem()
    {
        PriorObstacle = null;
        foreach (var obstacle in obstacles)
            if (obstacle.Kind.Priority > (PriorObstacle?.Kind.Priority ?? -1)) PriorObstacle = obstacle;
    }
}
