using System.Collections;
using System.Text;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Board;

/// <summary>
/// The squares of one play. Around the board lies a margin of holes, so that looking at a neighbour never fails.
/// Enumerating it gives the squares of the area in play.
/// </summary>
public sealed class MyBoardManager : IEnumerable<MyBoardItemSquareModel>
{
    /// <summary>Squares of margin on every side.</summary>
    public const int Margin = 6;

    public int Width { get; }

    public int Height { get; }

    /// <summary>All squares of the board, row by row from the bottom left.</summary>
    public IReadOnlyList<MyBoardItemSquareModel> AllSquares => squares;

    /// <summary>The areas in the order in which they are played. One of them: the whole board.</summary>
    public IReadOnlyList<BoardArea> Areas { get; }

    public bool IsMultipleBoard => Areas.Count > 1;

    /// <summary>The area in play.</summary>
    public BoardArea ActiveArea { get; set; }

    public bool IsLastBoardIndex => ActiveArea == Areas[^1];

    private readonly MyBoardItemSquareModel[] grid;
    private readonly List<MyBoardItemSquareModel> squares = [];
    private readonly int gridWidth;

    public MyBoardManager(int width, int height, IEnumerable<MyBoardItemSquareModel> squares, IReadOnlyList<BoardArea> areas, Clock clock)
    {
        Width = width;
        Height = height;
        Areas = areas.Count > 1 ? areas : [new BoardArea(0, new(0, 0), new(width - 1, height - 1), true)];
        ActiveArea = Areas[0];
        gridWidth = width + 2 * Margin;
        grid = new MyBoardItemSquareModel[gridWidth * (height + 2 * Margin)];
        foreach (var square in squares)
        {
            square.Area = Areas.FirstOrDefault(area => area.Contains(square.Pos))?.Index ?? -1;
            grid[IndexOf(square.Pos)] = square;
            this.squares.Add(square);
        }
        for (var index = 0; index < grid.Length; index++)
            grid[index] ??= new(new(index % gridWidth - Margin, index / gridWidth - Margin), clock);
    }

    /// <summary>The square at a position on the board or in its margin.</summary>
    public MyBoardItemSquareModel this[MyBoardItemSquarePosition pos] => grid[IndexOf(pos)];

    public MyBoardItemSquareModel this[int column, int row] => this[new MyBoardItemSquarePosition(column, row)];

    /// <summary>Whether there is such a position, on the board or in its margin.</summary>
    public bool Contains(MyBoardItemSquarePosition pos) =>
        pos.SquareCol >= -Margin && pos.SquareCol < Width + Margin && pos.SquareRow >= -Margin && pos.SquareRow < Height + Margin;

    /// <summary>Whether the position lies in the area in play.</summary>
    public bool ValidatePosition(MyBoardItemSquarePosition pos) => Contains(pos) && IsActive(this[pos]);

    public bool IsActive(MyBoardItemSquareModel square) =>
        square.Area == ActiveArea.Index && square.Area >= 0;

    /// <summary>The position under a point, in squares from the middle of square [0,0]. A point between two belongs to the lower one.</summary>
    public static MyBoardItemSquarePosition RealPositionToSquarePosition(double x, double y) =>
        new((int)Math.Ceiling(x - 0.5), (int)Math.Ceiling(y - 0.5));

    /// <summary>Adds a square of the area in play that the list lacks. False for a hole.</summary>
    public bool TryAdd(List<MyBoardItemSquarePosition> list, MyBoardItemSquarePosition pos)
    {
        if (list.Contains(pos) || !ValidatePosition(pos) || !this[pos].IsBase) return false;
        list.Add(pos);
        return true;
    }

    public Hold LockSquare(MyBoardItemSquarePosition pos, string owner) => this[pos].Locks.Take(owner);

    /// <summary>Locks several squares at once; one release frees them all.</summary>
    public IDisposable LockSquares(IEnumerable<MyBoardItemSquarePosition> positions, string owner) =>
        new HoldSet([.. positions.Select(pos => LockSquare(pos, owner))]);

    public bool IsLocked(MyBoardItemSquarePosition pos) => this[pos].IsLocked;

    /// <summary>
    /// Whether ropes of either kind keep two neighbours apart. Corner to corner they do where ropes of one kind close both ways
    /// around: a lone rope leaves the other way open.
    /// </summary>
    public bool IsRopeBetween(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b) =>
        IsRopeBlockingBetween(a, b) || IsBreakableRopeBlockingBetween(a, b);

    /// <summary>The same for the ropes that nothing breaks.</summary>
    public bool IsRopeBlockingBetween(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b) => IsBetween(a, b, square => square.Ropes);

    /// <summary>The same for the ropes that special sweets break.</summary>
    public bool IsBreakableRopeBlockingBetween(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b) =>
        IsBetween(a, b, square => square.BreakableRopes);

    /// <summary>Every lock that is held now, a line each.</summary>
    public string PrintLocks()
    {
        var text = new StringBuilder();
        foreach (var square in grid)
            foreach (var hold in square.Locks.Current)
                text.Append(square.Pos).Append(' ').Append(hold.Owner).Append('\n');
        return text.ToString();
    }

    /// <summary>A number that changes with anything a rule could see on the board. It is the same on every machine.</summary>
    public int Fingerprint()
    {
        var hash = 0;
        foreach (var square in squares)
        {
            Add(square.Locks.Count);
            Add((int)square.Ropes | ((int)square.BreakableRopes << 4) | (square.BackCarpet is null ? 0 : 256));
            if (square.Container is not { } container) continue;
            Add(container.Guid);
            Add(container.Stable ? 1 : 0);
            Add((int)(container.Drop?.Type ?? 0));
            Add(container.Drop?.Guid ?? 0);
            foreach (var obstacle in container.Obstacles) Add((int)obstacle.Type);
        }
        return hash;

        void Add(int value) => hash = (hash ^ value) * 16777619;
    }

    public IEnumerator<MyBoardItemSquareModel> GetEnumerator()
    {
        foreach (var square in squares)
            if (IsActive(square)) yield return square;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private bool IsBetween(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b, Func<MyBoardItemSquareModel, Sides> ropes)
    {
        if (a.SingleDistanceTo(b) != 1) return false;
        if (a.IsBeside(b)) return IsOnEdge(a, b);
        var (first, second) = (new MyBoardItemSquarePosition(a.SquareCol, b.SquareRow), new MyBoardItemSquarePosition(b.SquareCol, a.SquareRow));
        return (IsOnEdge(a, first) || IsOnEdge(first, b)) && (IsOnEdge(a, second) || IsOnEdge(second, b));

        // A rope belongs to one of the two squares that it runs between.
        bool IsOnEdge(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to) =>
            (ropes(this[from]) & (to - from).Side) != 0 || (ropes(this[to]) & (from - to).Side) != 0;
    }

    private int IndexOf(MyBoardItemSquarePosition pos) => pos.SquareCol + Margin + gridWidth * (pos.SquareRow + Margin);

    private sealed class HoldSet(Hold[] holds) : IDisposable
    {
        public void Dispose()
        {
            foreach (var hold in holds) hold.Release();
        }
    }
}
