using Dornapel.Platform.Time;

namespace Dornapel.Game.Board;

/// <summary>One square of the board: what it is, what lies on it, and who keeps others off it.</summary>
public sealed class MyBoardItemSquareModel(MyBoardItemSquarePosition pos, Clock clock)
{
    public MyBoardItemSquarePosition Pos { get; } = pos;

    public SquareEnum Type { get; set; }

    /// <summary>The board area it belongs to: 0 where there is only one, else from 1; -1 in none.</summary>
    public int MultiBoardIndex { get; set; } = -1;

    public DropCandyItemContainerModel? Container
    {
        get;
        set
        {
            field = value;
            value?.Home = Pos;
        }
    }

    /// <summary>New drops enter the board here.</summary>
    public bool IsSpawnZone { get; init; }

    public CandySpawnPatternModel? SpawnPatternType { get; init; }

    /// <summary>Cups, penguins and teddies leave the board here.</summary>
    public bool IsExitZone { get; init; }

    public bool DisableShuffle { get; init; }

    public bool DisableYellowJellySpread { get; init; }

    public bool DisableCreamMachine { get; init; }

    public bool DisableLadybug { get; init; }

    public bool IsBalloonSpawnPoint { get; init; }

    /// <summary>Quarter turns of an obstacle that has a direction.</summary>
    public int RotationValue { get; init; }

    /// <summary>Sides walled by a rope: nothing is swapped or falls across.</summary>
    public Sides Ropes { get; set; }

    /// <summary>Sides walled by a rope that can be broken.</summary>
    public Sides BreakableRopes { get; set; }

    /// <summary>The carpet that lies on the ground here.</summary>
    public BackCarpetClothModel? BackCarpet { get; set; }

    /// <summary>The piece of a conveyor belt that runs here.</summary>
    public TransporterObstacleModel? Belt { get; set; }

    public Holds Locks { get; } = new(clock);

    /// <summary>When what lies here was last asked to fall, whether it could or not.</summary>
    public double AskedToFallAt { get; set; }

    public bool IsBase => Type == SquareEnum.Base;

    public bool IsLocked => Locks.Any;

    public bool IsEmpty => Container is null;

    public DropCandyItemModel? Drop => Container?.DropItemModel;

    public BoardCandyObstacleItemModel? PriorObstacle => Container?.PriorObstacle;

    public bool HasDropItem => Drop is not null;

    public bool HasObstacleItem => Container is { ObstaclesItemModel.Count: > 0 };

    /// <summary>Nothing here is on its way: a hole, an empty square, or content at rest.</summary>
    public bool IsStable => !IsBase || Container is null or { Stable: true };

    /// <summary>The content can fall. Where there are obstacles, they decide.</summary>
    public bool CanMoveItem =>
        Container is { } content && (HasObstacleItem ? content.CanMoveObstacleItem : content.DropItemModel is not null);

    /// <summary>A conveyor belt can take what lies here along.</summary>
    public bool CanMoveItemTransporterObstacleItem =>
        Container is null or { CanMoveObstacleItemOnTransporterObstacleItem: true };

    /// <summary>The player may move something here or from here; an empty square takes part too.</summary>
    public bool IsSwapableItem => IsBase && Container is null or { IsSwapableItem: true };

    /// <summary>A ladybug sits on the sweet here.</summary>
    public bool HasRedBugOnCandy => Drop is { IsLadyBugOn: true };

    /// <summary>A special sweet lies here in the open.</summary>
    public bool HasFreePowerBoost => Drop is { Kind.IsPowerBoost: true } && !HasObstacleItem;

    public override string ToString() => Pos.ToString();
}
