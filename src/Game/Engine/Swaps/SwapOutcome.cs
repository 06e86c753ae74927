using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>One swap from its start to the end of its animation: what it will set off at either end.</summary>
internal sealed class SwapOutcome(MyBoardItemSquareModel first, MyBoardItemSquareModel second)
{
    public End First { get; } = new(first) { CameFrom = first.Drop?.Type ?? DropItemType.None };

    public End Second { get; } = new(second) { CameFrom = second.Drop?.Type ?? DropItemType.None };

    public List<IDisposable> Holds { get; } = [];

    /// <summary>Upright swaps count from below; in others the square moved into comes first.</summary>
    public IEnumerable<End> InOrder => First.Square.Pos.SquareRow < Second.Square.Pos.SquareRow ? [First, Second] : [Second, First];

    public End Other(End end) => end == First ? Second : First;

    /// <summary>Fits the matches as the board now lies, and locks their squares until the animation is over.</summary>
    public void LookForMatches(Level level)
    {
        foreach (var end in (End[])[First, Second])
        {
            end.IsPowerUp = end.Square.HasFreePowerBoost;
            end.IsMultiColor = end.IsPowerUp && end.Square.Drop!.Type == DropItemType.MultiColorBooster;
            end.MayAct = !end.IsMultiColor || MayBeChosen(Other(end).Square);
            if (end.IsPowerUp || level.Matches.FindFittedTemplate(end.Square.Pos) is not { } fit) continue;
            end.Fit = fit;
            Holds.Add(level.Board.LockSquares(fit.Squares, "SwapMatch"));
        }
    }

    /// <summary>From where to where a carpet is carried.</summary>
    public IEnumerable<(MyBoardItemSquarePosition Source, MyBoardItemSquarePosition Target)> CarpetWays()
    {
        var (a, b) = (First.Square.Pos, Second.Square.Pos);
        if ((First is { IsMultiColor: true, Fires: true } && Second.Fit is not null) || (Second is { IsMultiColor: true, Fires: true } && First.Fit is not null))
            return [(a, b), (b, a)];
        if (First.Fires) return [(b, a)];
        return Second.Fires ? [(a, b)] : [];
    }

    private static bool MayBeChosen(MyBoardItemSquareModel square) =>
        square.PriorObstacle is { } obstacle ? obstacle.Kind.AllowMultiColorBoosterSelection : square.Drop?.Kind.AllowMultiColorBoosterSelection ?? true;

    /// <summary>One of the two squares, with what lies there after the swap.</summary>
    internal sealed class End(MyBoardItemSquareModel square)
    {
        public MyBoardItemSquareModel Square { get; } = square;

        /// <summary>What lay here before, and now lies at the other end.</summary>
        public DropItemType CameFrom { get; init; }

        public bool IsPowerUp { get; set; }

        public bool MayAct { get; set; }

        public MyFittedSwapTemplate? Fit { get; set; }

        /// <summary>Noted when the swap begins: a rainbow that has fired is no longer on its square.</summary>
        public bool IsMultiColor { get; set; }

        public bool Fires => IsPowerUp && MayAct;
    }
}
