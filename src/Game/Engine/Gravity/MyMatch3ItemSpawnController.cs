using Dornapel.Game.Board;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Engine;

/// <summary>Refills the board: each spawn square that is empty gets one item after another until it stays full.</summary>
public sealed class MyMatch3ItemSpawnController(Level level)
{
    private const double SpawningDelay = 0.175;

    /// <summary>Who keeps every spawner from working.</summary>
    public Holds Stops { get; } = new(level.Clock);

    /// <summary>After a win, only plain colours fall.</summary>
    public bool OtherAdditionalCandyDropMode { get; set; }

    /// <summary>A machine over a square has just made something.</summary>
    public event Action<MyBoardItemSquareModel, CandySpawnPatternItem>? Generated;

    private readonly MyBoardManager board = level.Board;
    private readonly HashSet<MyBoardItemSquarePosition> working = [];
    private readonly HashSet<DropItemType> madeHere = FindMadeHere(level);

    /// <summary>Whether a square is filled from above now, by a spawner or through a portal.</summary>
    public bool IsPositionIsSpawnPoint(MyBoardItemSquarePosition pos)
    {
        var square = board[pos];
        if (square.IsSpawnZone) return !board.IsRopeBetween(pos, pos + Up);
        if (!level.Portals.IsMatch3PortalOutPoint(pos) || board.IsRopeBetween(pos, pos + Up)) return false;
        return board[level.Portals.GetMatch3PortalInPointOf(pos)] is { IsEmpty: true } or { CanMoveItem: true };
    }

    /// <summary>Asks a spawn point to fill its square.</summary>
    public void SpawnerAddRemovePos(MyBoardItemSquarePosition pos)
    {
        if (!IsPositionIsSpawnPoint(pos) || Stops.Any) return;
        if (level.Portals.IsMatch3PortalOutPoint(pos)) level.Portals.Activate_Portal(level.Portals.GetMatch3PortalInPointOf(pos));
        else if (working.Add(pos)) level.Clock.Run(Spawn(board[pos]), level.Life);
    }

    /// <summary>Lets go of a hold on the spawners, and fills what is empty.</summary>
    public void TurnOnAllSpawners(Hold stop)
    {
        stop.Release();
        if (Stops.Any) return;
        foreach (var square in board.AllSquares)
            if (square.IsSpawnZone) SpawnerAddRemovePos(square.Pos);
    }

    /// <summary>No spawner of this level makes such drops: those on the board are all there are.</summary>
    public bool IsLimited_Drop(DropItemType type) => !madeHere.Contains(type) && level.State != BoardStateEnum.Complete;

    private IEnumerable<Wait> Spawn(MyBoardItemSquareModel square)
    {
        try
        {
            while (!Stops.Any && SpawnAt(square)) yield return Wait.Seconds(SpawningDelay);
        }
        finally
        {
            working.Remove(square.Pos);
        }
    }

    private bool SpawnAt(MyBoardItemSquareModel square)
    {
        var above = board[square.Pos + Up];
        if (!square.IsBase || square.IsLocked || !square.IsEmpty || !above.IsEmpty || level.Gravity.Stops.Any) return false;
        var item = NextItem(square);
        if (item.ObstacleItemType != ObstacleItemType.None) level.Obstacles.CreateObstacleItemModel(above, item.ObstacleItemType);
        if (item.DropItemType != DropItemType.None) level.Drops.CreateDropCandy(above, item.DropItemType, isStable: false);
        if (above.Container is not { } container) return false;
        container.Stable = false;
        if (container.Drop is { Kind.IsPowerBoost: true } special) level.Events.RaisePowerUpSpawned(special.Type);
        var isGenerator = square.SpawnPattern is { IsGenerator: true };
        level.Show(container, isGenerator ? State.BornInGenerator : State.Born);
        if (isGenerator) Generated?.Invoke(square, item);
        level.Gravity.FindSquareGravity(above);
        return true;
    }

    private CandySpawnPatternItem NextItem(MyBoardItemSquareModel square)
    {
        if (OtherAdditionalCandyDropMode) return Drop((DropItemType)level.Dice.Next(1, 7));
        if (square.SpawnPattern is not { } pattern) return Drop(RandomDrop());
        if (pattern.IsImmediateSpawnAvailable)
        {
            if (level.Limits.Drops.GetImmediate() is not DropItemType.None and var drop) return Drop(drop);
            if (level.Limits.Obstacles.GetImmediate() is not ObstacleItemType.None and var obstacle)
                return new() { DropItemType = DropItemType.None, ObstacleItemType = obstacle };
        }

        // An item that is over its limit is used up all the same; a random colour comes in its place.
        var item = pattern.PopItem();
        if (item.ObstacleItemType != ObstacleItemType.None && !level.Limits.Obstacles.AllowsMore(ObstacleKinds.Get(item.ObstacleItemType).Family))
            return Drop(RandomDrop());
        return item.DropItemType switch
        {
            DropItemType.None when item.ObstacleItemType != ObstacleItemType.None => item,
            DropItemType.None or DropItemType.RandomDropColor => item with { DropItemType = RandomDrop() },
            var type when level.Limits.Drops.AllowsMore(type) => item,
            _ => item with { DropItemType = RandomDrop() },
        };
    }

    private DropItemType RandomDrop() => level.DropSet.GetRandomDropType(level.Dice);

    private static CandySpawnPatternItem Drop(DropItemType type) => new() { DropItemType = type };

    private static HashSet<DropItemType> FindMadeHere(Level level) =>
    [
        .. level.Board.AllSquares.Where(square => square.IsSpawnZone)
            .SelectMany(square => square.SpawnPattern?.Items ?? []).Select(item => item.DropItemType),
        .. level.DropSet.Drops.Where(drop => drop.Weight > 0).Select(drop => drop.Type),
    ];
}
