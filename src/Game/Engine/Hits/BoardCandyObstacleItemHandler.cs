using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Places obstacles on single squares, and applies hits to them.</summary>
public sealed partial class BoardCandyObstacleItemHandler(Level level)
{
    private readonly BoardCandyObstacleItemController plain = new(level);
    private readonly Dictionary<ObstacleItemType, BoardCandyObstacleItemController> rules = [];
    private readonly Dictionary<ObstacleItemType, Action<MyBoardItemSquareModel, ObstacleItemType>> placers = [];

    /// <summary>Sets the special behaviour of a family.</summary>
    public void SetRule(ObstacleItemType family, BoardCandyObstacleItemController rule) => rules.Add(family, rule);

    /// <summary>Sets the method that places kinds that don't stand on squares: ropes, belts, carpets and the ice on the ground.</summary>
    public void SetPlacer(IEnumerable<ObstacleItemType> types, Action<MyBoardItemSquareModel, ObstacleItemType> place)
    {
        foreach (var type in types) placers.Add(type, place);
    }

    /// <summary>Places an obstacle of any kind that a level can ask for.</summary>
    public void CreateObstacleItem(MyBoardItemSquareModel square, ObstacleItemType type)
    {
        if (placers.TryGetValue(type, out var place)) place(square, type);
        else if (type != ObstacleItemType.None && !ObstacleKinds.Exists(type))
            level.Log.Warn($"Found null model for item type {type}: it is left out at {square}.");
        else CreateObstacleItemModel(square, type);
    }

    public void CreateObstacleItemModel(MyBoardItemSquareModel square, ObstacleItemType type)
    {
        if (type == ObstacleItemType.None) return;
        var obstacle = Create(square, type);
        var container = level.Containers.CreateContainerItemModel(square);
        container.Stable = true;
        container.AddObstacleModelItem(obstacle);
        level.Limits.Obstacles.AddToCounter(obstacle.Kind.Family);
    }

    /// <summary>Applies a hit to the top obstacle of its square.</summary>
    public TriggeredCandyResultEnum DecreaseObstacleDurability(Hit hit)
    {
        var square = level.Board[hit.Pos];
        if (square.PriorObstacle is not { } obstacle) return TriggeredCandyResultEnum.Pass;

        var rule = RuleOf(obstacle.Kind);
        var isAccepted =
            hit.Source == TriggeredSourceType.Mallet ? !obstacle.Kind.RefusesMallet : rule.CheckTriggerSource(square, obstacle, hit);
        if (!isAccepted) return TriggeredCandyResultEnum.Deny;

        var now = level.Clock.Now;
        // A match of the sweet under the obstacle counts even right after another hit.
        if (hit.Source != TriggeredSourceType.Merge && !obstacle.IsReady(now)) return TriggeredCandyResultEnum.Deny;
        obstacle.LastHitTime = now;
        if (obstacle.Kind.Durability == 1) RemoveObstacle(square);
        else if (rule.TakesDamage(square, obstacle, hit)) LoseLayer(square, obstacle, rule);
        return TriggeredCandyResultEnum.Hit;
    }

    /// <summary>Destroys the top obstacle of a square, however many layers it has left.</summary>
    public void RemoveObstacle(MyBoardItemSquareModel square)
    {
        if (square.PriorObstacle is { } obstacle) RemoveObstacle(square, obstacle);
    }

    /// <summary>Destroys one obstacle of a square, even if it lies under other obstacles.</summary>
    public void RemoveObstacle(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle)
    {
        var isRemoved = Take(square, obstacle);
        if (isRemoved) RuleOf(obstacle.Kind).AnimateDestroy(square, obstacle);
    }

    /// <summary>Removes an obstacle from the board without showing anything. Returns false if it is already gone.</summary>
    internal bool Take(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle)
    {
        if (square.Container is not { } container || !container.RemoveObstacleModelItem(obstacle)) return false;
        level.Limits.Obstacles.DeleteFromCounter(obstacle.Kind.Family);
        if (container is { DropItemModel: null, ObstaclesItemModel.Count: 0 }) square.Container = null;
        return true;
    }

    /// <summary>Replaces an obstacle by another type, such as its next layer.</summary>
    public BoardCandyObstacleItemModel ReplaceObstacleItem(
        MyBoardItemSquareModel square, BoardCandyObstacleItemModel old, ObstacleItemType type)
    {
        var next = Create(square, type);
        square.Container!.ReplaceObstacleModelItem(old, next);
        return next;
    }

    private void LoseLayer(MyBoardItemSquareModel square, BoardCandyObstacleItemModel old, BoardCandyObstacleItemController rule)
    {
        var next = ReplaceObstacleItem(square, old, old.Kind.DecreasedType);
        rule.AnimateDecrease(square, old, next);
    }

    // Obstacles that were there from the start can be hit at once. Those that appear during play count as just hit.
    private BoardCandyObstacleItemModel Create(MyBoardItemSquareModel square, ObstacleItemType type)
    {
        var lastHitTime = level.HasStarted ? level.Clock.Now : double.NegativeInfinity;
        return new(level.GetNewId(), ObstacleKinds.Get(type), lastHitTime) { RotationValue = square.RotationValue };
    }

    private BoardCandyObstacleItemController RuleOf(ObstacleKind kind) => rules.GetValueOrDefault(kind.Family, plain);
}
