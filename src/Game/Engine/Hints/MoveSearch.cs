using Dornapel.Game.Board;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Engine;

/// <summary>Finds the moves that the player has. It changes nothing.</summary>
public sealed class MoveSearch(Level level)
{
    private readonly MyBoardManager board = level.Board;

    /// <summary>The colours of all sweets that can be in a match.</summary>
    private readonly Dictionary<MyBoardItemSquarePosition, int> m_squareValidityLocalCache = [];

    public bool IsAnyPosibilityMovesLeft => CheckAllPowerUpHints().Count > 0 || CheckComboHint() is not null || IsAnySwapPosiblityLeft;

    /// <summary>Whether a swap can make three in a row or a square of four.</summary>
    public bool IsAnySwapPosiblityLeft => CheckAnySwapAvailable(Match3BoardItemTemplates.PrimitiveTemplates);

    public bool CheckAnySwapAvailable(IReadOnlyList<Match3BoardItemTemplate> templates)
    {
        LocallyCachedHintSquares();
        return board.Any(square => SetHintTemplate(square, templates) is not null);
    }

    /// <summary>The squares of all special sweets that a tap would fire.</summary>
    public List<MyBoardItemSquarePosition> CheckAllPowerUpHints() =>
        [.. board.Where(square => square.HasFreePowerBoost && level.PowerUps.HasTargets(square.Drop!.Type)).Select(square => square.Pos)];

    /// <summary>Picks the square of a special sweet that a tap would fire, or null if there is none.</summary>
    public MyBoardItemSquarePosition? SearchPowerUpAvailableHint(Dice dice) =>
        CheckAllPowerUpHints() is { Count: > 0 } taps ? dice.Pick(taps) : null;

    /// <summary>All neighbours that go off together when swapped. Two special sweets are listed once for each direction.</summary>
    public List<ComboHint> SearchAllComboHints()
    {
        var hints = new List<ComboHint>();
        foreach (var square in board)
        {
            if (!square.HasFreePowerBoost) continue;
            var first = square.Drop!;
            foreach (var side in MyBoardItemSquarePosition.FourNeighbours)
            {
                var other = board[square.Pos + side];
                if (!board.IsActive(other) || other.HasObstacleItem || other.Drop is not { } second) continue;
                if (!second.Kind.IsPowerBoost && first.Type != DropItemType.MultiColorBooster) continue;
                // A rainbow that is swapped with a cup is swapped back.
                if (!second.Kind.AllowMultiColorBoosterSelection || board.IsRopeBetween(square.Pos, other.Pos)) continue;
                hints.Add(new(square.Pos, other.Pos, 100 * first.Kind.Priority + second.Kind.Priority));
            }
        }
        return hints;
    }

    public ComboHint? CheckComboHint() =>
        SearchAllComboHints() is { Count: > 0 } hints ? hints.MaxBy(hint => hint.Priority) : null;

    /// <summary>The best swap into each square that has one.</summary>
    public List<FittedHintTemplate> CheckAllSwapHints()
    {
        LocallyCachedHintSquares();
        var hints = new List<FittedHintTemplate>();
        foreach (var square in board)
            if (SetHintTemplate(square, Match3BoardItemTemplates.PrimitiveTemplates) is { } simple)
                hints.Add(SetHintTemplate(square, Match3BoardItemTemplates.ComplexTemplates) ?? simple);
        return hints;
    }

    /// <summary>Picks one of the best swaps.</summary>
    /// <param name="dice">Not the level's own dice: a hint must not change which sweets fall.</param>
    public HintPositions? CheckSwapHint(Dice dice)
    {
        var hints = CheckAllSwapHints();
        if (hints.Count == 0) return null;
        var bestPriority = hints.Max(hint => hint.ItemTemplate.Priority);
        var chosen = dice.Pick(hints.FindAll(hint => hint.ItemTemplate.Priority == bestPriority));
        return new(chosen.MainPos, chosen.PrimaryPos, [.. chosen.Squares.Where(pos => pos != chosen.MainPos)]);
    }

    /// <summary>Whether swapping two neighbours makes a match or sets something off.</summary>
    public bool IsMove(MyBoardItemSquarePosition first, MyBoardItemSquarePosition second)
    {
        if (!board[first].IsSwapableItem || !board[second].IsSwapableItem || board.IsRopeBetween(first, second)) return false;
        LocallyCachedHintSquares();
        return board[first].HasFreePowerBoost || board[second].HasFreePowerBoost || Completes(first, second) || Completes(second, first);
    }

    /// <summary>Whether the sweet on <paramref name="from"/> would complete a match on <paramref name="to"/>.</summary>
    private bool Completes(MyBoardItemSquarePosition to, MyBoardItemSquarePosition from)
    {
        if (!m_squareValidityLocalCache.TryGetValue(from, out var colour)) return false;
        foreach (var template in Match3BoardItemTemplates.PrimitiveTemplates)
        {
            foreach (var gap in template.Cells)
            {
                // A shape can't include the square that the sweet leaves.
                var includesOldSquare = template.Positions.Contains(gap + (from - to));
                if (!includesOldSquare && ColourOfRest(template, to, gap) == colour) return true;
            }
        }
        return false;
    }

    /// <summary>Stores the colours of all sweets that can be in a match, for the searches that follow.</summary>
    private void LocallyCachedHintSquares()
    {
        m_squareValidityLocalCache.Clear();
        foreach (var square in board)
            if (square is { IsLocked: false, Container: { AllowsMatch: true, DropItemModel.Kind.Colour: > 0 and var colour } })
                m_squareValidityLocalCache[square.Pos] = colour;
    }

    /// <summary>Returns the first of the shapes that a swap into this square completes, or null.</summary>
    private FittedHintTemplate? SetHintTemplate(MyBoardItemSquareModel square, IReadOnlyList<Match3BoardItemTemplate> templates)
    {
        if (square.IsLocked || !square.IsSwapableItem) return null;
        foreach (var template in templates)
        {
            foreach (var gap in template.Cells)
            {
                var colour = ColourOfRest(template, square.Pos, gap);
                if (colour > 0 && FindCompletingNeighbour(template, square, gap, colour) is { } neighbour)
                    return new(template, gap, square.Pos, neighbour);
            }
        }
        return null;
    }

    /// <summary>The colour of all squares of a shape except its gap, which is at <paramref name="pos"/>. 0 if they differ.</summary>
    private int ColourOfRest(Match3BoardItemTemplate template, MyBoardItemSquarePosition pos, MyBoardItemSquarePosition gap)
    {
        var colour = 0;
        foreach (var cell in template.Cells)
        {
            if (cell == gap) continue;
            if (!m_squareValidityLocalCache.TryGetValue(pos + cell - gap, out var cellColour)) return 0;
            if (colour != 0 && cellColour != colour) return 0;
            colour = cellColour;
        }
        return colour;
    }

    /// <summary>Returns a neighbour whose sweet would complete the shape, or null. Squares of the shape itself don't count.</summary>
    private MyBoardItemSquarePosition? FindCompletingNeighbour(
        Match3BoardItemTemplate template, MyBoardItemSquareModel square, MyBoardItemSquarePosition gap, int colour)
    {
        foreach (var side in MyBoardItemSquarePosition.FourNeighbours)
        {
            var pos = square.Pos + side;
            if (template.Positions.Contains(side + gap)) continue;
            if (!board.ValidatePosition(pos) || board.IsRopeBetween(pos, square.Pos)) continue;
            if (board[pos] is { IsSwapableItem: true, Container: { AllowsMatch: true, DropItemModel: { } drop } }
                && drop.Kind.Colour == colour)
                return pos;
        }
        return null;
    }
}
