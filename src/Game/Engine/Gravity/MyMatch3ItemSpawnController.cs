using Dornapel.Game.Board;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Engine;

/// <summary>Refills the board. An empty spawn square gets one item after another until it stays full.</summary>
public sealed class MyMatch3ItemSpawnController(Level level)
{
    private const double SpawningDelay = 0.175;

    /// <summary>Whether all spawners are stopped.</summary>
    public bool TurnOffCandySpawn => stops.Any;

    /// <summary>Whether only plain colours fall, as after a win.</summary>
    public bool OtherAdditionalCandyDropMode { get; private set; }

    /// <summary>A machine above a square has just made something.</summary>
    public event Action<MyBoardItemSquareModel, CandySpawnPatternItem>? Generated;

    private readonly Holds stops = new(level.Clock);
    private readonly MyBoardManager board = level.Board;
    private readonly HashSet<MyBoardItemSquarePosition> candyspawnCoroutines = [];

    /// <summary>The types that this level's spawners make over and over, unless a limit stops them.</summary>
    private readonly HashSet<DropItemType> dropTypeLimitMapHash = FindSpawnableDrops(level);

    /// <summary>Whether a square is currently filled from above, by a spawner or through a portal.</summary>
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
        if (!IsPositionIsSpawnPoint(pos) || TurnOffCandySpawn) return;
        if (level.Portals.IsMatch3PortalOutPoint(pos)) level.Portals.Activate_Portal(level.Portals.GetMatch3PortalInPointOf(pos));
        else if (candyspawnCoroutines.Add(pos)) level.Clock.Run(SpawnCoroutine(board[pos]), level.Life);
    }

    /// <summary>Stops all spawners until the hold is released.</summary>
    public Hold TurnOffAllSpawners(string owner) => stops.Take(owner);

    /// <summary>Releases a hold on the spawners. After the last one, empty squares are filled again.</summary>
    public void TurnOnAllSpawners(Hold stop)
    {
        stop.Release();
        if (TurnOffCandySpawn) return;
        foreach (var square in CandyspawningPoints(level)) SpawnerAddRemovePos(square.Pos);
    }

    /// <summary>Makes only plain colours fall from now on.</summary>
    public void SetCheckForAdditionalDropMode() => OtherAdditionalCandyDropMode = true;

    /// <summary>Whether this level's spawners make only a limited number of drops of this type, or none.</summary>
    public bool IsLimited_Drop(DropItemType type)
    {
        // After a win, no drop has to be spared.
        if (level.State == BoardStateEnum.Complete) return false;
        var fallsAtRandom = level.DropSet.Contains(type);
        if (fallsAtRandom) return false;
        var isRepeated = dropTypeLimitMapHash.Contains(type);
        return !isRepeated || level.Limits.Drops.HasLevelLimit(type);
    }

    private IEnumerable<Wait> SpawnCoroutine(MyBoardItemSquareModel square)
    {
        try
        {
            while (!TurnOffCandySpawn && SpawnAt(square)) yield return Wait.Seconds(SpawningDelay);
        }
        finally
        {
            candyspawnCoroutines.Remove(square.Pos);
        }
    }

    /// <summary>Makes one item above a square. Returns false if there is no room for it.</summary>
    private bool SpawnAt(MyBoardItemSquareModel square)
    {
        var above = board[square.Pos + Up];
        if (!square.IsBase || square.IsLocked || !square.IsEmpty || !above.IsEmpty || level.Gravity.DeActivateGravity) return false;
        var item = NextItem(square);
        return CreateContainerForSpawn(square, above, item);
    }

    private bool CreateContainerForSpawn(MyBoardItemSquareModel square, MyBoardItemSquareModel above, CandySpawnPatternItem item)
    {
        if (item.ObstacleItemType != ObstacleItemType.None) level.Obstacles.CreateObstacleItemModel(above, item.ObstacleItemType);
        if (item.DropItemType != DropItemType.None) level.Drops.CreateDropCandy(above, item.DropItemType, isStable: false);
        if (above.Container is not { } container) return false;
        container.Stable = false;
        if (container.DropItemModel is { Kind.IsPowerBoost: true } special) level.Events.RaisePowerUpSpawned(special.Type);
        var isGenerator = square.SpawnPatternType is { IsGenerator: true };
        level.Show(container, isGenerator ? State.BornInGenerator : State.Born);
        if (isGenerator) Generated?.Invoke(square, item);
        level.Gravity.FindSquareGravity(above);
        return true;
    }

    private CandySpawnPatternItem NextItem(MyBoardItemSquareModel square)
    {
        if (OtherAdditionalCandyDropMode)
        {
            var colour = level.Dice.Next((int)DropItemType.BlueColor, (int)DropItemType.RedColor + 1);
            return Drop((DropItemType)colour);
        }
        if (square.SpawnPatternType is not { } pattern) return Drop(RandomDrop());
        if (pattern.IsImmediateSpawnAvailable)
        {
            if (level.Limits.Drops.GetImmediate() is not DropItemType.None and var drop) return Drop(drop);
            if (level.Limits.Obstacles.GetImmediate() is not ObstacleItemType.None and var obstacle)
                return new() { DropItemType = DropItemType.None, ObstacleItemType = obstacle };
        }

        // An item over its limit is used up all the same, and a random colour replaces it.
        var item = pattern.PopItem();
        if (item.ObstacleItemType != ObstacleItemType.None)
        {
            if (!level.Limits.Obstacles.AllowsMore(ObstacleKinds.Get(item.ObstacleItemType).Family)) return Drop(RandomDrop());
            if (item.DropItemType == DropItemType.None) return item;
        }
        var hasOwnDrop = item.DropItemType is not (DropItemType.None or DropItemType.RandomDropColor);
        if (hasOwnDrop && level.Limits.Drops.AllowsMore(item.DropItemType)) return item;
        return item with { DropItemType = RandomDrop() };
    }

    private DropItemType RandomDrop() => level.DropSet.GetRandomDropType(level.Dice);

    private static CandySpawnPatternItem Drop(DropItemType type) => new() { DropItemType = type };

    private static IEnumerable<MyBoardItemSquareModel> CandyspawningPoints(Level level) =>
        level.Board.GetAllSquares.Where(square => square.IsSpawnZone);

    private static HashSet<DropItemType> FindSpawnableDrops(Level level) =>
    [
        .. CandyspawningPoints(level).Select(square => square.SpawnPatternType).OfType<CandySpawnPatternModel>()
            .Where(pattern => pattern.Patterntype != CandySpawnPatternEnumTypes.Once)
            .SelectMany(pattern => pattern.PatternItems).Select(item => item.DropItemType),
        .. level.DropSet.Drops.Select(drop => drop.Type),
    ];
}
