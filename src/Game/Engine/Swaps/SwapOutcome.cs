using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A swap from its start to the end of its animation, with its effect on each of the two squares.</summary>
internal sealed class SwapOutcome(MyBoardItemSquareModel first, MyBoardItemSquareModel second)
{
    public required double StartTime { get; init; }

    public SwappedSquare From { get; } = new(first) { PreviousType = first.Drop?.Type ?? DropItemType.None };

    public SwappedSquare To { get; } = new(second) { PreviousType = second.Drop?.Type ?? DropItemType.None };

    public List<IDisposable> Holds { get; } = [];

    /// <summary>In a vertical swap the lower square comes first, in a horizontal one the square moved into.</summary>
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
            swapped.MultiColorBoosterAllow = !swapped.IsMultiColorBooster || LetsRainbowFire(Other(swapped).Square);
            if (swapped.IsPowerUp || level.Matches.FindFittedTemplate(swapped.Square.Pos) is not { } fit) continue;
            swapped.MatchResult = fit;
            var owner = swapped == From ? "SwapPrimaryPosMatchPre" : "SwapSecondaryPosMatchPre";
            Holds.Add(level.Board.LockSquares(fit.Squares, owner));
        }
    }

    /// <summary>The squares from which and to which the swap spreads carpet.</summary>
    public IEnumerable<(MyBoardItemSquarePosition Source, MyBoardItemSquarePosition Target)> CarpetWays()
    {
        var first = From.Square.Pos;
        var second = To.Square.Pos;
        var doesRainbowTakeMatch =
            InOrder.Any(swapped => swapped is { IsMultiColorBooster: true, Fires: true } && Other(swapped).MatchResult is not null);
        if (doesRainbowTakeMatch) return [(first, second), (second, first)];
        if (From.Fires) return [(second, first)];
        return To.Fires ? [(first, second)] : [];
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

        public bool MultiColorBoosterAllow { get; set; }

        public MyFittedSwapTemplate? MatchResult { get; set; }

        /// <summary>Stored when the swap starts, because a rainbow that has fired is no longer on its square.</summary>
        public bool IsMultiColorBooster { get; set; }

        public bool Fires => IsPowerUp && MultiColorBoosterAllow;
    }
}
