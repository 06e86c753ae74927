using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>Pictures of levels and of what lies in them, drawn by the game's own view of a board.</summary>
public sealed class LevelPictures(Stage stage)
{
    /// <summary>Without clips there are no idle motions, so the same level always looks the same.</summary>
    private readonly ClipLibrary noClips = new([], Log.Silent);

    private readonly BlockLayout layout = BlockLayout.Read(stage.Gallery.ReadText(BlockLayout.File));

    /// <summary>The board with everything that only a designer sees: spawners, switches, areas, random sweets.</summary>
    /// <param name="looseBelts">The belts that lead nowhere. The game leaves them out.</param>
    public Node Marked(CandyLevelData level, BoardPlan plan, out List<Square> looseBelts)
    {
        var board = Of(level, plan, out var model);
        looseBelts = [.. level.BaseSquares.Where(square => square.HasBelt && model.Board[square.Pos].Belt is null)
            .Select(square => square.Pos)];
        board.Add(new EditorMarks(stage, level, plan, looseBelts));
        return board;
    }

    /// <summary>The whole board with its frame, centred in the given space.</summary>
    public Node Thumbnail(CandyLevelData level, Vector2 space) => Thumbnail(level, space, stage.PixelsPerUnit);

    private Node Thumbnail(CandyLevelData level, Vector2 space, float pixelsPerUnit)
    {
        var plan = BoardPlan.Fit(level.boardWidth, level.boardHeight, space);

        // The side of a square is an even number of pixels, because the frame is made of half squares.
        var squarePixels = Math.Max(2, MathF.Floor(plan.Square * pixelsPerUnit / 2) * 2);
        // The plan's squares are 0 units wide if the space is too small for the board.
        var largestSquare = Math.Max(1, plan.Square);
        plan = plan with { Square = Math.Min(largestSquare, squarePixels / pixelsPerUnit) };

        var holder = new Node { Size = space, IsStill = true };
        holder.Add(Of(level, plan, out _)).Place = Vector2.Round((space - plan.Size) / 2);
        return holder;
    }

    /// <summary>A PNG of the board, cropped to its edges.</summary>
    public byte[] CaptureAndAutoCropScreenshot(CandyLevelData level)
    {
        const float square = 64;
        const float frame = 0.6f;
        var size = new Vector2(level.boardWidth + frame, level.boardHeight + frame) * square;
        var picture = Thumbnail(level, size, pixelsPerUnit: 1);
        var png = Snapshot.Of(picture, stage.Gallery);
        picture.Remove();
        return png;
    }

    /// <summary>A block alone, at the size of the squares that it covers.</summary>
    public Node Of(PlacedBlock block, float square)
    {
        var squares = block.Squares();
        var first = new Square(squares.Min(at => at.SquareCol), squares.Min(at => at.SquareRow));
        var columns = squares.Max(at => at.SquareCol) - first.SquareCol + 1;
        var rows = squares.Max(at => at.SquareRow) - first.SquareRow + 1;
        // A piece hidden in the ice has a picture of its own, and needs no board.
        if (block.IsHidden) return new Sprite(stage.Gallery[$"blocks/{block.Piece}"]) { Size = new Vector2(columns, rows) * square };
        var level = CandyEditorLevelController.NewLevel(columns, rows);
        LevelBlocks.Set(level, [block with { At = block.At - first }]);
        var picture = Of(level, new(columns, rows, square), out _, hasAllLayers: false);
        picture.Pivot = new(0.5f);
        return picture;
    }

    /// <summary>A picture of what a tool paints, at the size of a square.</summary>
    public Node Of(Match3ToolData tool, float size)
    {
        var holder = new Node { Size = new(size) };
        if (tool.Block is { } block)
        {
            var squares = block.Squares();
            var longest = Math.Max(squares.DistinctBy(at => at.SquareCol).Count(), squares.DistinctBy(at => at.SquareRow).Count());
            holder.Add(Of(block, MathF.Floor(size / longest))).Anchor = new(0.5f);
            return holder;
        }

        var sprite = holder.Add(new Sprite(stage.Gallery[GetToolSprite(tool)]) { Anchor = new(0.5f) });
        sprite.Size *= size / Math.Max(sprite.Width, sprite.Height);
        if (tool.DropItemType == DropItemType.RocketVertical) sprite.Turn = 90;
        if (tool.DropItemType == DropItemType.RandomDropColor) sprite.Size *= 1.4f;
        if (tool.Action == EditorActionSelection.SpawnPattern)
            holder.Add(new Label(stage.Lettering, "P", size / 2) { Colour = BenchInk.Ground, Anchor = new(0.5f, 0.45f) });

        var type = tool.ObstacleItemType;
        if (type.CheckIsTransporterObstacle())
        {
            sprite.Turn = EditorMarks.TurnOf(type);
            holder.Add(new Sprite(stage.Gallery["obstacles/TransporterArrow"])
            {
                Size = new(size),
                Anchor = new(0.5f),
                Turn = sprite.Turn + 90
            });
        }
        if (EditorSameTypeValidator.IsRope(type) && !tool.FollowsEdge)
        {
            // The types of a rope are ordered: left, right, top, bottom.
            Vector2[] sides = [-Vector2.UnitX, Vector2.UnitX, -Vector2.UnitY, Vector2.UnitY];
            var side = sides[type - EditorSameTypeValidator.FamilyOf(type)];
            var isUpright = side.X != 0;
            sprite.Place = side * size * 0.4f;
            sprite.Turn = isUpright ? 90 : 0;
        }
        return holder;
    }

    private static string GetToolSprite(Match3ToolData tool) => tool.Action switch
    {
        EditorActionSelection.Shape when tool.SquareType == SquareEnum.None => "editor/IconHole",
        EditorActionSelection.ObstacleType => EditorSpritesCollections.GetSprite(tool.ObstacleItemType),
        EditorActionSelection.Flag => EditorSpritesCollections.GetSprite(tool.Flag!),
        EditorActionSelection.SpawnPattern => "editor/MarkSpawnPattern",
        EditorActionSelection.InPortal => "editor/MarkPortalIn",
        EditorActionSelection.OutPortal => "editor/MarkPortalOut",
        EditorActionSelection.ConveyorPortal => "editor/MarkBeltPortal",
        _ => EditorSpritesCollections.GetSprite(tool.DropItemType),
    };

    /// <summary>
    /// Draws the board of a play that never begins. The play gets only the visible parts, so that unfinished levels work too.
    /// </summary>
    private Node Of(CandyLevelData level, BoardPlan plan, out Level model, bool hasAllLayers = true)
    {
        var visible = new CandyLevelData
        {
            boardWidth = level.boardWidth,
            boardHeight = level.boardHeight,
            totalMoves = 1,
            numberOfDrop = DropCandyItemSet.RandomSet(),
            squaresItem = level.squaresItem.ConvertAll(VisiblePartsOf),
            candyPortalData = level.candyPortalData.FindAll(portal => IsSet(portal.Entry) && IsSet(portal.Exit)),
            transporterObstaclePortals = level.transporterObstaclePortals,
        };
        visible.candyPortalData = [.. visible.candyPortalData.DistinctBy(portal => portal.Entry).DistinctBy(portal => portal.Exit)];
        LevelBlocks.Set(visible, LevelBlocks.Of(level));

        var play = new MyCandyLevelMaster(visible, seed: 1, clock: new(), noClips, Log.Silent);
        model = play.Level;
        var board = new BoardAtRest(model, stage, plan, layout, hasAllLayers);
        board.Life.Own(play);
        return board;

        bool IsSet(Square? end) => end is { } at && level.SquareAt(at) is not null;
    }

    private static MyBoardItemSquareData VisiblePartsOf(MyBoardItemSquareData square)
    {
        if (square.Drop != DropItemType.RandomDropColor && square.spawnPattern is null) return square;
        var plain = square.ShallowCopy();
        plain.spawnPattern = null;
        if (square.Drop == DropItemType.RandomDropColor) plain.dropItemData = null;
        return plain;
    }
}
