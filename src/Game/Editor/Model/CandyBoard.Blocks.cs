using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Chance;
using static Dornapel.Game.Editor.Refusal;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

// Blocks, portals, and exchanges of squares.
public sealed partial class CandyBoard
{
    private HashSet<Square>? registeredBlocks;

    /// <summary>The squares that blocks cover. Hidden pieces don't count.</summary>
    private HashSet<Square> RegisteredBlocks => registeredBlocks ??= LevelBlocks.Covered(level);

    /// <summary>The squares with hidden pieces.</summary>
    private HashSet<Square> RegisteredBlocksBackKulfies =>
        [.. LevelBlocks.Of(level).Where(block => block.IsHidden).SelectMany(block => block.Squares())];

    /// <summary>Returns null where the block fits. Hidden pieces have a layer of their own, so they may lie under blocks.</summary>
    public Refusal? CanPlaceBlockHere(PlacedBlock block)
    {
        var squares = block.Squares();
        if (squares.Count == 0 || squares.Any(at => level.SquareAt(at) is null)) return OverTheEdge;
        var taken = block.IsHidden ? RegisteredBlocksBackKulfies : RegisteredBlocks;
        return taken.Overlaps(squares) ? OverAnother : null;
    }

    /// <summary>Places a block. Sweets and obstacles that the designer set on its squares stay under it.</summary>
    public void GenerateSquareGroupBlockData(PlacedBlock block)
    {
        var objection = CanPlaceBlockHere(block);
        if (objection is not null)
        {
            Refuse(objection.Value);
            return;
        }
        SetSquareGroupBlocks([.. LevelBlocks.Of(level), block]);
        if (block.IsHidden) return;
        foreach (var at in block.Squares()) RemoveSweetOfRandomColour(level.SquareAt(at)!);
    }

    public void RemoveSquareGroupBlock(PlacedBlock block)
    {
        var blocks = LevelBlocks.Of(level);
        blocks.RemoveAll(other => (other.Type, other.At) == (block.Type, block.At));
        SetSquareGroupBlocks(blocks);
        if (block.IsHidden) return;
        foreach (var square in block.Squares().Select(level.SquareAt).OfType<MyBoardItemSquareData>()) Refill(square);
    }

    public void ReplaceBlock(PlacedBlock block, PlacedBlock changed)
    {
        RemoveSquareGroupBlock(block);
        GenerateSquareGroupBlockData(changed);
    }

    /// <summary>Places the entry or the exit of a portal.</summary>
    /// <param name="number">The portal's number, from 1. With 0, the first portal that lacks this end gets it, or else a new one.</param>
    public void SetPortalData(Square at, bool isEntry, int number = 0)
    {
        if (Need(at) is not { } square) return;
        var pairs = level.candyPortalData;
        if (pairs.Exists(pair => pair.Entry == at || pair.Exit == at))
        {
            Refuse(PortalIsThere);
            return;
        }
        var isExitBelowSquare = !isEntry && level.SquareAt(at + Square.Up) is not null;
        if (isExitBelowSquare)
        {
            Refuse(NoRoomForExit);
            return;
        }

        var portal = number > 0 ? pairs.ElementAtOrDefault(number - 1) : pairs.Find(pair => (isEntry ? pair.Entry : pair.Exit) is null);
        if (portal is null)
        {
            // An end at -1 is still to be set.
            portal = new() { inX = -1, inY = -1, outX = -1, outY = -1 };
            pairs.Add(portal);
        }
        if (isEntry)
        {
            portal.SetInPosition(square.x, square.y);
            return;
        }

        var oldExit = portal.Exit;
        portal.SetOutPosition(square.x, square.y);
        if (oldExit is not null) ReturnSpawner(oldExit.Value);

        // Only the portal may bring sweets to this square. The square keeps its spawn pattern, for when the portal is removed.
        square.spawn = false;
    }

    /// <summary>Removes both ends of every portal that has an end on this square.</summary>
    public void RemovePortal(Square at) => RemovePortalsWhere(end => end == at);

    /// <param name="index">The portal's index in the level's list.</param>
    public void RemovePortal(int index) => RemovePortals([level.candyPortalData[index]]);

    private bool IsPortalExit(Square at) => level.candyPortalData.Exists(portal => portal.Exit == at);

    private void RemovePortalsWhere(Func<Square, bool> isLost) => RemovePortals(level.candyPortalData.FindAll(
        portal => (portal.Entry is { } entry && isLost(entry)) || (portal.Exit is { } exit && isLost(exit))));

    private void RemovePortals(List<MyCandyPortalData> lost)
    {
        level.candyPortalData.RemoveAll(lost.Contains);
        foreach (var exit in lost.Select(portal => portal.Exit).OfType<Square>()) ReturnSpawner(exit);
    }

    /// <summary>Turns the spawner at a former exit on again, if the square has a pattern or is at the top of its column.</summary>
    private void ReturnSpawner(Square exit)
    {
        if (level.SquareAt(exit) is not { } square || IsPortalExit(exit)) return;
        square.spawn |= square.spawnPattern is not null || NearestInColumn(exit, Square.Up) is null;
    }

    /// <summary>The number for the next end of a belt portal: an open pair is completed before a new one begins.</summary>
    public int FindNonRepeated()
    {
        var pairs = level.transporterObstaclePortals.ToLookup(end => end.index);
        return pairs.FirstOrDefault(pair => pair.Count() == 1)?.Key
            ?? Enumerable.Range(1, pairs.Count + 1).First(next => !pairs.Contains(next));
    }

    public void GenerateConveyorPortal(Square at)
    {
        if (Need(at) is not { } square) return;
        var ends = level.transporterObstaclePortals;
        if (!square.HasBelt) Refuse(NoBelt);
        else if (IsTransporterObstaclePortalData(at) is not null) Refuse(PortalIsThere);
        else ends.Add(new() { index = FindNonRepeated(), x = square.x, y = square.y });
        level.transporterObstaclePortals = [.. ends.OrderBy(end => LevelBlocks.ReadingPlace(new(end.x, end.y)))];
    }

    public void RemoveConveyorPortal(Square at)
    {
        var ends = level.transporterObstaclePortals;
        if (IsTransporterObstaclePortalData(at) is { } found) ends.RemoveAll(end => end.index == found.index);
    }

    /// <summary>
    /// Exchanges the contents of two squares, together with the blocks that can be swapped. Two spawners also exchange their patterns.
    /// </summary>
    public void SwapTheseSquares(Square one, Square other)
    {
        if (Need(one) is null || Need(other) is null || one == other) return;
        var moving = LevelBlocks.Of(level).FindAll(block => (block.At == one || block.At == other) && block.IsSwappedWithSquare);

        // If only one block moves, the contents of all its squares are exchanged, not only those of its main square.
        var offsets = moving is [var single] ? single.Squares().Select(at => at - single.At).ToList() : [new(0, 0)];
        var pairs = offsets.Select(offset => (First: level.SquareAt(one + offset), Second: level.SquareAt(other + offset)))
            .Where(pair => pair is { First: not null, Second: not null }).ToList();
        MoveContents([.. pairs.SelectMany(pair => new[] { pair.First!, pair.Second! })], () =>
        {
            SetSquareGroupBlocks(LevelBlocks.Of(level)
                .ExceptBy(moving.Select(gone => (gone.Type, gone.At)), block => (block.Type, block.At)));
            foreach (var (first, second) in pairs)
            {
                var content = ContentOf(first!);
                var areSpawners = first!.spawn && second!.spawn;
                Fill(first, ContentOf(second!), withPattern: areSpawners);
                Fill(second!, content, withPattern: areSpawners);
            }
            foreach (var block in moving) GenerateSquareGroupBlockData(block with { At = block.At == one ? other : one });
        });
        var vacatedSquares = moving.SelectMany(block => block.Squares());
        foreach (var at in vacatedSquares) Refill(level.SquareAt(at)!);
    }

    /// <summary>Shuffles the contents of each area, except for what has to stay in its place.</summary>
    public void RandomlySwapDataBySquareType(Dice dice)
    {
        var fixedPlaces = FindFixedPlaces();
        var areas = level.BaseSquares.Where(square => !fixedPlaces.Contains(square.Pos))
            .GroupBy(square => LevelSheetReader.AreaAt(level, square.x, square.y))
            .Where(area => area.DistinctBy(NameOfContent).Count() > 1).ToList();
        if (areas.Count == 0) Refuse(NothingToShuffle);
        foreach (var area in areas)
        {
            var contents = area.Select(ContentOf).ToList();
            dice.Shuffle(contents);
            foreach (var (square, content) in area.Zip(contents)) Fill(square, content);
        }

        static string NameOfContent(MyBoardItemSquareData square) =>
            string.Join(' ', ContentOf(square).Obstacles.Select(obstacle => $"{obstacle.obstacleType}").Prepend($"{square.Drop}"));
    }

    /// <summary>
    /// The squares that keep their content in a shuffle: those under blocks, those in the lesson, those that nothing can fall into, and
    /// those with guests.
    /// </summary>
    private HashSet<Square> FindFixedPlaces()
    {
        var taught = level.tutorialBaseData.SelectMany(step => step.positions.Concat(step.FindNeededSquares()));
        var fed = UnfedSquares.FindFed(level, new ClearedBoard(level));
        var others = level.BaseSquares.Where(square => !fed.Contains(square.Pos)
            || (DropKinds.Exists(square.Drop) && DropKinds.Get(square.Drop).LeavesAtExit));
        return [.. RegisteredBlocks, .. taught.Select(place => new Square(place.x, place.y)), .. others.Select(square => square.Pos)];
    }

    /// <summary>
    /// Moves contents. An empty square under a block first gets a sweet, so that no square outside the blocks ends up empty.
    /// </summary>
    private void MoveContents(List<MyBoardItemSquareData> squares, Action move)
    {
        var emptySquares = squares.Where(square => IsUnderBlock(square) && square is { Drop: DropItemType.None, HasClosedObstacle: false });
        foreach (var square in emptySquares) square.Drop = DropItemType.RandomDropColor;
        move();
        foreach (var square in squares.Where(IsUnderBlock)) RemoveSweetOfRandomColour(square);

        bool IsUnderBlock(MyBoardItemSquareData square) => RegisteredBlocks.Contains(square.Pos);
    }

    /// <summary>The end of a belt portal on this square, if there is one.</summary>
    private TransporterObstaclePortalData? IsTransporterObstaclePortalData(Square at) =>
        level.transporterObstaclePortals.Find(end => new Square(end.x, end.y) == at);

    private static void RemoveSweetOfRandomColour(MyBoardItemSquareData square)
    {
        if (square.Drop == DropItemType.RandomDropColor) square.Drop = DropItemType.None;
    }

    private static SquareDataTriple ContentOf(MyBoardItemSquareData square) =>
        new(square.Drop, square.obstaclesItemData.FindAll(obstacle => !ConnectsSquares(obstacle)), square.spawnPattern);

    private static void Fill(MyBoardItemSquareData square, SquareDataTriple content, bool withPattern = false)
    {
        square.Drop = content.Drop;
        square.obstaclesItemData = [.. square.obstaclesItemData.Where(ConnectsSquares), .. content.Obstacles];
        if (withPattern) square.spawnPattern = content.Pattern;
    }

    /// <summary>Belts and ropes depend on their neighbours, so they stay when squares exchange their contents.</summary>
    private static bool ConnectsSquares(BoardCandyObstacleItemData obstacle) =>
        obstacle.obstacleType.CheckIsTransporterObstacle() || EditorSameTypeValidator.IsRope(obstacle.obstacleType);

    private void SetSquareGroupBlocks(IEnumerable<PlacedBlock> blocks)
    {
        LevelBlocks.Set(level, blocks);
        registeredBlocks = null;
    }

    private sealed record SquareDataTriple(
        DropItemType Drop, List<BoardCandyObstacleItemData> Obstacles, CandySpawnPatternTypeData? Pattern);
}
