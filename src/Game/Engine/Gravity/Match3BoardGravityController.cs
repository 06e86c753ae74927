using Dornapel.Game.Board;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Engine;

/// <summary>
/// Lets items fall. The board is ahead of the picture: as soon as an item starts to fall, it belongs to the square where it will land.
/// That square stays locked until the item arrives.
/// </summary>
public sealed partial class Match3BoardGravityController(Level level)
{
    /// <summary>The delay in seconds before the square that an item has left may be filled again.</summary>
    internal const double FallAnimReleaseTime = 0.075;

    /// <summary>The delay in seconds between a landing and the search for a match.</summary>
    private const double MatchCheckDelay = 0.4;

    /// <summary>A sweet that has fallen at least three rows in one go lands hard.</summary>
    private const int HardLanding = 3 * FallCurve.KeysPerRow;

    /// <summary>Whether gravity is stopped.</summary>
    public bool DeActivateGravity => stops.Any;

    private readonly Holds stops = new(level.Clock);
    private readonly MyBoardManager board = level.Board;
    private readonly Match3BoardGravityPathFinderScript gravityPathFinder = new(level);
    private readonly List<MyBoardItemSquarePosition> landedWhileStopped = [];

    /// <summary>Items that have landed on a locked square. They are checked for a match when they come to rest.</summary>
    private readonly HashSet<DropCandyItemContainerModel> lateLandings = [];

    /// <summary>Stops gravity until the hold is released.</summary>
    public Hold DeActiveGravity(string owner) => stops.Take(owner);

    /// <summary>Releases a hold on gravity. After the last one, everything on the board that can fall does so.</summary>
    public void ActivateGravity(Hold stop)
    {
        stop.Release();
        if (DeActivateGravity) return;
        FindSquareGravities([.. board.GetAllSquares.Where(square => square.IsBase).Select(square => square.Pos)]);
        foreach (var pos in landedWhileStopped) level.Matches.CheckLocalMatch(pos);
        landedWhileStopped.Clear();
    }

    /// <summary>Whether something straight above would fall into this square.</summary>
    public bool FindTopSquare(MyBoardItemSquarePosition pos) => gravityPathFinder.FindBasicMovable(pos);

    /// <summary>Applies gravity to items from the bottom up, then to spawners, then to other empty squares from the top down.</summary>
    public void FindSquareGravities(IReadOnlyList<MyBoardItemSquarePosition> positions)
    {
        var movable = new List<MyBoardItemSquareModel>();
        var empty = new List<MyBoardItemSquareModel>();
        var spawners = new List<MyBoardItemSquareModel>();
        foreach (var pos in positions)
        {
            var square = board[pos];
            if (square.CanMoveItem) movable.Add(square);
            else if (square.IsEmpty && level.Spawner.IsPositionIsSpawnPoint(pos)) spawners.Add(square);
            else if (square.IsEmpty) empty.Add(square);
        }

        foreach (var square in movable.OrderBy(square => square.Pos.SquareRow)) FindSquareGravity(square);

        // For each column that is being filled, the square from which an item will fall further down.
        var feeders = new Dictionary<int, MyBoardItemSquarePosition>();
        foreach (var square in spawners)
        {
            level.Spawner.SpawnerAddRemovePos(square.Pos);
            feeders.TryAdd(square.Pos.SquareCol, square.Pos);
        }
        foreach (var square in empty.OrderByDescending(square => square.Pos.SquareRow)) FeedColumn(square, feeders);
    }

    /// <summary>
    /// Fills empty squares that were left over: the item that was to fall there may have gone elsewhere, and items at rest don't try again
    /// by themselves.
    /// </summary>
    public void FillHoles()
    {
        if (DeActivateGravity) return;
        foreach (var square in board.GetAllSquares) FillHole(square);
    }

    /// <summary>
    /// Lets items fall that had to wait while a swap locked this square. A balloon whose goal is open stays up, unless something has asked
    /// it to fall in the meantime.
    /// </summary>
    /// <param name="lockedAt">The time at which the square was locked.</param>
    public void CatchUp(MyBoardItemSquareModel square, double lockedAt)
    {
        if (square.IsEmpty) FillHole(square, lockedAt);
        else if (!IsFloating(square, lockedAt)) FindSquareGravity(square);
    }

    /// <summary>Applies gravity to one square. Returns true if something started to move.</summary>
    public bool FindSquareGravity(MyBoardItemSquareModel square)
    {
        if (DeActivateGravity) return false;
        return square.IsEmpty ? FindEmptyGravity(square) : FindMovableGravity(square);
    }

    public bool FindSquareGravity(MyBoardItemSquarePosition pos) => FindSquareGravity(board[pos]);

    /// <summary>Lets a cup, a penguin or a teddy on an exit leave the board. Returns true if one did.</summary>
    public bool FindExitPoint(MyBoardItemSquareModel square)
    {
        if (square is not { IsExitZone: true, HasObstacleItem: false, Drop: { Kind.LeavesAtExit: true } drop }) return false;
        var hold = square.Locks.Take(drop.Name);
        var isCollected = level.Goals.CreateTween(square.Pos, drop.Kind.Goal, look: drop.Type);
        // A guest that isn't a goal of this level leaves with a clip of its own, if it has one.
        var leavesByItself = !level.Goals.IsTarget(drop.Kind.Goal) && level.Clips.Has(drop.Name, State.Leave);
        var state = leavesByItself ? State.Leave : State.Destroy;
        level.Drops.RemoveDropCandy(square, state, isCollected: isCollected, hitsNeighbours: false, nearEnd: () =>
        {
            hold.Release();
            FindSquareGravity(square);
        });
        return true;
    }

    /// <summary>Animates a fall, even one into a portal, and returns its duration. The board stays as it is.</summary>
    public double AnimateTo(DropCandyItemContainerModel container, Match3BoardGravityPath path)
    {
        // An item that is still falling continues at the key of the curve that it has reached. Near the end, it repeats the last keys.
        var (from, to) = path;
        var keys = (path.CheckIsSide ? FallCurve.KeysPerSlide : FallCurve.KeysPerRow) * Math.Abs(from.SquareRow - to.SquareRow);
        var firstKey = container.LastCurveIndex;
        if (firstKey + keys > FallCurve.KeyLimit) firstKey = Math.Max(0, FallCurve.KeyLimit - keys);
        var lastKey = Math.Min(firstKey + keys, FallCurve.KeyLimit);
        var duration = FallCurve.TimeAt(lastKey) - FallCurve.TimeAt(firstKey);
        container.LastCurveIndex = lastKey;
        container.Motion = new FallMotion(level.Clock.Now, duration, from.ToVector2(), to.ToVector2(), firstKey, lastKey);
        return duration;
    }

    /// <param name="lockedAt">A floating item falls only if something asked it to after this time. By default, none falls.</param>
    private void FillHole(MyBoardItemSquareModel square, double lockedAt = double.PositiveInfinity)
    {
        if (square is not { IsBase: true, IsEmpty: true, IsLocked: false }) return;
        if (level.Spawner.IsPositionIsSpawnPoint(square.Pos)) FindSquareGravity(square);
        foreach (var pos in gravityPathFinder.GetSources(square.Pos))
            if (board[pos] is { IsEmpty: false } source && !IsFloating(source, lockedAt)) FindSquareGravity(source);
    }

    /// <summary>Fills an empty square, unless an item that is already falling in this column will get there.</summary>
    /// <param name="feeders">For each column that is being filled, the square from which an item will fall further down.</param>
    private void FeedColumn(MyBoardItemSquareModel square, Dictionary<int, MyBoardItemSquarePosition> feeders)
    {
        var column = square.Pos.SquareCol;
        if (!feeders.TryGetValue(column, out var feeder))
        {
            var isFilled = FindSquareGravity(square);
            if (isFilled) feeders[column] = square.Pos;
            return;
        }

        var rowsBelowFeeder = feeder.SquareRow - square.Pos.SquareRow;
        // If the feeder just above is still free, the item on its way there will continue into this square.
        var isFedFromAbove = rowsBelowFeeder == 1 && gravityPathFinder.IsFallableSquare(square.Pos, feeder);
        var isFed = isFedFromAbove || FindSquareGravity(square);
        // A square above the feeder or just below it becomes the new feeder even if nothing falls into it yet.
        if (isFed || rowsBelowFeeder < 2) feeders[column] = square.Pos;
    }

    private bool FindEmptyGravity(MyBoardItemSquareModel empty)
    {
        if (empty.IsLocked) return false;
        var sourcePos = gravityPathFinder.FindPathForEmptySquare(empty.Pos) ?? empty.Pos;
        var source = board[sourcePos];
        if (!source.IsEmpty) return FindMovableGravity(source);
        // Without an item, the source may be a spawner, even the empty square itself.
        if (!level.Spawner.IsPositionIsSpawnPoint(sourcePos)) return false;
        level.Spawner.SpawnerAddRemovePos(sourcePos);
        return true;
    }

    private bool FindMovableGravity(MyBoardItemSquareModel square)
    {
        square.AskedToFallAt = level.Clock.Now;
        if (square.IsLocked || !square.CanMoveItem) return false;
        if (gravityPathFinder.FindPathForMovable(square.Pos) is { } path)
        {
            FallDown(path);
            return true;
        }
        if (level.Portals.IsMatch3PortalInPoint(square.Pos) && level.Portals.Activate_Portal(square.Pos)) return true;
        SetStable(square);
        return false;
    }

    private void FallDown(Match3BoardGravityPath path)
    {
        var start = board[path.Start];
        var end = board[path.End];
        var container = start.Container!;
        if (container.IsMoving) return;
        var hold = end.Locks.Take("Fall");
        var running = level.Running.AsignAnimation("Fall");
        container.Stable = false;
        container.IsMoving = true;
        start.Container = null;
        end.Container = container;
        var duration = AnimateTo(container, path);

        level.Clock.After(FallAnimReleaseTime, () =>
        {
            var isRefilled = FindSquareGravity(start);
            if (isRefilled) return;
            var isRightFirst = level.Dice.Next(2) == 0;
            FindSquareGravity(path.Start + (isRightFirst ? Right : Left));
            FindSquareGravity(path.Start + (isRightFirst ? Left : Right));
        }, level.Life);
        level.Clock.After(duration, () =>
        {
            container.IsMoving = false;
            hold.Release();
            FindSquareGravity(end);
            var hasStopped = end.Container == container;
            if (hasStopped) container.LastCurveIndex = 0;
        }, level.Life);
        level.Clock.After(duration + MatchCheckDelay, () =>
        {
            // Without gravity nothing comes to rest, so the search for a match has to wait.
            if (DeActivateGravity) landedWhileStopped.Add(path.End);
            else if (end.IsStable) level.Matches.CheckLocalMatch(path.End);
            else if (end.Container == container && !container.IsMoving) lateLandings.Add(container);
            running.Release();
        }, level.Life);
    }

    /// <summary>
    /// Whether the item on this square floats, because its goal is still open, and nothing has asked it to fall since the given moment.
    /// </summary>
    private bool IsFloating(MyBoardItemSquareModel square, double since) =>
        square is { HasObstacleItem: false, Drop.Kind: { Floats: true } kind } && square.AskedToFallAt <= since
        && level.Goals.CanAddMainTargetItem(kind.Goal);

    private void SetStable(MyBoardItemSquareModel square)
    {
        // A guest that was held on an exit by ice or ropes leaves as soon as it is free.
        var hasLeft = FindExitPoint(square);
        if (hasLeft) return;
        if (square.Container is not { Stable: false } container) return;
        container.Stable = true;
        AnimateFallStop(container);
        if (lateLandings.Remove(container)) level.WaitAndCall(seconds: 0, () => level.Matches.CheckLocalMatch(square.Pos));
    }

    private void AnimateFallStop(DropCandyItemContainerModel container)
    {
        if (container.PriorObstacle is { } obstacle) level.Show(obstacle, State.Land);
        else if (container.DropItemModel is { } drop) level.Show(drop, LandingOf(container));
    }

    private static string LandingOf(DropCandyItemContainerModel container) => container.Motion switch
    {
        // Guests land with the same clip from every side.
        _ when container.DropItemModel is { Kind.LeavesAtExit: true } => State.Land,
        { } motion when motion.To.X < motion.From.X => State.LandLeft,
        { } motion when motion.To.X > motion.From.X => State.LandRight,
        _ when container.LastCurveIndex >= HardLanding && container.DropItemModel!.Kind.IsCandyMatchable => State.LandHard,
        _ => State.Land,
    };
}
