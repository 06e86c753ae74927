using Dornapel.Game.Board;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>Puts drops on the board and takes them off it.</summary>
public sealed class DropCandyItemManager(Level level)
{
    /// <summary>The time in seconds that a matched sweet takes to fly into the special sweet that it helps to make.</summary>
    private const double MergeMoveDuration = 0.2;

    /// <summary>A drop was removed for good. The flag says whether it was collected for a goal.</summary>
    public event Action<MyBoardItemSquareModel, DropCandyItemModel, bool>? Removed;

    /// <summary>Puts a new drop on a square. A random colour is chosen so that it completes no match, if possible.</summary>
    public void CreateDropCandy(MyBoardItemSquareModel square, DropItemType type, bool isStable, bool isCreatedByCombo = false)
    {
        var drop = Put(square, type, isStable, isCreatedByCombo);
        if (drop is { Kind.IsPowerBoost: true }) level.Events.RaisePowerUpCreated(type);
    }

    /// <summary>Puts a copy of a drop on a square, for portals. It doesn't count as another drop of this play.</summary>
    public void CopyDropCandy(MyBoardItemSquareModel square, DropCandyItemModel drop)
    {
        if (Put(square, drop.Type, isStable: false, drop.IsCreatedByCombo) is not { } copy) return;
        copy.IsLadyBugOn = drop.IsLadyBugOn;
        level.Limits.Drops.DeleteFromLevelCounter(drop.Type);
    }

    /// <summary>Removes a drop before the play starts, and undoes its counts.</summary>
    public void Take(MyBoardItemSquareModel square)
    {
        if (square.Container is not { DropItemModel: { } drop } container) return;
        level.Limits.Drops.DeleteFromCounter(drop.Type);
        level.Limits.Drops.DeleteFromLevelCounter(drop.Type);
        container.DropItemModel = null;
    }

    /// <summary>Turns the content of a square into a special sweet. The square is locked until the sweet has nearly appeared.</summary>
    public void CreatePowerBoost(
        MyBoardItemSquareModel square, DropItemType type, bool isFast, Action? nearEnd = null, Action? onComplete = null,
            bool isCreatedByCombo = false)
    {
        CreateDropCandy(square, type, isStable: true, isCreatedByCombo);
        var hold = square.Locks.Take("PowerUpSpawn");
        level.Play(square.Drop!, isFast ? State.PowerUpFast : State.PowerUp)
            .At(Mark.NearEnd, () =>
            {
                hold.Release();
                nearEnd?.Invoke();
            })
            .AtEnd(() => onComplete?.Invoke());
    }

    /// <summary>Flies the sweets of a match into the square where their special sweet forms.</summary>
    public void MergeDropCandys(IEnumerable<MyBoardItemSquareModel> squares, MyBoardItemSquareModel to)
    {
        foreach (var square in squares) MergeDropCandy(square, to);
    }

    /// <summary>Flies a matched sweet into the square where the special sweet forms.</summary>
    public void MergeDropCandy(MyBoardItemSquareModel from, MyBoardItemSquareModel to)
    {
        if (from.Drop is not { } drop) return;
        var start = from.Pos.ToVector2();
        var end = to.Pos.ToVector2();
        var flight = new Effect(drop.Guid, drop.Name, start)
        {
            Look = drop.Type,
            Motion = new EasedMotion(level.Clock.Now, MergeMoveDuration, start, end, AutoEase.QuadIn),
        };
        level.Add(flight, State.Merge);
        level.Events.AnimateSquareView(from.Pos);
        level.Hits.TriggerAroundEvent(new(from.Pos, TriggeredSourceType.DropDestroy, SourceDrop: drop.Type));
        if (!from.HasObstacleItem) level.Containers.RemoveContainerAt(from);
        RaiseRemoved(from, drop, isCollected: false);
    }

    /// <summary>
    /// Destroys the drop of a square, which hits its neighbours. It leaves the board at once, and stays visible until its clip ends.
    /// </summary>
    /// <param name="state">The state whose clip shows the end of the drop.</param>
    /// <param name="turn">The rotation of that clip in degrees.</param>
    /// <param name="isCollected">Whether the drop flies to a goal. Then it disappears at once, and a flying picture replaces it.</param>
    /// <param name="nearEnd">Called when the square may be filled again.</param>
    public void RemoveDropCandy(
        MyBoardItemSquareModel square, string state, double turn = 0, bool isCollected = false,
        Action? nearEnd = null, Action? onComplete = null, bool hitsNeighbours = true)
    {
        if (square.Drop is not { } drop)
        {
            nearEnd?.Invoke();
            onComplete?.Invoke();
            return;
        }
        level.Play(drop, isCollected ? State.Vanish : state, turn)
            .At(Mark.NearEnd, () => nearEnd?.Invoke())
            .AtEnd(() => onComplete?.Invoke());
        level.KeepShowing(drop, square.Pos);
        level.Containers.RemoveDropAt(square);
        RaiseRemoved(square, drop, isCollected);
        if (hitsNeighbours) level.Hits.TriggerAroundEvent(new(square.Pos, TriggeredSourceType.DropDestroy, SourceDrop: drop.Type));
    }

    /// <summary>Destroys the drops of several squares.</summary>
    /// <param name="collect">Sends the drop with this index to its goal. Returns false if no goal needs it.</param>
    /// <param name="nearEnd">Called once, when all the squares may be filled again.</param>
    public void RemoveDropCandys(IReadOnlyList<MyBoardItemSquareModel> squares, Func<int, bool> collect, Action nearEnd)
    {
        var remaining = squares.Count;
        foreach (var (index, square) in squares.Index())
        {
            var isCollected = collect(index);
            RemoveDropCandy(square, State.Destroy, isCollected: isCollected, nearEnd: () =>
            {
                remaining--;
                if (remaining == 0) nearEnd();
            });
        }
    }

    /// <summary>Empties a square for something that lands there. The old drop counts for no goal, but a ladybug on it does.</summary>
    public void Discard(MyBoardItemSquareModel square)
    {
        var drop = square.Drop;
        level.Containers.RemoveContainerAt(square);
        if (drop is { IsLadyBugOn: true }) RaiseRemoved(square, drop, isCollected: false);
    }

    private void RaiseRemoved(MyBoardItemSquareModel square, DropCandyItemModel drop, bool isCollected) =>
        Removed?.Invoke(square, drop, isCollected);

    private DropCandyItemModel? Put(MyBoardItemSquareModel square, DropItemType type, bool isStable, bool isCreatedByCombo)
    {
        if (type == DropItemType.RandomDropColor) type = ColourFor(square);
        if (type == DropItemType.None) return null;
        var container = level.Containers.CreateContainerItemModel(square);
        container.Stable = isStable;

        var old = container.DropItemModel;
        if (old is not null) level.Limits.Drops.DeleteFromCounter(old.Type);
        var drop = new DropCandyItemModel(level.GetNewId(), DropKinds.Get(type)) { IsCreatedByCombo = isCreatedByCombo };
        container.DropItemModel = drop;
        // A ladybug stays if the new drop is a sweet that it can sit on.
        if (old is { IsLadyBugOn: true } && drop.Kind.IsCandyMatchable) drop.IsLadyBugOn = true;
        else if (old is { IsLadyBugOn: true }) RaiseRemoved(square, old, isCollected: false);
        level.Limits.Drops.AddToCounter(type);
        return drop;
    }

    private DropItemType ColourFor(MyBoardItemSquareModel square)
    {
        var set = level.DropSet;
        var type = DropItemType.None;
        while (set.Drops.Count > 0)
        {
            type = set.GetRandomDropType(level.Dice);
            if (!level.Matches.CheckInitialBoardMatches(square.Pos, DropKinds.Get(type))) break;
            // The colour would complete a match, so the next try leaves it out.
            set = set.GetSubDropSet(type);
        }
        return type;
    }
}
