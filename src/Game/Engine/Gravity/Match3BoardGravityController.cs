using Dornapel.Game.Board;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Engine;

/// <summary>
/// Lets things fall. The board's books are ahead of the picture: an item stands on its landing square from the moment it
/// starts, and the square is locked until it arrives.
/// </summary>
public sealed partial class Match3BoardGravityController(Level level)
{
    /// <summary>When the square that a fall left may be filled again.</summary>
    internal const double FallAnimReleaseTime = 0.075;

    /// <summary>From the landing to the look for a match.</summary>
    private const double MatchCheckDelay = 0.4;

    /// <summary>A sweet that has fallen three rows at a stretch lands hard.</summary>
    private const int HardLanding = 3 * FallCurve.KeysPerRow;

    /// <summary>Somebody keeps everything from falling.</summary>
    public bool DeActivateGravity => stops.Any;

    private readonly Holds stops = new(level.Clock);
    private readonly MyBoardManager board = level.Board;
    private readonly Match3BoardGravityPathFinderScript gravityPathFinder = new(level);
    private readonly List<MyBoardItemSquarePosition> landed = [];

    /// <summary>What has landed on a locked square. It looks for its match when it comes to rest.</summary>
    private readonly HashSet<DropCandyItemContainerModel> late = [];

    public Hold DeActiveGravity(string owner) => stops.Take(owner);

    /// <summary>Lets go of a hold on gravity, and has the whole board fall that waited for it.</summary>
    public void ActivateGravity(Hold stop)
    {
        stop.Release();
        if (DeActivateGravity) return;
        FindSquareGravities([.. board.GetAllSquares.Where(square => square.IsBase).Select(square => square.Pos)]);
        foreach (var pos in landed) level.Matches.CheckLocalMatch(pos);
        landed.Clear();
    }

    /// <summary>Something straight above would drop into this square.</summary>
    public bool FindTopSquare(MyBoardItemSquarePosition pos) => gravityPathFinder.FindBasicMovable(pos);

    /// <summary>Looks after several squares at once, in the order that lets columns feed themselves.</summary>
    public void FindSquareGravities(IReadOnlyList<MyBoardItemSquarePosition> positions)
    {
        var movable = new List<MyBoardItemSquareModel>();
        var empty = new List<MyBoardItemSquareModel>();
        var spawners = new List<MyBoardItemSquareModel>();
        foreach (var pos in positions)
        {
            var square = board[pos];
            if (square.CanMoveItem) movable.Add(square);
            else if (square.IsEmpty) (level.Spawner.IsPositionIsSpawnPoint(pos) ? spawners : empty).Add(square);
        }

        foreach (var square in movable.OrderBy(square => square.Pos.SquareRow)) FindSquareGravity(square);

        // The highest square of each column through which the column is being fed.
        var entries = new Dictionary<int, MyBoardItemSquarePosition>();
        foreach (var square in spawners)
        {
            level.Spawner.SpawnerAddRemovePos(square.Pos);
            entries.TryAdd(square.Pos.SquareCol, square.Pos);
        }
        foreach (var square in empty.OrderByDescending(square => square.Pos.SquareRow)) FeedColumn(square, entries);
    }

    /// <summary>
    /// Has everything fall that can still fill a hole. Whoever was asked for that hole may have fallen elsewhere, and what lies
    /// still is not asked again.
    /// </summary>
    public void FillHoles()
    {
        if (DeActivateGravity) return;
        foreach (var square in board.GetAllSquares) FillHole(square);
    }

    /// <summary>
    /// Lets fall what waited for a square that was locked in vain. What floats there, or above it, goes on floating, unless it was
    /// asked to fall meanwhile.
    /// </summary>
    /// <param name="lockedAt">When the square was locked.</param>
    public void CatchUp(MyBoardItemSquareModel square, double lockedAt)
    {
        if (square.IsEmpty) FillHole(square, lockedAt);
        else if (!IsFloating(square, lockedAt)) FindSquareGravity(square);
    }

    /// <summary>One step at one square. True when something began to move.</summary>
    public bool FindSquareGravity(MyBoardItemSquareModel square)
    {
        if (DeActivateGravity) return false;
        return square.IsEmpty ? FindEmptyGravity(square) : FindMovableGravity(square);
    }

    public bool FindSquareGravity(MyBoardItemSquarePosition pos) => FindSquareGravity(board[pos]);

    /// <summary>A cup, a penguin or a teddy that rests on an exit leaves the board. True when one did.</summary>
    public bool FindExitPoint(MyBoardItemSquareModel square)
    {
        if (square is not { IsExitZone: true, HasObstacleItem: false, Drop: { Kind.LeavesAtExit: true } drop }) return false;
        var hold = square.Locks.Take(drop.Name);
        var isCollected = level.Goals.CreateTween(square.Pos, drop.Kind.Goal, look: drop.Type);
        // Where the level asks for no such guest, it goes off by itself, if it knows how.
        var goesOff = !level.Goals.IsTarget(drop.Kind.Goal) && level.Clips.Has(drop.Name, State.Leave);
        var way = goesOff ? State.Leave : State.Destroy;
        level.Drops.RemoveDropCandy(square, way, isCollected: isCollected, hitsNeighbours: false, nearEnd: () =>
        {
            hold.Release();
            FindSquareGravity(square);
        });
        return true;
    }

    /// <summary>Sends something along a path that need not end on the board's books, such as into a portal.</summary>
    public double AnimateTo(DropCandyItemContainerModel container, Match3BoardGravityPath path)
    {
        var (from, to) = path;
        var span = (path.CheckIsSide ? FallCurve.KeysPerSlide : FallCurve.KeysPerRow) * Math.Abs(from.SquareRow - to.SquareRow);
        var start = container.LastCurveIndex;
        if (start + span > FallCurve.KeyLimit) start = Math.Max(0, FallCurve.KeyLimit - span);
        var end = Math.Min(start + span, FallCurve.KeyLimit);
        var duration = FallCurve.TimeAt(end) - FallCurve.TimeAt(start);
        container.LastCurveIndex = end;
        container.Motion = new FallMotion(level.Clock.Now, duration, from.ToVector2(), to.ToVector2(), start, end);
        return duration;
    }

    private void FillHole(MyBoardItemSquareModel square, double lockedAt = double.PositiveInfinity)
    {
        if (square is not { IsBase: true, IsEmpty: true, IsLocked: false }) return;
        if (level.Spawner.IsPositionIsSpawnPoint(square.Pos)) FindSquareGravity(square);
        foreach (var source in gravityPathFinder.GetSources(square.Pos))
            if (board[source] is { IsEmpty: false } above && !IsFloating(above, lockedAt)) FindSquareGravity(above);
    }

    private void FeedColumn(MyBoardItemSquareModel square, Dictionary<int, MyBoardItemSquarePosition> entries)
    {
        var column = square.Pos.SquareCol;
        if (!entries.TryGetValue(column, out var entry))
        {
            if (FindSquareGravity(square)) entries[column] = square.Pos;
            return;
        }
        switch (entry.SquareRow - square.Pos.SquareRow)
        {
            // What is on its way to the square above will pass on into this one.
            case 1 when gravityPathFinder.IsFallableSquare(square.Pos, entry):
                entries[column] = square.Pos;
                break;
            case >= 2:
                if (FindSquareGravity(square)) entries[column] = square.Pos;
                break;
            default:
                FindSquareGravity(square);
                entries[column] = square.Pos;
                break;
        }
    }

    private bool FindEmptyGravity(MyBoardItemSquareModel empty)
    {
        if (empty.IsLocked) return false;
        var source = gravityPathFinder.FindPathForEmptySquare(empty.Pos) is { } pos ? board[pos] : empty;
        if (!source.IsEmpty) return FindMovableGravity(source);
        if (!level.Spawner.IsPositionIsSpawnPoint(source.Pos)) return false;
        level.Spawner.SpawnerAddRemovePos(source.Pos);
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
            if (FindSquareGravity(start)) return;
            var (first, second) = level.Dice.Next(2) == 0 ? (Right, Left) : (Left, Right);
            FindSquareGravity(path.Start + first);
            FindSquareGravity(path.Start + second);
        }, level.Life);
        level.Clock.After(duration, () =>
        {
            container.IsMoving = false;
            hold.Release();
            FindSquareGravity(end);
            if (end.Container == container) container.LastCurveIndex = 0;
        }, level.Life);
        level.Clock.After(duration + MatchCheckDelay, () =>
        {
            // Without gravity nothing comes to rest: the look for a match has to wait.
            if (DeActivateGravity) landed.Add(path.End);
            else if (end.IsStable) level.Matches.CheckLocalMatch(path.End);
            else if (end.Container == container && !container.IsMoving) late.Add(container);
            running.Release();
        }, level.Life);
    }

    /// <summary>What lies here floats, and nothing has asked it to fall after the given moment.</summary>
    private bool IsFloating(MyBoardItemSquareModel square, double since) =>
        square is { HasObstacleItem: false, Drop.Kind: { Floats: true } kind } && square.AskedToFallAt <= since
        && level.Goals.CanAddMainTargetItem(kind.Goal);

    private void SetStable(MyBoardItemSquareModel square)
    {
        // What rested on an exit in ice or ropes leaves when it is free.
        if (FindExitPoint(square) || square.Container is not { Stable: false } container) return;
        container.Stable = true;
        AnimateFallStop(container);
        if (late.Remove(container)) level.WaitAndCall(0, () => level.Matches.CheckLocalMatch(square.Pos));
    }

    private void AnimateFallStop(DropCandyItemContainerModel container)
    {
        if (container.PriorObstacle is { } obstacle) level.Show(obstacle, State.Land);
        else if (container.DropItemModel is { } drop) level.Show(drop, LandingOf(container));
    }

    // A guest has a landing of its own, whichever way it came.
    private static string LandingOf(DropCandyItemContainerModel container) => container.Motion switch
    {
        _ when container.DropItemModel is { Kind.LeavesAtExit: true } => State.Land,
        { } motion when motion.To.X < motion.From.X => State.LandLeft,
        { } motion when motion.To.X > motion.From.X => State.LandRight,
        _ when container.LastCurveIndex >= HardLanding && container.DropItemModel!.Kind.IsCandyMatchable => State.LandHard,
        _ => State.Land,
    };
}
