using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Editor.Refusal;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

// The shape and the size of the board.
public sealed partial class CandyBoard
{
    /// <summary>
    /// Adds a square. At the top of its column it takes over the spawner of the square below, and at the bottom the exit of the square
    /// above.
    /// </summary>
    public void AddShape_ThisSquare(Square at)
    {
        if (!level.Contains(at) || level.SquareAt(at) is not null) return;
        if (IsPortalExit(at + Square.Down))
        {
            Refuse(OverPortal);
            return;
        }
        var square = GetNewDefaultBlockData(at);
        level.squaresItem[level.GetBlockDataIndex(at)] = square;

        var above = NearestInColumn(at, Square.Up);
        var below = NearestInColumn(at, Square.Down);
        if (below is null && above is not null) PassExit(above, square);
        if (above is null && below is null) square.spawn = true;

        var isTopOfColumn = above is null;
        var coversSquareBelow = below?.Pos == at + Square.Down;
        if (below is not null && (isTopOfColumn || coversSquareBelow)) PassSpawner(below, square);
        // Directly under another square, it can't have a spawner.
        if (level.SquareAt(at + Square.Up) is not null)
        {
            square.spawn = false;
            square.spawnPattern = null;
        }
    }

    /// <summary>
    /// Removes a square. The top square of a column passes its spawner on to the next, and the lowest its exit. A lesson that needs the
    /// square is kept, because the square may come back. Until then, the level check reports a fault.
    /// </summary>
    public void RemoveShape_ThisSquare(Square at)
    {
        if (level.SquareAt(at) is not { } square) return;
        RemovePortal(at);
        var above = NearestInColumn(at, Square.Up);
        var below = NearestInColumn(at, Square.Down);
        if (above is null && below is not null) PassSpawner(square, below);
        if (below is null && above is not null) PassExit(square, above);
        level.squaresItem[level.GetBlockDataIndex(at)] = new() { x = square.x, y = square.y };
        level.superRocket.RemoveAll(rocket => new Square(rocket.mainX, rocket.mainY) == at);
    }

    /// <summary>Adds or cuts rows at the top and columns at the right.</summary>
    public void OnLevelChange_WidthAndHeight(int width, int height)
    {
        var oldWidth = level.boardWidth;
        var oldHeight = level.boardHeight;
        Reshape(width, height, at => at.SquareCol >= oldWidth || at.SquareRow >= oldHeight || level.SquareAt(at) is not null);
    }

    /// <summary>
    /// Takes over the shape of another level. Squares that both levels have keep their content. New ones are empty, but copy the other
    /// level's spawners, exits and other switches.
    /// </summary>
    public void TakeShape(CandyLevelData other)
    {
        var added = other.BaseSquares.Where(square => level.SquareAt(square.Pos) is null).ToList();
        Reshape(other.boardWidth, other.boardHeight, at => other.SquareAt(at) is not null);
        foreach (var source in added)
        {
            if (level.SquareAt(source.Pos) is not { } square) continue;
            square.Drop = DropItemType.None;
            square.rotationValue = source.rotationValue;
            foreach (var flag in SquareFlag.All.Where(flag => flag.Get(source))) flag.Set(square, true);
            if (source.spawnPattern is { } pattern) square.spawnPattern = LevelCopies.Of(pattern);
        }
    }

    /// <summary>Makes room for one more square on every side.</summary>
    public void ExpandLevelData()
    {
        if (Math.Max(level.boardWidth, level.boardHeight) + 2 > LevelCheck.MaxBoardSize)
        {
            Refuse(OverTheEdge);
            return;
        }
        ResizeAndMove(level.boardWidth + 2, level.boardHeight + 2, step: Square.TopRight);
    }

    /// <summary>Removes empty rows and columns at the edges.</summary>
    public void CutEmptyEdges()
    {
        var places = level.BaseSquares.Select(square => square.Pos).ToList();
        if (places.Count == 0) return;

        // Areas keep their size, even where they are empty.
        places.AddRange(level.multiBoardBase.SelectMany(area => (Square[])[new(area.startX, area.startY), new(area.endX, area.endY)]));
        var left = places.Min(at => at.SquareCol);
        var bottom = places.Min(at => at.SquareRow);
        var width = places.Max(at => at.SquareCol) + 1 - left;
        var height = places.Max(at => at.SquareRow) + 1 - bottom;
        if (width < level.boardWidth || height < level.boardHeight) ResizeAndMove(width, height, new(-left, -bottom));
    }

    /// <summary>Resizes the board, and moves everything on it by <paramref name="step"/>.</summary>
    private void ResizeAndMove(int width, int height, Square step)
    {
        var (across, up) = step;
        SetGrid(width, height, step);
        SetSquareGroupBlocks(LevelBlocks.Of(level).Select(block => block with { At = block.At + step }));
        foreach (var portal in level.candyPortalData)
        {
            if (portal.Entry is not null) portal.SetInPosition(portal.inX + across, portal.inY + up);
            if (portal.Exit is not null) portal.SetOutPosition(portal.outX + across, portal.outY + up);
        }
        foreach (var end in level.transporterObstaclePortals)
        {
            end.x += across;
            end.y += up;
        }
        foreach (var rocket in level.superRocket)
        {
            rocket.mainX += across;
            rocket.mainY += up;
        }
        foreach (var area in level.multiBoardBase)
        {
            area.startX = Math.Max(0, area.startX + across);
            area.startY = Math.Max(0, area.startY + up);
            area.endX = Math.Min(width - 1, area.endX + across);
            area.endY = Math.Min(height - 1, area.endY + up);
        }
        level.multiBoardBase.RemoveAll(area => area.startX > area.endX || area.startY > area.endY);
        foreach (var lesson in level.tutorialBaseData)
            foreach (var place in lesson.positions.Concat([lesson.primaryPosition, lesson.secondaryPosition, lesson.arrowPosition]))
                if (place is not null)
                {
                    place.x += across;
                    place.y += up;
                }
    }

    /// <summary>Adds an area with the smallest free number. It covers the whole board at first.</summary>
    public void GenerateMultiBoardItem()
    {
        var areas = level.multiBoardBase;
        var index = Enumerable.Range(1, areas.Count + 1).First(free => !areas.Exists(area => area.index == free));
        areas.Add(new() { index = index, endX = level.boardWidth - 1, endY = level.boardHeight - 1 });
    }

    internal static MyBoardItemSquareData GetNewDefaultBlockData(Square at) =>
        new() { x = at.SquareCol, y = at.SquareRow, squareType = SquareEnum.Base, Drop = DropItemType.RandomDropColor };

    /// <summary>Resizes the board, and moves its squares by <paramref name="shift"/>. Places without a square get holes.</summary>
    internal void SetGrid(int width, int height, Square shift = default)
    {
        var squares = level.BaseSquares.ToList();
        level.boardWidth = width;
        level.boardHeight = height;
        level.squaresItem = [.. Enumerable.Range(0, width * height).Select(_ => new MyBoardItemSquareData())];
        foreach (var square in squares.Where(square => level.Contains(square.Pos + shift)))
            level.squaresItem[level.GetBlockDataIndex(square.Pos + shift)] = square;
        level.ModifyBoardDataAccordingToGridWidthAndGridHeight();
    }

    private void Reshape(int width, int height, Func<Square, bool> hasSquare)
    {
        var maxWidth = Math.Max(width, level.boardWidth);
        var maxHeight = Math.Max(height, level.boardHeight);
        var places = BoardSquareFinder.GetSquaresBetween(default, new(maxWidth - 1, maxHeight - 1))
            .ToLookup(at => at.SquareCol < width && at.SquareRow < height && hasSquare(at));
        var wanted = places[true];
        var unwanted = places[false];

        SetGrid(maxWidth, maxHeight);
        RemovePortalsWhere(at => !wanted.Contains(at));
        // The hole above the exit of a remaining portal stays.
        foreach (var at in wanted.Where(at => !IsPortalExit(at + Square.Down))) AddShape_ThisSquare(at);
        // From the top down, so that the spawner nearest to the remaining squares is kept.
        foreach (var at in unwanted.Reverse()) RemoveShape_ThisSquare(at);

        SetGrid(width, height);
        level.multiBoardBase.RemoveAll(area => area.startX >= width || area.startY >= height);
        foreach (var area in level.multiBoardBase) area.SetEndPosition(Math.Min(area.endX, width - 1), Math.Min(area.endY, height - 1));
    }

    /// <summary>The nearest square above or below, within the same area.</summary>
    private MyBoardItemSquareData? NearestInColumn(Square from, Square step)
    {
        var area = LevelSheetReader.AreaAt(level, from.SquareCol, from.SquareRow);
        for (var at = from + step; level.Contains(at) && LevelSheetReader.AreaAt(level, at.SquareCol, at.SquareRow) == area; at += step)
            if (level.SquareAt(at) is { } square) return square;
        return null;
    }

    private static void PassExit(MyBoardItemSquareData from, MyBoardItemSquareData to)
    {
        to.exitPoint = to.exitPoint || from.exitPoint;
        from.exitPoint = false;
    }

    private void PassSpawner(MyBoardItemSquareData from, MyBoardItemSquareData to)
    {
        if (!from.spawn || to.spawn || IsPortalExit(to.Pos)) return;
        to.spawn = true;
        to.spawnPattern = from.spawnPattern;
        from.spawn = false;
        from.spawnPattern = null;
    }
}
