using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A swap from its start to the end of its animation, with its effect on each of the two squares.</summary>
internal sealed class SwapOutcome(MyBoardItemSquareModel first, MyBoardItemSquareModel second)
{
    public required double Start { get; init; }

    public End CurrentPos { get; } = new(first) { CameFrom = first.Drop?.Type ?? DropItemType.None };

    public End SwapPos { get; } = new(second) { CameFrom = second.Drop?.Type ?? DropItemType.None };

    public List<IDisposable> Holds { get; } = [];

    /// <summary>In a vertical swap the lower square comes first, in a horizontal one the square moved into.</summary>
    public IEnumerable<End> InOrder =>
        CurrentPos.Square.Pos.SquareRow < SwapPos.Square.Pos.SquareRow ? [CurrentPos, SwapPos] : [SwapPos, CurrentPos];

    public End Other(End end) => end == CurrentPos ? SwapPos : CurrentPos;

    /// <summary>Finds the matches that the swap completes, and locks their squares until the animation is over.</summary>
    public void LookForMatches(Level level)
    {
        foreach (var end in (End[])[CurrentPos, SwapPos])
        {
            end.IsPowerUp = end.Square.HasFreePowerBoost;
            end.IsMultiColorBooster = end.IsPowerUp && end.Square.Drop!.Type == DropItemType.MultiColorBooster;
            end.MultiColorBoosterAllow = !end.IsMultiColorBooster || MayBeChosen(Other(end).Square);
            if (end.IsPowerUp || level.Matches.FindFittedTemplate(end.Square.Pos) is not { } fit) continue;
            end.MatchResult = fit;
            Holds.Add(level.Board.LockSquares(fit.Squares, end == CurrentPos ? "SwapPrimaryPosMatchPre" : "SwapSecondaryPosMatchPre"));
        }
    }

    /// <summary>The squares from which and to which the swap spreads carpet.</summary>
    public IEnumerable<(MyBoardItemSquarePosition Source, MyBoardItemSquarePosition Target)> CarpetWays()
    {
        var a = CurrentPos.Square.Pos;
        var b = SwapPos.Square.Pos;
        if (InOrder.Any(end => end is { IsMultiColorBooster: true, Fires: true } && Other(end).MatchResult is not null))
            return [(a, b), (b, a)];
        if (CurrentPos.Fires) return [(b, a)];
        return SwapPos.Fires ? [(a, b)] : [];
    }

    private static bool MayBeChosen(MyBoardItemSquareModel square) =>
        square is { PriorObstacle: null or { Kind.AllowMultiColorBoosterSelection: true } }
        && square.Drop is null or { Kind.AllowMultiColorBoosterSelection: true };

    /// <summary>One of the two squares, and its content after the swap.</summary>
    internal sealed class End(MyBoardItemSquareModel square)
    {
        public MyBoardItemSquareModel Square { get; } = square;

        /// <summary>The type that was on this square before the swap.</summary>
        public DropItemType CameFrom { get; init; }

        public bool IsPowerUp { get; set; }

        public bool MultiColorBoosterAllow { get; set; }

        public MyFittedSwapTemplate? MatchResult { get; set; }

        /// <summary>Stored when the swap starts, because a rainbow that has fired is no longer on its square.</summary>
        public bool IsMultiColorBooster { get; set; }

        public bool Fires => IsPowerUp && MultiColorBoosterAllow;
    }
}
