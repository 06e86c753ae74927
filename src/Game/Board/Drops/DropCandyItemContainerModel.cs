namespace Dornapel.Game.Board;

/// <summary>Everything on a square that moves together: at most one drop, and the obstacles over it.</summary>
public sealed class DropCandyItemContainerModel(int guid) : BoardItem(guid)
{
    public override string Name => "Square";

    public DropCandyItemModel? DropItemModel { get; set; }

    /// <summary>The obstacles, in the order in which they were added.</summary>
    public IReadOnlyList<BoardCandyObstacleItemModel> ObstaclesItemModel => obstacles;

    /// <summary>The top obstacle. It takes the hits and gives the square its look.</summary>
    public BoardCandyObstacleItemModel? PriorObstacle { get; private set; }

    /// <summary>Whether the content rests in its square. False during a series of falls, even between two of them.</summary>
    public bool Stable { get; set; }

    /// <summary>The square that the content lies on, or falls into.</summary>
    public MyBoardItemSquarePosition Home { get; internal set; }

    /// <summary>The latest motion, for drawing. It may have ended. Null if the content is drawn at <see cref="Home"/>.</summary>
    public Motion? Motion { get; set; }

    /// <summary>Whether a single fall is under way. The next one can start only after it.</summary>
    public bool IsMoving { get; set; }

    /// <summary>
    /// The key of the <see cref="FallCurve"/> at which the last fall ended, so that the next one continues at the same speed.
    /// </summary>
    public int LastCurveIndex { get; set; }

    /// <summary>The number of the move in which the content last passed a portal, and how often it did so in that move.</summary>
    public (int Move, int Count) PortalPasses { get; set; }

    public bool AllowBackCarpetSpread => obstacles.TrueForAll(obstacle => obstacle.Kind.AllowBackCarpetSpread);

    public bool CanMoveObstacleItem => obstacles.TrueForAll(obstacle => obstacle.Kind.IsMovableObstacle);

    public bool IsSwapableItem => obstacles.TrueForAll(obstacle => obstacle.Kind.IsSwapableObstacle);

    public bool CanMoveObstacleItemOnTransporterObstacleItem =>
        obstacles.TrueForAll(obstacle => obstacle.Kind.IsMovableOnTransporterObstacle);

    /// <summary>Whether an obstacle keeps the drop's picture still.</summary>
    public bool HaltsDrop => obstacles.Exists(obstacle => obstacle.Kind.HaltDropAnim);

    /// <summary>Whether the drop takes part in matches. Its top obstacle, if it has one, can prevent that.</summary>
    public bool AllowsMatch => PriorObstacle is null || PriorObstacle.Kind.AllowSame;

    private readonly List<BoardCandyObstacleItemModel> obstacles = [];

    public void AddObstacleModelItem(BoardCandyObstacleItemModel obstacle)
    {
        obstacles.Add(obstacle);
        RefreshPriorObstacleItem();
    }

    /// <summary>Returns false if the obstacle does not lie here.</summary>
    public bool RemoveObstacleModelItem(BoardCandyObstacleItemModel obstacle)
    {
        if (!obstacles.Remove(obstacle)) return false;
        RefreshPriorObstacleItem();
        return true;
    }

    /// <summary>Replaces an obstacle. The new one counts as added last.</summary>
    public void ReplaceObstacleModelItem(BoardCandyObstacleItemModel old, BoardCandyObstacleItemModel next)
    {
        obstacles.Remove(old);
        obstacles.Add(next);
        RefreshPriorObstacleItem();
    }

    // Of several with the same priority, the one that was added first stays on top.
    private void RefreshPriorObstacleItem()
    {
        PriorObstacle = null;
        foreach (var obstacle in obstacles)
            if (obstacle.Kind.Priority > (PriorObstacle?.Kind.Priority ?? -1)) PriorObstacle = obstacle;
    }
}
