using System.Collections;
using System.Text;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Board;

/// <summary>
/// The squares of one play. A margin of holes surrounds the board, so that looking at a neighbour never fails. Enumerating the board
/// returns the squares of the area in play.
/// </summary>
public sealed partial class MyBoardManager : IEnumerable<MyBoardItemSquareModel>
{
    /// <summary>The width of the margin, in squares.</summary>
    public const int AllocationOffset = 6;

    public int Width { get; }

    public int Height { get; }

    /// <summary>All squares of the board, row by row from the bottom left.</summary>
    public IReadOnlyList<MyBoardItemSquareModel> GetAllSquares => squares;

    /// <summary>
    /// The areas in the order of play, numbered from 1. If there is only one, it has the number 0 and covers the whole board.
    /// </summary>
    public IReadOnlyList<MultiBoardBaseModel> BoardBaseAreas { get; }

    public bool IsMultipleBoard => BoardBaseAreas.Count > 1;

    /// <summary>The area in play.</summary>
    public MultiBoardBaseModel ActiveArea { get; set; }

    public bool IsLastBoardIndex => ActiveArea == BoardBaseAreas[^1];

    /// <summary>The number of the area that the player left most recently; 0 while the first is in play.</summary>
    public int LastFinishedArea { get; set; }

    private readonly MyBoardItemSquareModel[] grid;
    private readonly List<MyBoardItemSquareModel> squares = [];
    private readonly int allocationWidth;

    public MyBoardManager(
        int width, int height, IEnumerable<MyBoardItemSquareModel> squares, IReadOnlyList<MultiBoardBaseModel> areas, Clock clock)
    {
        Width = width;
        Height = height;
        BoardBaseAreas = areas.Count > 1 ? areas : [new MultiBoardBaseModel(0, new(0, 0), new(width - 1, height - 1), IsSeparated: true)];
        ActiveArea = BoardBaseAreas[0];

        allocationWidth = width + 2 * AllocationOffset;
        grid = new MyBoardItemSquareModel[allocationWidth * (height + 2 * AllocationOffset)];

        foreach (var square in squares)
        {
            square.MultiBoardIndex = GetActiveBoardIndex(square.Pos);
            grid[IndexOf(square.Pos)] = square;
            this.squares.Add(square);
        }

        // The margin consists of holes.
        for (var row = -AllocationOffset; row < height + AllocationOffset; row++)
            for (var column = -AllocationOffset; column < width + AllocationOffset; column++)
            {
                var pos = new MyBoardItemSquarePosition(column, row);
                grid[IndexOf(pos)] ??= new(pos, clock);
            }
    }

    /// <summary>The square at a position on the board or in its margin.</summary>
    public MyBoardItemSquareModel this[MyBoardItemSquarePosition pos] => grid[IndexOf(pos)];

    public MyBoardItemSquareModel this[int column, int row] => this[new MyBoardItemSquarePosition(column, row)];

    /// <summary>Whether there is such a position, on the board or in its margin.</summary>
    public bool Contains(MyBoardItemSquarePosition pos) =>
        pos.SquareCol >= -AllocationOffset && pos.SquareCol < Width + AllocationOffset
        && pos.SquareRow >= -AllocationOffset && pos.SquareRow < Height + AllocationOffset;

    /// <summary>Whether the position lies in the area in play.</summary>
    public bool ValidatePosition(MyBoardItemSquarePosition pos) => Contains(pos) && IsActive(this[pos]);

    public bool IsActive(MyBoardItemSquareModel square) =>
        square.MultiBoardIndex == ActiveArea.Index && square.MultiBoardIndex >= 0;

    /// <summary>
    /// Whether a fall would lead back into an area that was left, where nobody could reach the item any more. Items may still fall out of
    /// such an area.
    /// </summary>
    public bool IsReturnToFinishedArea(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to)
    {
        var targetArea = this[to].MultiBoardIndex;
        if (targetArea < 1 || targetArea > LastFinishedArea) return false;
        var start = this[from];
        // New sweets come out of holes, and may fall into any area.
        return start.IsBase && start.MultiBoardIndex > LastFinishedArea;
    }

    /// <summary>
    /// The position of the square that contains a point, which is given in squares from the middle of [0,0]. A point between two squares
    /// belongs to the left or the lower one.
    /// </summary>
    public static MyBoardItemSquarePosition RealPositionToSquarePosition(double x, double y) =>
        new((int)Math.Ceiling(x - 0.5), (int)Math.Ceiling(y - 0.5));

    public Hold LockSquare(MyBoardItemSquarePosition pos, string owner) => this[pos].Locks.Take(owner);

    /// <summary>Locks several squares at once; one release frees them all.</summary>
    public IDisposable LockSquares(IEnumerable<MyBoardItemSquarePosition> positions, string owner) =>
        new HoldSet([.. positions.Select(pos => LockSquare(pos, owner))]);

    public bool IsLocked(MyBoardItemSquarePosition pos) => this[pos].IsLocked;

    /// <summary>The owner of the first lock on a square; empty if there is none.</summary>
    public string GetFirstLockKey(MyBoardItemSquarePosition pos) => this[pos].Locks.Current is [var first, ..] ? first.Owner : "";

    /// <summary>
    /// Whether ropes of either kind separate two neighbours. Diagonal neighbours are separated if ropes of one kind close both paths around
    /// the corner.
    /// </summary>
    public bool IsRopeBetween(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b) =>
        IsRopeBlockingBetween(a, b) || IsBreakableRopeBlockingBetween(a, b);

    /// <summary>Whether unbreakable ropes separate two neighbours. See <see cref="IsRopeBetween"/>.</summary>
    public bool IsRopeBlockingBetween(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b) => HasRope(a, b, square => square.Ropes);

    /// <summary>Whether breakable ropes separate two neighbours. See <see cref="IsRopeBetween"/>.</summary>
    public bool IsBreakableRopeBlockingBetween(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b) =>
        HasRope(a, b, square => square.BreakableRopes);

    /// <summary>Lists every lock that is held now, with a line for each.</summary>
    public string PrintLocks()
    {
        var text = new StringBuilder();
        foreach (var square in grid)
            foreach (var hold in square.Locks.Current)
                text.Append(square.Pos).Append(' ').Append(hold.Owner).Append('\n');
        return text.ToString();
    }

    /// <summary>A number that changes with everything on the board that a rule can see. It is the same on every device.</summary>
    public int Fingerprint()
    {
        const int hashPrime = 16777619;
        var hash = 0;
        foreach (var square in squares)
        {
            Add(square.Locks.Count);
            Add((int)square.Ropes | ((int)square.BreakableRopes << 4) | (square.BackCarpet is null ? 0 : 256));
            if (square.Container is not { } container) continue;
            Add(container.Guid);
            Add(container.Stable ? 1 : 0);
            Add((int)(container.DropItemModel?.Type ?? 0));
            Add(container.DropItemModel?.Guid ?? 0);
            foreach (var obstacle in container.ObstaclesItemModel) Add((int)obstacle.Type);
        }
        return hash;

        void Add(int value) => hash = (hash ^ value) * hashPrime;
    }

    public IEnumerator<MyBoardItemSquareModel> GetEnumerator()
    {
        foreach (var square in squares)
            if (IsActive(square)) yield return square;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>The index of the area that a position lies in, in play or not; -1 if it lies in none.</summary>
    private int GetActiveBoardIndex(MyBoardItemSquarePosition pos) =>
        BoardBaseAreas.FirstOrDefault(area => area.Contains(pos))?.Index ?? -1;

    private bool HasRope(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b, Func<MyBoardItemSquareModel, Sides> ropes)
    {
        if (a.SingleDistanceTo(b) != 1) return false;
        if (a.IsBeside(b)) return IsOnEdge(a, b);
        return IsPathClosed(new(a.SquareCol, b.SquareRow)) && IsPathClosed(new(b.SquareCol, a.SquareRow));

        bool IsPathClosed(MyBoardItemSquarePosition corner) => IsOnEdge(a, corner) || IsOnEdge(corner, b);

        // A rope belongs to one of the two squares that it runs between.
        bool IsOnEdge(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to) =>
            (ropes(this[from]) & (to - from).Side) != 0 || (ropes(this[to]) & (from - to).Side) != 0;
    }

    private int IndexOf(MyBoardItemSquarePosition pos) =>
        pos.SquareCol + AllocationOffset + allocationWidth * (pos.SquareRow + AllocationOffset);

    private sealed class HoldSet(Hold[] holds) : IDisposable
    {
        public void Dispose()
        {
            foreach (var hold in holds) hold.Release();
        }
    }
}
