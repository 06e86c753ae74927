using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A swap from its start to the end of its animation, with its effect on each of the two squares.</summary>
internal sealed class SwapOutcome(MyBoardItemSquareModel first, MyBoardItemSquareModel second)
{
    public required double StartTime { get; init; }

    public SwappedSquare From { get; } = new(first) { PreviousType = first.Drop?.Type ?? DropItemType.None };

    public SwappedSquare To { get; } = new(second) { PreviousType = second.Drop?.Type ?? DropItemType.None };

    public List<IDisposable> Holds { get; } = [];

    /// <summary>The lower square comes first. In a horizontal swap, <see cref="To"/> does.</summary>
    public IEnumerable<SwappedSquare> InOrder =>
        From.Square.Pos.SquareRow < To.Square.Pos.SquareRow ? [From, To] : [To, From];

    public SwappedSquare Other(SwappedSquare swapped) => swapped == From ? To : From;

    /// <summary>Finds the matches that the swap completes, and locks their squares until the animation is over.</summary>
    public void LookForMatches(Level level)
    {
        foreach (var swapped in (SwappedSquare[])[From, To])
        {
            swapped.IsPowerUp = swapped.Square.HasFreePowerBoost;
            swapped.IsMultiColorBooster = swapped.IsPowerUp && swapped.Square.Drop!.Type == DropItemType.MultiColorBooster;
            swapped.IsAllowedToFire = !swapped.IsMultiColorBooster || LetsRainbowFire(Other(swapped).Square);
            if (swapped.IsPowerUp || level.Matches.FindFittedTemplate(swapped.Square.Pos) is not { } fit) continue;
            swapped.MatchResult = fit;
            var owner = swapped == From ? "SwapPrimaryPosMatchPre" : "SwapSecondaryPosMatchPre";
            Holds.Add(level.Board.LockSquares(fit.Squares, owner));
        }
    }

    /// <summary>The squares from which and to which the swap spreads carpet.</summary>
    public IEnumerable<(MyBoardItemSquarePosition Source, MyBoardItemSquarePosition Target)> CarpetWays()
    {
        var from = From.Square.Pos;
        var to = To.Square.Pos;
        var doesRainbowSwapCompleteMatch =
            InOrder.Any(swapped => swapped is { IsMultiColorBooster: true, Fires: true } && Other(swapped).MatchResult is not null);
        if (doesRainbowSwapCompleteMatch) return [(from, to), (to, from)];
        // If From fires, its special sweet was on To before the swap, and brings the carpet along from there.
        if (From.Fires) return [(to, from)];
        return To.Fires ? [(from, to)] : [];
    }

    /// <summary>Whether a rainbow that is swapped with the content of this square fires.</summary>
    private static bool LetsRainbowFire(MyBoardItemSquareModel square) =>
        square is { PriorObstacle: null or { Kind.AllowMultiColorBoosterSelection: true } }
        && square.Drop is null or { Kind.AllowMultiColorBoosterSelection: true };

    /// <summary>One of the two squares, and its content after the swap.</summary>
    internal sealed class SwappedSquare(MyBoardItemSquareModel square)
    {
        public MyBoardItemSquareModel Square { get; } = square;

        /// <summary>The type that was on this square before the swap.</summary>
        public DropItemType PreviousType { get; init; }

        public bool IsPowerUp { get; set; }

        public bool IsAllowedToFire { get; set; }

        public MyFittedSwapTemplate? MatchResult { get; set; }

        /// <summary>Stored when the swap starts, because a rainbow that has fired is no longer on its square.</summary>
        public bool IsMultiColorBooster { get; set; }

        public bool Fires => IsPowerUp && IsAllowedToFire;
    }
}
