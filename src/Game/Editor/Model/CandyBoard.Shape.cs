using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

// Which squares there are.
public sealed partial class CandyBoard
{
    /// <summary>
    /// A square that is new at the top of its column takes the spawner over from the one below, and at the bottom the exit from the
    /// one above.
    /// </summary>
    public void AddShape_ThisSquare(Square at)
    {
        if (!level.Contains(at) || level.SquareAt(at) is not null) return;
        if (IsPortalExit(at + Square.Down))
        {
            Refuse(Editor.Refusal.OverPortal);
            return;
        }
        var square = level.squaresItem[level.GetBlockDataIndex(at)] = GetNewDefaultBlockData(at);
        var above = NextInColumn(at, Square.Up);
        var below = NextInColumn(at, Square.Down);
        if (below is null && above is not null) HandExit(above, square);
        if (above is null && below is null) square.spawn = true;
        // A spawner needs room above it.
        else if (below is not null && (above is null || below.Pos == at + Square.Down)) HandSpawner(below, square);
        if (level.SquareAt(at + Square.Up) is not null)
        {
            square.spawn = false;
            square.spawnPattern = null;
        }
    }

    /// <summary>
    /// The top square of a column leaves its spawner to the next, and the lowest its exit. The lesson stays as it is: the square may come
    /// back, and until then the check names it.
    /// </summary>
    public void RemoveShape_ThisSquare(Square at)
    {
        if (level.SquareAt(at) is not { } square) return;
        RemovePortal(at);
        var above = NextInColumn(at, Square.Up);
        var below = NextInColumn(at, Square.Down);
        if (above is null && below is not null) HandSpawner(square, below);
        if (below is null && above is not null) HandExit(square, above);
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

    /// <summary>Squares that both levels have keep what lies on them. A new one is empty, with the switches of the other's.</summary>
    public void TakeShape(CandyLevelData other)
    {
        var fresh = other.BaseSquares.Where(square => level.SquareAt(square.Pos) is null).ToList();
        Reshape(other.boardWidth, other.boardHeight, at => other.SquareAt(at) is not null);
        foreach (var model in fresh)
        {
            if (level.SquareAt(model.Pos) is not { } square) continue;
            square.Drop = DropItemType.None;
            square.rotationValue = model.rotationValue;
            foreach (var flag in SquareFlag.All.Where(flag => flag.Get(model))) flag.Set(square, true);
            if (model.spawnPattern is { } pattern) square.spawnPattern = LevelCopies.Of(pattern);
        }
    }

    /// <summary>Makes room for one more square on every side.</summary>
    public void ExpandLevelData()
    {
        if (Math.Max(level.boardWidth, level.boardHeight) + 2 > LevelCheck.LargestBoard)
        {
            Refuse(Editor.Refusal.OverTheEdge);
            return;
        }
        Frame(level.boardWidth + 2, level.boardHeight + 2, Square.TopRight);
    }

    /// <summary>Takes the rows and columns at the edges away that have no square.</summary>
    public void CutEmptyEdges()
    {
        var places = level.BaseSquares.Select(square => square.Pos).ToList();
        if (places.Count == 0) return;
        // All areas are of one size, whatever is empty in them.
        places.AddRange(level.multiBoardBase.SelectMany(area => (Square[])[new(area.startX, area.startY), new(area.endX, area.endY)]));
        var left = places.Min(at => at.SquareCol);
        var bottom = places.Min(at => at.SquareRow);
        var width = places.Max(at => at.SquareCol) + 1 - left;
        var height = places.Max(at => at.SquareRow) + 1 - bottom;
        if (width < level.boardWidth || height < level.boardHeight) Frame(width, height, new(-left, -bottom));
    }

    /// <summary>Gives the board another size. All that has a place moves along.</summary>
    private void Frame(int width, int height, Square step)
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

    /// <summary>It has the smallest free number, and begins as the whole board.</summary>
    public void GenerateMultiBoardItem()
    {
        var areas = level.multiBoardBase;
        var index = Enumerable.Range(1, areas.Count + 1).First(free => !areas.Exists(area => area.index == free));
        areas.Add(new() { index = index, endX = level.boardWidth - 1, endY = level.boardHeight - 1 });
    }

    internal static MyBoardItemSquareData GetNewDefaultBlockData(Square at) =>
        new() { x = at.SquareCol, y = at.SquareRow, squareType = SquareEnum.Base, Drop = DropItemType.RandomDropColor };

    /// <summary>Lays the squares out row by row, with a hole wherever there is none.</summary>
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
        var all = BoardSquareFinder.GetSquaresBetween(default,
            new(Math.Max(width, level.boardWidth) - 1, Math.Max(height, level.boardHeight) - 1));
        var wanted = all.ToLookup(at => at.SquareCol < width && at.SquareRow < height && hasSquare(at));
        SetGrid(Math.Max(width, level.boardWidth), Math.Max(height, level.boardHeight));
        LoosePortals(at => !wanted[true].Contains(at));
        // A portal that stays keeps the hole over its exit.
        foreach (var at in wanted[true].Where(at => !IsPortalExit(at + Square.Down))) AddShape_ThisSquare(at);
        foreach (var at in wanted[false].Reverse()) RemoveShape_ThisSquare(at);
        SetGrid(width, height);
        level.multiBoardBase.RemoveAll(area => area.startX >= width || area.startY >= height);
        foreach (var area in level.multiBoardBase) area.SetEndPosition(Math.Min(area.endX, width - 1), Math.Min(area.endY, height - 1));
    }

    /// <summary>The nearest square above or below, within the same area.</summary>
    private MyBoardItemSquareData? NextInColumn(Square from, Square step)
    {
        var area = LevelSheetReader.PartOf(level, from.SquareCol, from.SquareRow);
        for (var at = from + step; level.Contains(at) && LevelSheetReader.PartOf(level, at.SquareCol, at.SquareRow) == area; at += step)
            if (level.SquareAt(at) is { } square) return square;
        return null;
    }

    private static void HandExit(MyBoardItemSquareData from, MyBoardItemSquareData to)
    {
        to.exitPoint = to.exitPoint || from.exitPoint;
        from.exitPoint = false;
    }

    private void HandSpawner(MyBoardItemSquareData from, MyBoardItemSquareData to)
    {
        if (!from.spawn || to.spawn || IsPortalExit(to.Pos)) return;
        to.spawn = true;
        to.spawnPattern = from.spawnPattern;
        from.spawn = false;
        from.spawnPattern = null;
    }
}
