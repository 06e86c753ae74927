using Dornapel.Game.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Engine;

/// <summary>Finds matches, and turns them into empty squares and special sweets.</summary>
public sealed class Match3BoardTemplatesManager(Level level)
{
    /// <summary>
    /// The delay in seconds between two collected sweets of a match, which leave one after another so that the eye can follow.
    /// </summary>
    private const double FlightInterval = 0.05;
    private const double MergedFlightInterval = 0.075;

    /// <summary>Raised before a match is removed. Carpet under one of its squares spreads to the others.</summary>
    public event Action<IReadOnlyList<MyBoardItemSquarePosition>>? Matching;

    private readonly MyBoardManager board = level.Board;

    /// <summary>Finds the match through a square. Returns null unless all its sweets are at rest.</summary>
    public MyFittedSwapTemplate? FindFittedTemplate(MyBoardItemSquarePosition pos)
    {
        var colour = ColourAt(pos);
        if (colour == 0 || !PreCheck(pos, colour)) return null;
        var fit = Fit(pos, colour, Match3BoardItemTemplates.AllTemplates);
        return fit is not null && fit.Squares.All(square => board[square].IsStable) ? fit : null;
    }

    /// <summary>Finds the first of the shapes that fits on a square.</summary>
    public MyFittedSwapTemplate? FitTemplates(MyBoardItemSquarePosition pos, IReadOnlyList<Match3BoardItemTemplate> templates)
    {
        var colour = ColourAt(pos);
        return colour > 0 ? Fit(pos, colour, templates) : null;
    }

    /// <summary>Whether a drop of this kind would complete three in a row or a square of four.</summary>
    public bool CheckInitialBoardMatches(MyBoardItemSquarePosition pos, DropKind drop) =>
        drop.Colour > 0 && Fit(pos, drop.Colour, Match3BoardItemTemplates.PrimitiveTemplates) is not null;

    /// <summary>Applies the match through a square, if there is one.</summary>
    public bool CheckLocalMatch(MyBoardItemSquarePosition pos) => FindFittedTemplate(pos) is { } fit && ApplyMatch(fit);

    /// <summary>Checks a square that was locked. It may have missed a match or a fall in the meantime.</summary>
    public void CatchUp(MyBoardItemSquareModel square)
    {
        var hasMatched = CheckLocalMatch(square.Pos);
        if (!hasMatched) level.Gravity.FindSquareGravity(square);
    }

    /// <summary>Applies every match of the area in play.</summary>
    public void CheckAll()
    {
        foreach (var square in board)
            if (square is { IsLocked: false, IsEmpty: false }) CheckLocalMatch(square.Pos);
    }

    /// <summary>Takes a match off the board. Returns false and changes nothing if one of its sweets is gone.</summary>
    public bool ApplyMatch(MyFittedSwapTemplate fit)
    {
        var squares = fit.Squares.Select(pos => board[pos]).ToList();
        if (squares.Exists(square => square.Drop is null)) return false;
        var matched = squares.Select(square => (Square: square, Drop: square.Drop!.Kind)).ToList();
        // Under an obstacle the sweet stays, and only the obstacle is hit.
        var uncovered = matched.Where(match => !match.Square.HasObstacleItem).ToList();
        var hold = board.LockSquares(fit.Squares, "Match");
        Matching?.Invoke(fit.Squares);

        const TriggeredSourceType matchUnderObstacle = TriggeredSourceType.Merge;
        foreach (var (square, drop) in matched.Except(uncovered))
            level.Hits.TriggerEvent(new(square.Pos, matchUnderObstacle, SourceDrop: drop.Type));
        foreach (var (square, drop) in uncovered)
        {
            level.Hits.TriggerEvent(new(square.Pos, TriggeredSourceType.Match, SourceDrop: drop.Type));
            level.Events.RaiseBoardItemDestroyed(drop.Type);
            level.Hits.TriggerAroundEvent(new(square.Pos, TriggeredSourceType.Neighbor, SourceDrop: drop.Type));
        }
        // If all the sweets stay, no clip of theirs will free the squares.
        if (uncovered.Count == 0) hold.Dispose();

        level.Events.RaiseMatched(fit.ItemTemplate.PowerBoost);
        if (fit.ItemTemplate.PowerBoost != DropItemType.None) Merge(fit, uncovered, hold);
        else Remove(fit, uncovered, hold);
        return true;
    }

    /// <summary>Merges the sweets of a match into a special one.</summary>
    private void Merge(MyFittedSwapTemplate fit, List<(MyBoardItemSquareModel Square, DropKind Drop)> uncovered, IDisposable hold)
    {
        var target = board[fit.Square];
        level.Drops.MergeDropCandys(uncovered.Select(match => match.Square), target);
        var merged = uncovered.ConvertAll(match => match.Drop);
        // Under ice, the target still has its old sweet, which is replaced and therefore counts too.
        if (target.Drop is { } iced) merged.Add(iced.Kind);

        var mergeLock = level.PowerUps.SetMergeLock(fit.Square);
        level.Drops.CreatePowerBoost(target, fit.ItemTemplate.PowerBoost, isFast: false,
            nearEnd: () => FreeSquares(fit, hold, hasIceClipEnded: true),
            onComplete: mergeLock.Dispose);
        // The last of the sweets leaves first.
        for (var i = 0; i < merged.Count; i++)
            level.Goals.CreateTween(fit.Square, merged[i].Goal, (merged.Count - i) * MergedFlightInterval, merged[i].Type);
    }

    private void Remove(MyFittedSwapTemplate fit, List<(MyBoardItemSquareModel Square, DropKind Drop)> uncovered, IDisposable hold)
    {
        var removed = uncovered.OrderBy(match => match.Square.Pos.SquareCol).ThenByDescending(match => match.Square.Pos.SquareRow).ToList();
        level.Drops.RemoveDropCandys(
            removed.ConvertAll(match => match.Square),
            collect: i => level.Goals.CreateTween(removed[i].Square.Pos, removed[i].Drop.Goal, i * FlightInterval, removed[i].Drop.Type),
            nearEnd: () => FreeSquares(fit, hold, hasIceClipEnded: false));
    }

    private void FreeSquares(MyFittedSwapTemplate fit, IDisposable hold, bool hasIceClipEnded)
    {
        hold.Dispose();
        // Sweets that only lost ice are still here, and may match again. A running clip of the ice checks its square when it ends.
        foreach (var pos in fit.Squares)
        {
            var isIceClipRunning = !hasIceClipEnded && board[pos].HasObstacleItem;
            if (!isIceClipRunning) CheckLocalMatch(pos);
        }
        level.Gravity.FindSquareGravities(fit.Squares);
    }

    /// <summary>The colour of a square for a match, or 0 if the square can't be part of one.</summary>
    private int ColourAt(MyBoardItemSquarePosition pos)
    {
        if (!board.Contains(pos)) return 0;
        var square = board[pos];
        return square is { IsBase: true, IsLocked: false, Container: { AllowsMatch: true, DropItemModel: { } drop } }
            && board.IsActive(square)
            ? drop.Kind.Colour
            : 0;
    }

    private bool CheckLookUpPosition(MyBoardItemSquarePosition pos, int colour) => ColourAt(pos) == colour;

    // Most squares are in no match. Every shape needs at least two equal neighbours, or two equal sweets in one direction.
    private bool PreCheck(MyBoardItemSquarePosition pos, int colour)
    {
        bool Has(MyBoardItemSquarePosition step) => CheckLookUpPosition(pos + step, colour);
        var left = Has(Left);
        var right = Has(Right);
        var up = Has(Up);
        var down = Has(Down);
        var equalNeighbours = (left ? 1 : 0) + (right ? 1 : 0) + (up ? 1 : 0) + (down ? 1 : 0);
        return equalNeighbours >= 2
            || (left && Has(Left * 2)) || (right && Has(Right * 2)) || (up && Has(Up * 2)) || (down && Has(Down * 2));
    }

    private MyFittedSwapTemplate? Fit(MyBoardItemSquarePosition pos, int colour, IReadOnlyList<Match3BoardItemTemplate> templates)
    {
        foreach (var template in templates)
            foreach (var offset in template.Cells)
                if (Covers(template, pos - offset, pos, colour)) return new(template, pos, offset);
        return null;
    }

    // Leaves out the square at pos, because the sweet in question may not lie there yet.
    private bool Covers(Match3BoardItemTemplate template, MyBoardItemSquarePosition origin, MyBoardItemSquarePosition pos, int colour)
    {
        foreach (var cell in template.Cells)
            if (origin + cell != pos && !CheckLookUpPosition(origin + cell, colour)) return false;
        return true;
    }
}
