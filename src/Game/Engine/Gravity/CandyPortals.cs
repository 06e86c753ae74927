using Dornapel.Game.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Engine;

/// <summary>The portals of a play. An exit is filled like a square under a spawner, with the items from its entrance.</summary>
public sealed class CandyPortals(Level level) : IMoveMechanic
{
    /// <summary>
    /// The maximum number of rounds through all portals that an item makes in one move. Without this limit, an item would go round for
    /// ever where an exit leads back to its own entrance.
    /// </summary>
    private const int MaxRounds = 3;

    public IReadOnlyCollection<MyCandyPortalModel> All => match3GameplayPortalInDict.Values;

    private readonly MyBoardManager board = level.Board;
    private readonly Dictionary<MyBoardItemSquarePosition, MyCandyPortalModel> match3GameplayPortalInDict = [];
    private readonly Dictionary<MyBoardItemSquarePosition, MyCandyPortalModel> match3GameplayPortalOutDict = [];

    private int moveNumber;

    /// <summary>Called after each move. From then on every item may pass the portals again.</summary>
    public void RegisterMove() => moveNumber++;

    public void CreatePortal(MyCandyPortalModel portal)
    {
        if (All.Count == 0) level.Mechanics.Add(MoveOrder.Last, this);
        match3GameplayPortalInDict.Add(portal.InPosition, portal);
        match3GameplayPortalOutDict.Add(portal.OutPosition, portal);
    }

    public bool IsMatch3PortalInPoint(MyBoardItemSquarePosition pos) => match3GameplayPortalInDict.ContainsKey(pos);

    public bool IsMatch3PortalOutPoint(MyBoardItemSquarePosition pos) => match3GameplayPortalOutDict.ContainsKey(pos);

    public MyBoardItemSquarePosition GetPortalOutPointOf(MyBoardItemSquarePosition entrance) =>
        match3GameplayPortalInDict[entrance].OutPosition;

    public MyBoardItemSquarePosition GetMatch3PortalInPointOf(MyBoardItemSquarePosition exit) =>
        match3GameplayPortalOutDict[exit].InPosition;

    public bool CanPassMatch3Portal(MyBoardItemSquarePosition entrance)
    {
        var exit = GetPortalOutPointOf(entrance);
        return board[entrance] is { CanMoveItem: true, IsLocked: false }
            && board[exit] is { IsEmpty: true, IsLocked: false }
            && PassagesOf(board[entrance].Container!) < MaxRounds * All.Count
            && !board.IsRopeBetween(entrance, entrance + Down)
            && !board.IsRopeBetween(exit, exit + Up)
            && !board.IsReturnToFinishedArea(entrance, exit);
    }

    /// <summary>Moves the content of an entrance to the exit, if it can pass.</summary>
    public bool Activate_Portal(MyBoardItemSquarePosition entrance)
    {
        if (!CanPassMatch3Portal(entrance)) return false;
        var from = board[entrance];
        var exit = GetPortalOutPointOf(entrance);
        var aboveExit = board[exit + Up];
        var content = from.Container!;
        var startCurveIndex = content.LastCurveIndex;
        level.Containers.RemoveContainerAt(from);
        AnimateItemPortalIn(content, from);
        CreateContainerForPortalOut(content, from, aboveExit);

        var copy = aboveExit.Container!;
        copy.LastCurveIndex = startCurveIndex;
        copy.PortalPasses = (moveNumber, PassagesOf(content) + 1);
        level.Gravity.FindSquareGravity(aboveExit);
        // False stands for a fall out of a portal.
        if (copy.Motion is FallMotion fall) copy.Motion = fall with { IsIntoPortal = false };
        return true;
    }

    /// <summary>The number of times that an item has passed a portal since the last move.</summary>
    private int PassagesOf(DropCandyItemContainerModel container)
    {
        var (countedMove, count) = container.PortalPasses;
        return countedMove == moveNumber ? count : 0;
    }

    // The picture sinks into the entrance while its copy already falls out of the exit.
    private void AnimateItemPortalIn(DropCandyItemContainerModel container, MyBoardItemSquareModel from)
    {
        var running = level.Running.AsignAnimation("Portal");
        var duration = level.Gravity.AnimateTo(container, new(from.Pos, from.Pos + Down));
        var picture = (BoardItem?)container.PriorObstacle ?? container.DropItemModel!;
        level.Add(new Effect(container.Guid, picture.Name, from.Pos.ToVector2())
        {
            Look = container.DropItemModel?.Type ?? DropItemType.None,
            Motion = (FallMotion)container.Motion! with { IsIntoPortal = true },
        }, State.PortalIn);
        level.Clock.After(Match3BoardGravityController.FallAnimReleaseTime, () => level.Gravity.FindSquareGravity(from), level.Life);
        level.Clock.After(duration, running.Release, level.Life);
    }

    // New items of the same types appear above the exit. They don't count as further items of this play.
    // Static obstacles stay at the entrance.
    private void CreateContainerForPortalOut(
        DropCandyItemContainerModel content, MyBoardItemSquareModel from, MyBoardItemSquareModel aboveExit)
    {
        if (content.DropItemModel is { } drop) level.Drops.CopyDropCandy(aboveExit, drop);
        foreach (var obstacle in content.ObstaclesItemModel)
        {
            level.Obstacles.CreateObstacleItemModel(obstacle.Kind.IsStaticObstacle ? from : aboveExit, obstacle.Type);
            level.Limits.Obstacles.DeleteFromLevelCounter(obstacle.Kind.Family);
        }
        aboveExit.Container!.Stable = false;
        level.Show(aboveExit.Container, State.PortalOut);
    }
}
