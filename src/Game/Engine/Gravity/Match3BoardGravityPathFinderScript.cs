using Dornapel.Game.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Engine;

/// <summary>Finds where an item falls to, and what fills an empty square. It changes nothing on the board.</summary>
public sealed class Match3BoardGravityPathFinderScript(Level level)
{
    /// <summary>The maximum length of a search.</summary>
    private const int MaxSteps = 100;

    private readonly MyBoardManager board = level.Board;
    private readonly Dictionary<MyBoardItemSquarePosition, int> m_sideIndexesDict = [];
    private readonly Stack<FallEmptyTuple> emptyFindStack = new();

    /// <summary>The fall of an item: straight down as far as possible, or else one square diagonally. Null if it stays.</summary>
    public Match3BoardGravityPath? FindPathForMovable(MyBoardItemSquarePosition item)
    {
        var end = item;
        while (IsFallableSquare(end, end + Down)) end += Down;
        if (end != item) return new(item, end);
        var isWaitingForItemsBelow = FindBasicEmpty(item);
        if (isWaitingForItemsBelow) return null;

        // Items slide from a square to the left and right alternately, starting on a random side.
        if (!m_sideIndexesDict.TryGetValue(item, out var count)) count = level.Dice.Next(2);
        m_sideIndexesDict[item] = count + 1;
        var isRightFirst = count % 2 == 1;
        var firstEnd = item + (isRightFirst ? BottomRight : BottomLeft);
        var secondEnd = item + (isRightFirst ? BottomLeft : BottomRight);
        if (IsSideFallExist(item, firstEnd)) return new(item, firstEnd);
        if (IsSideFallExist(item, secondEnd)) return new(item, secondEnd);
        return null;
    }

    /// <summary>The square whose content or spawner should fill an empty one, straight above it if possible.</summary>
    public MyBoardItemSquarePosition? FindPathForEmptySquare(MyBoardItemSquarePosition empty)
    {
        emptyFindStack.Clear();
        PushSources(empty);
        for (var steps = 0; steps < MaxSteps && emptyFindStack.TryPop(out var fall); steps++)
        {
            var node = FindNode(fall.StartPoint, fall.EndPoint);
            if (node == Node.Source) return fall.StartPoint;
            if (node == Node.Passage) PushSources(fall.StartPoint);
        }
        return null;
    }

    /// <summary>The squares from which an item can fall into an empty one in one step.</summary>
    public MyBoardItemSquarePosition[] GetSources(MyBoardItemSquarePosition empty) => [GetUpPos(empty), empty + TopLeft, empty + TopRight];

    /// <summary>Whether an item can fall from one square into the next.</summary>
    public bool IsFallableSquare(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to)
    {
        if (!board.Contains(to) || !board.Contains(from)) return false;
        var target = board[to];
        if (!target.IsBase || !target.IsEmpty || target.IsLocked) return false;
        var isSlideIntoSpawner = from.SquareCol != to.SquareCol && from.SquareRow == to.SquareRow + 1
            && level.Spawner.IsPositionIsSpawnPoint(to);
        return !isSlideIntoSpawner && IsOpen(from, to);
    }

    /// <summary>Whether something straight above would fall into a square.</summary>
    public bool FindBasicMovable(MyBoardItemSquarePosition pos)
    {
        for (var steps = 0; steps < MaxSteps; steps++)
        {
            var square = board[pos];
            if (!square.IsBase) return false;
            if (!square.IsEmpty) return square.CanMoveItem;
            if (level.Spawner.IsPositionIsSpawnPoint(pos))
            {
                var isFilledThroughPortal = level.Portals.IsMatch3PortalOutPoint(pos);
                if (!isFilledThroughPortal) return true;
                var entrance = level.Portals.GetMatch3PortalInPointOf(pos);
                if (!IsOpen(entrance, pos)) return false;
                pos = entrance;
                continue;
            }
            if (!IsOpen(pos + Up, pos)) return false;
            pos += Up;
        }
        return false;
    }

    // Whether the items below will fall, and this one after them. The column's lowest square doesn't count, even if it is empty.
    private bool FindBasicEmpty(MyBoardItemSquarePosition pos)
    {
        for (var steps = 0; steps < MaxSteps; steps++)
        {
            var below = board[pos + Down];
            if (!board[pos].IsBase || !below.IsBase || !IsOpen(pos, pos + Down)) return false;
            if (!below.IsEmpty && !below.CanMoveItem) return false;
            if (board[pos].IsEmpty) return true;
            pos += Down;
        }
        return false;
    }

    private bool IsOpen(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to) =>
        !board.IsRopeBetween(from, to) && !board.IsReturnToFinishedArea(from, to);

    // Nothing slides into a square that its own column will fill.
    private bool IsSideFallExist(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to) =>
        IsFallableSquare(from, to) && !FindBasicMovable(to);

    private Node FindNode(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to)
    {
        if (!IsFallableSquare(from, to)) return Node.DeadEnd;
        if (!board[from].IsEmpty) return board[from].CanMoveItem ? Node.Source : Node.DeadEnd;
        var hasSpawner = level.Spawner.IsPositionIsSpawnPoint(from) && !level.Portals.IsMatch3PortalOutPoint(from);
        return hasSpawner ? Node.Source : Node.Passage;
    }

    // The search begins with the square that is pushed last, the one straight above.
    private void PushSources(MyBoardItemSquarePosition into)
    {
        var isRightPushedFirst = level.Dice.Next(2) == 1;
        emptyFindStack.Push(new(into + (isRightPushedFirst ? TopRight : TopLeft), into));
        emptyFindStack.Push(new(into + (isRightPushedFirst ? TopLeft : TopRight), into));
        emptyFindStack.Push(new(GetUpPos(into), into));
    }

    private MyBoardItemSquarePosition GetUpPos(MyBoardItemSquarePosition pos) =>
        level.Portals.IsMatch3PortalOutPoint(pos) ? level.Portals.GetMatch3PortalInPointOf(pos) : pos + Up;

    private enum Node { Passage, Source, DeadEnd }

    /// <summary>A fall that might fill an empty square.</summary>
    private readonly record struct FallEmptyTuple(MyBoardItemSquarePosition StartPoint, MyBoardItemSquarePosition EndPoint);
}
