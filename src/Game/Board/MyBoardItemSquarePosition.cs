namespace Dornapel.Game.Board;

/// <summary>A place on the board: column 0 is left, row 0 is the bottom. Squares print as [column,row].</summary>
public readonly record struct MyBoardItemSquarePosition(int SquareCol, int SquareRow)
{
    // Steps from one square to another.
    public static readonly MyBoardItemSquarePosition Self = new(0, 0);
    public static readonly MyBoardItemSquarePosition Up = new(0, 1);
    public static readonly MyBoardItemSquarePosition Down = new(0, -1);
    public static readonly MyBoardItemSquarePosition Left = new(-1, 0);
    public static readonly MyBoardItemSquarePosition Right = new(1, 0);
    public static readonly MyBoardItemSquarePosition TopLeft = new(-1, 1);
    public static readonly MyBoardItemSquarePosition TopRight = new(1, 1);
    public static readonly MyBoardItemSquarePosition BottomLeft = new(-1, -1);
    public static readonly MyBoardItemSquarePosition BottomRight = new(1, -1);

    public static readonly IReadOnlyList<MyBoardItemSquarePosition> FourNeighbours = [Up, Down, Left, Right];
    public static readonly IReadOnlyList<MyBoardItemSquarePosition> EightNeighbours =
        [Up, Down, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight];

    /// <summary>The length of this step.</summary>
    public double Magnitude => Math.Sqrt(SquareCol * SquareCol + SquareRow * SquareRow);

    /// <summary>The direction in degrees: 0 is right, 90 is up, 180 is left.</summary>
    public double Angle => Math.Atan2(SquareRow, SquareCol) * 180 / Math.PI;

    /// <summary>The same step a quarter turn to the left.</summary>
    public MyBoardItemSquarePosition TurnedLeft => new(-SquareRow, SquareCol);

    /// <summary>The side of a square that this step crosses; none if it doesn't lead to one of the four squares beside it.</summary>
    public Sides Side => (SquareCol, SquareRow) switch
    {
        (0, 1) => Sides.Up,
        (0, -1) => Sides.Down,
        (-1, 0) => Sides.Left,
        (1, 0) => Sides.Right,
        _ => Sides.None,
    };

    public static MyBoardItemSquarePosition operator +(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b) =>
        new(a.SquareCol + b.SquareCol, a.SquareRow + b.SquareRow);

    public static MyBoardItemSquarePosition operator -(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b) =>
        new(a.SquareCol - b.SquareCol, a.SquareRow - b.SquareRow);

    public static MyBoardItemSquarePosition operator *(MyBoardItemSquarePosition a, int times) =>
        new(a.SquareCol * times, a.SquareRow * times);

    /// <summary>Rounds to the nearest square. Halves are rounded to the even number.</summary>
    public static MyBoardItemSquarePosition PosFromVector2(double x, double y) => new((int)Math.Round(x), (int)Math.Round(y));

    /// <summary>The middle of the square, for motions and effects, which also use places between squares.</summary>
    public (double X, double Y) ToVector2() => (SquareCol, SquareRow);

    public double EuclideanDistanceTo(MyBoardItemSquarePosition other) => (this - other).Magnitude;

    /// <summary>The number of steps to another square, where a diagonal step counts as one.</summary>
    public int SingleDistanceTo(MyBoardItemSquarePosition other) =>
        Math.Max(Math.Abs(SquareCol - other.SquareCol), Math.Abs(SquareRow - other.SquareRow));

    /// <summary>Whether the two share a side.</summary>
    public bool IsBeside(MyBoardItemSquarePosition other) =>
        Math.Abs(SquareCol - other.SquareCol) + Math.Abs(SquareRow - other.SquareRow) == 1;

    public override string ToString() => $"[{SquareCol},{SquareRow}]";
}
