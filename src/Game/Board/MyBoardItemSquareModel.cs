using Dornapel.Platform.Time;

namespace Dornapel.Game.Board;

/// <summary>One square of the board, with its content and its locks.</summary>
public sealed class MyBoardItemSquareModel(MyBoardItemSquarePosition pos, Clock clock)
{
    public MyBoardItemSquarePosition Pos { get; } = pos;

    public SquareEnum Type { get; set; }

    /// <summary>The index of its area: 0 if there is only one, otherwise from 1; -1 if it lies in none.</summary>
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

    /// <summary>The items that enter here; null if only random colours do.</summary>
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

    /// <summary>The sides that are closed by a rope. Nothing is swapped or falls across them.</summary>
    public Sides Ropes { get; set; }

    /// <summary>The sides that are closed by a breakable rope.</summary>
    public Sides BreakableRopes { get; set; }

    /// <summary>The carpet that lies on the ground here.</summary>
    public BackCarpetClothModel? BackCarpet { get; set; }

    /// <summary>The piece of a conveyor belt that runs here.</summary>
    public TransporterObstacleModel? Belt { get; set; }

    public Holds Locks { get; } = new(clock);

    /// <summary>The time at which the content of the square was last asked to fall, whether it could or not.</summary>
    public double AskedToFallAt { get; set; }

    public bool IsBase => Type == SquareEnum.Base;

    public bool IsLocked => Locks.Any;

    public bool IsEmpty => Container is null;

    public DropCandyItemModel? Drop => Container?.DropItemModel;

    public BoardCandyObstacleItemModel? PriorObstacle => Container?.PriorObstacle;

    public bool HasDropItem => Drop is not null;

    public bool HasObstacleItem => Container is { ObstaclesItemModel.Count: > 0 };

    /// <summary>Whether nothing here is moving: a hole, an empty square, or content at rest.</summary>
    public bool IsStable => !IsBase || Container is null or { Stable: true };

    /// <summary>Whether the content can fall. If there are obstacles, they decide.</summary>
    public bool CanMoveItem =>
        Container is { } content && (HasObstacleItem ? content.CanMoveObstacleItem : content.DropItemModel is not null);

    /// <summary>Whether a conveyor belt can carry what lies here.</summary>
    public bool CanMoveItemTransporterObstacleItem =>
        Container is null or { CanMoveObstacleItemOnTransporterObstacleItem: true };

    /// <summary>Whether the player can swap this square with another. Empty squares can be swapped, too.</summary>
    public bool IsSwapableItem => IsBase && (Container is null or { IsSwapableItem: true });

    /// <summary>Whether a ladybug sits on the sweet here.</summary>
    public bool HasRedBugOnCandy => Drop is { IsLadyBugOn: true };

    /// <summary>Whether a special sweet lies here with no obstacle over it.</summary>
    public bool HasFreePowerBoost => Drop is { Kind.IsPowerBoost: true } && !HasObstacleItem;

    public override string ToString() => Pos.ToString();
}
