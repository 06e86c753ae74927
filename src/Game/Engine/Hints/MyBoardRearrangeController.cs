using Dornapel.Game.Board;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>Reshuffles a board that has no move: the plain sweets gather in the middle, and fly back in new colours.</summary>
public sealed class MyBoardRearrangeController(Level level)
{
    /// <summary>Marks in the clip that times a reshuffle.</summary>
    private const string Collect = "collect";
    private const string Spread = "spread";

    /// <summary>After this many reshuffles in a row that leave no move, a special sweet appears. The player can always fire it.</summary>
    private const int MaxFailedShuffles = 3;

    private const double FlightTime = 0.5;

    /// <summary>Distant sweets start later. The delay in seconds is their squared distance to the middle, divided by this.</summary>
    private const double DelayDivisor = 100;

    /// <summary>The number of reshuffles since the player last tried a swap.</summary>
    public int ShuffleCount { get; set; }

    /// <summary>Raised when no reshuffle can give this board a move.</summary>
    public event Action? GotStuck;

    private readonly MyBoardManager board = level.Board;

    /// <summary>The number of reshuffles in a row that brought no move. Swaps that the player tries in between don't reset it.</summary>
    private int failedShuffles;

    /// <summary>The middle of the area in play, where the sweets gather.</summary>
    private (double X, double Y) DropItemTweenTarget =>
        ((board.ActiveArea.StartPosition.SquareCol + board.ActiveArea.EndPosition.SquareCol) / 2.0,
            (board.ActiveArea.StartPosition.SquareRow + board.ActiveArea.EndPosition.SquareRow) / 2.0);

    /// <summary>Starts a reshuffle. Returns false if the player's input is locked, unless the reshuffle is forced.</summary>
    public bool ShuffleItem(bool force = false)
    {
        if (!force && level.IsUserInterActionLocked) return false;
        ShuffleCount++;
        level.Events.RaiseShuffled();
        level.Controls.TerminateSelection();
        var input = level.LockUserInterActionActions("Shuffle");
        var hints = level.Hints.DeActivateHints("Shuffle");
        List<DropCandyItemContainerModel> gathered = [];
        level.Perform(new Effect(level.GetNewId(), "Shuffle", DropItemTweenTarget), State.Idle)
            .At(Collect, () => gathered = AnimateShuffle())
            .At(Spread, () => ShuffleStartAnimationsComplete(gathered))
            .AtEnd(() => ShuffleItemEndAnimationsComplete(input, hints));
        return true;
    }

    /// <summary>Sends the sweets to the middle, and returns them.</summary>
    private List<DropCandyItemContainerModel> AnimateShuffle()
    {
        var gathered = board.Where(TakesPart).Select(square => square.Container!).ToList();
        foreach (var container in gathered) Fly(container, isLeaving: true);
        return gathered;
    }

    /// <summary>Gives the gathered sweets new colours, and sends them back.</summary>
    private void ShuffleStartAnimationsComplete(List<DropCandyItemContainerModel> gathered)
    {
        var homes = gathered.Select(container => board[container.Home]).Distinct().ToList();
        var recolourable = homes.FindAll(TakesPart);
        Recolour(recolourable);
        foreach (var home in homes)
        {
            if (home.Container is not { } container) continue;
            var hasNewSweet = recolourable.Contains(home);
            // A sweet that a freezer has iced in the meantime isn't replaced, but still flies back.
            var hasOldSweet = gathered.Contains(container);
            if (hasNewSweet || hasOldSweet) Fly(container, isLeaving: false);
        }
    }

    /// <summary>Lets the player act again when all sweets are back.</summary>
    private void ShuffleItemEndAnimationsComplete(Hold input, Hold hints)
    {
        input.Release();
        // With few colours, a new sweet may have completed a match.
        level.Matches.CheckAll();
        level.Hints.ActivateHints(hints);
    }

    private bool TakesPart(MyBoardItemSquareModel square) =>
        square is { DisableShuffle: false, HasObstacleItem: false, Drop: { Kind.AllowShuffle: true, IsLadyBugOn: false } drop }
        && !level.Spawner.IsLimited_Drop(drop.Type);

    private void Fly(DropCandyItemContainerModel container, bool isLeaving)
    {
        var middle = DropItemTweenTarget;
        var home = container.Home.ToVector2();
        var dx = middle.X - home.X;
        var dy = middle.Y - home.Y;
        var start = level.Clock.Now + (dx * dx + dy * dy) / DelayDivisor;
        container.Motion = isLeaving
            ? new EasedMotion(start, FlightTime, home, middle, AutoEase.Linear)
            : new EasedMotion(start, FlightTime, middle, home, AutoEase.Linear);
        level.Show(container.DropItemModel!, isLeaving ? State.ShuffleStart : State.ShuffleEnd);
    }

    private void Recolour(List<MyBoardItemSquareModel> squares)
    {
        foreach (var square in squares) level.Containers.RemoveContainerAt(square);
        foreach (var square in squares) level.Drops.CreateDropCandy(square, DropItemType.RandomDropColor, isStable: true);

        var hasMove = level.Search.IsAnySwapPosiblityLeft;
        if (!hasMove) hasMove = MakeSwapPossible(squares);
        // A special sweet that can be fired is a move, too.
        if (!hasMove) hasMove = level.Search.IsAnyPosibilityMovesLeft;
        if (hasMove)
        {
            failedShuffles = 0;
            return;
        }
        if (squares.Count == 0)
        {
            GotStuck?.Invoke();
            return;
        }
        failedShuffles++;
        if (failedShuffles >= MaxFailedShuffles)
            level.Drops.CreateDropCandy(level.Dice.Pick(squares), DropItemType.RocketHorizontal, isStable: true);
    }

    /// <summary>Recolours one sweet so that one swap completes a line. Returns false if that is impossible.</summary>
    private bool MakeSwapPossible(List<MyBoardItemSquareModel> squares)
    {
        foreach (var square in squares)
        {
            if (level.Matches.FitTemplates(square.Pos, MyBoardRearrangeTemplate.Pairs) is not { } fit) continue;
            var template = MyBoardRearrangeTemplate.ShuffletemTemplates.First(template => template.Pair == fit.ItemTemplate);

            var colour = (DropItemType)board[fit.Squares[0]].Drop!.Kind.Colour;
            foreach (var (swapFrom, swapTo) in template.RearrangeControlTuples)
            {
                var origin = square.Pos - fit.ItemOffsetPosition;
                var recoloured = squares.Find(candidate => candidate.Pos == origin + swapFrom);
                if (recoloured?.Drop is not { } old || !board[origin + swapTo].IsSwapableItem) continue;
                level.Drops.CreateDropCandy(recoloured, colour, isStable: true);
                var matchesAlready = level.Matches.FitTemplates(recoloured.Pos, Match3BoardItemTemplates.PrimitiveTemplates) is not null;
                // A rope may still prevent the swap.
                if (!matchesAlready && level.Search.IsAnySwapPosiblityLeft) return true;
                level.Drops.CreateDropCandy(recoloured, old.Type, isStable: true);
            }
        }
        return false;
    }
}
