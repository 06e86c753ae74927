/*
 * Works out all marks for one level and one plan in the constructor, then only replays them when
 * painting. Pictures go into two lists that Paint draws, while texts become child nodes. Nothing
 * is recomputed later, so a changed level or plan needs a new instance. The fields for stage, plan
 * and badge size must be set before the marking methods run, since these read them.
 */
using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The marks that only designers see on a board.</summary>
internal sealed class EditorMarks : Node
{
    /// <summary>
    /// Measured in squares, beyond the outer edge of the area's squares.
    /// </summary>
    private const float AreaRim = 0.52f;

    private readonly Stage stage;
    private readonly BoardPlan plan;
    private readonly float badgeSize;
    /// <summary>
    /// Later entries are drawn over earlier ones, so the order of the constructor's steps decides
    /// what covers what. Turn is in degrees anticlockwise.
    /// </summary>
    private readonly List<(Picture Picture, Vector2 Place, float Size, float Turn)> marks = [];
    private readonly List<(Picture Picture, Vector2 Corner, Vector2 Size)> frames = [];

    /// <param name="looseBelts">Belts that lead nowhere. The game's own view leaves them out, so they are drawn here.</param>
    public EditorMarks(Stage stage, CandyLevelData level, BoardPlan plan, List<Square> looseBelts)
    {
        this.stage = stage;
        this.plan = plan;
        // Stays at 30 while that is between 0.42 and 0.9 of a square. A square of 50 gives 30, one
        // of 30 gives 27, and one of 100 gives 42.
        badgeSize = Math.Clamp(30, min: 0.42f * plan.Square, max: 0.9f * plan.Square);

        foreach (var at in looseBelts)
        {
            // Each loose belt must lie on a square that holds a transporter obstacle, or First
            // throws.
            var turn = TurnOf(level.SquareAt(at)!.Obstacles.First(type => type.CheckIsTransporterObstacle()));
            marks.Add((stage.Gallery["obstacles/TransporterSide"], PointOf(at), plan.Square, turn));
            // Y grows downwards here, so a positive rotation is clockwise, the opposite of turn.
            // For a turn of -90, the offset (0, -0.36) squares becomes (0.36, 0), and the arrow's
            // own turn is 0, so it points right.
            var clockwiseRadians = float.DegreesToRadians(-turn);
            var ahead = Vector2.Transform(new(0, -0.36f * plan.Square), Matrix3x2.CreateRotation(clockwiseRadians));
            // The arrow's picture points right.
            marks.Add((stage.Gallery["obstacles/TransporterArrow"], PointOf(at) + ahead, plan.Square, turn + 90));
        }

        var hole = stage.Gallery["editor/MarkHole"];
        var anySweet = stage.Gallery["editor/MarkAnySweet"];
        // Squares under a block get no mark for a random sweet.
        var blockSquares = LevelBlocks.Covered(level);
        foreach (var square in level.squaresItem)
        {
            if (square.squareType != SquareEnum.Base) marks.Add((hole, PointOf(square.Pos), plan.Square, Turn: 0));
            else if (square is { Drop: DropItemType.RandomDropColor, HasClosedObstacle: false } && !blockSquares.Contains(square.Pos))
                marks.Add((anySweet, PointOf(square.Pos), plan.Square, Turn: 0));
        }

        foreach (var square in level.BaseSquares) MarkFlags(square);
        // Numbers start at 1, as CandyPortalIndex does. A portal with only one end placed gets
        // only that end's badge.
        foreach (var (index, portal) in level.candyPortalData.Index())
        {
            if (portal.Entry is { } entry) Badge("PortalIn", entry, right: 0, up: -0.58f, $"{index + 1}");
            if (portal.Exit is { } exit) Badge("PortalOut", exit, right: 0, up: 0.58f, $"{index + 1}");
        }
        // These show the index stored with the belt's end, not its position in the list.
        foreach (var end in level.transporterObstaclePortals)
            Badge("BeltPortal", new(end.x, end.y), right: -0.3f, up: 0.3f, $"{end.index}");
        foreach (var block in LevelBlocks.Of(level)) Caption(block);
        foreach (var (listIndex, area) in level.multiBoardBase.Index()) MarkArea(area, listIndex);
    }

    /// <summary>
    /// Colours repeat after three areas: indexes 1 and 4 share one. MarkArea picks its frame
    /// picture by the same remainder, so both must change together.
    /// </summary>
    public static Colour ColourOfArea(int listIndex) =>
        Colour.Of((listIndex % 3) switch { 0 => "#4fe0cb", 1 => "#ff9f3f", _ => "#c79bff" });

    /// <summary>
    /// Returns the degrees by which to turn a belt's picture anticlockwise. The picture points up, and the kinds are ordered clockwise.
    /// </summary>
    public static float TurnOf(ObstacleItemType belt) => -90 * (belt - ObstacleItemType.TransporterObstacleUp);

    protected override void Paint(Painter painter)
    {
        // Frames come first so that the corner marks and badges lie on top of them.
        foreach (var (picture, corner, size) in frames) painter.DrawPanel(picture, corner, size);
        foreach (var (picture, place, size, turn) in marks) painter.Draw(picture, place.X, place.Y, size, size, turn: turn);
    }

    private Vector2 PointOf(Square at) => plan.PointOf(at.SquareCol, at.SquareRow);

    private void MarkFlags(MyBoardItemSquareData square)
    {
        // A spawn pattern that isn't empty replaces the plain spawn badge, as both use the same
        // place.
        if (square is { spawn: true, spawnPattern: { IsEmpty: false } pattern })
            Badge("SpawnPattern", square.Pos, right: 0, up: 0.58f, pattern.GetShortName());
        else if (square.spawn) Badge("Spawn", square.Pos, right: 0, up: 0.58f);
        if (square.exitPoint) Badge("Exit", square.Pos, right: 0, up: -0.62f);
        if (square.balloonSpawnPoint) Badge("BalloonSpawn", square.Pos, right: -0.28f, up: 0.28f);

        // The badges of the rules that are turned off for the square stand in rows of three, from right to left.
        var count = 0;
        // Runs backwards because places fill from the right, so each row reads from left to right
        // in the list's order. Only flags that are set advance the count, which leaves no gaps.
        // The fifth badge has count 4, thus column 1 and row 1, and stands at right -0.02, up
        // 0.08.
        for (var i = SquareFlag.SquareDiscards.Count - 1; i >= 0; i--)
        {
            if (!SquareFlag.SquareDiscards[i].Get(square)) continue;
            var column = count % 3;
            var row = count / 3;
            Badge(SquareFlag.SquareDiscards[i].Mark, square.Pos, right: 0.28f - column * 0.3f, up: row * 0.36f - 0.28f);
            count++;
        }
    }

    /// <summary>Writes on a block what its picture doesn't show: its amounts, or the hidden piece.</summary>
    private void Caption(PlacedBlock block)
    {
        // The first two types win over the hidden case. Milk bottles show a total: an amount of 2
        // with second amounts 1 and 4 gives 7.
        var text = block.Type switch
        {
            SquareGroupBlockType.WhiteYellowCreamMachine => $"{block.BlockAmount},{block.SecondAmounts.FirstOrDefault()}",
            SquareGroupBlockType.MilkBottlesBlock => $"{block.BlockAmount + block.SecondAmounts.Sum()}",
            _ when block.IsHidden => CandyDataMaps.ChocoKulfiTypeToShortName(block.Piece),
            _ => null,
        };
        if (text is null) return;
        var place = plan.PointOf(block.At.SquareCol - 0.42, block.At.SquareRow + 0.46);
        Add(new Label(stage.Lettering, text, badgeSize * 0.6f)
        {
            Outline = BenchInk.Ground,
            OutlineWidth = 3,
            Pivot = TopLeft,
            Place = place
        });
    }

    private void MarkArea(MultiBoardBaseData area, int listIndex)
    {
        // The area's two corners may be stored in any order, hence Min and Max. Rows count
        // upwards, so the largest Y is the top edge. Columns 2 to 4 give a frame from 0.98 to
        // 5.02: half a square to reach the edge, then the rim.
        var topLeft = plan.PointOf(Math.Min(area.startX, area.endX) - 0.5 - AreaRim, Math.Max(area.startY, area.endY) + 0.5 + AreaRim);
        var bottomRight = plan.PointOf(Math.Max(area.startX, area.endX) + 0.5 + AreaRim, Math.Min(area.startY, area.endY) - 0.5 - AreaRim);
        frames.Add((stage.Gallery[$"editor/MarkArea{listIndex % 3 + 1}"], topLeft, bottomRight - topLeft));
        // The inset of 7 and the mark's size of 28 don't scale with the squares.
        var lowerLeft = new Vector2(topLeft.X + 7, bottomRight.Y - 7);
        var upperRight = new Vector2(bottomRight.X - 7, topLeft.Y + 7);
        foreach (var corner in (Vector2[])[lowerLeft, upperRight])
            marks.Add((stage.Gallery["editor/MarkCorner"], corner, 28, Turn: 0));
        // The name uses the area's own index, while colour and frame follow its place in the list.
        var name = new Label(stage.Lettering, stage.Texts["Editor/Area", area.index], Bench.Small) { Colour = BenchInk.Ground };
        // The pivot is the lower left corner, so the label stands above the frame and overlaps its
        // top edge by 6.
        Add(new Row(Gap.None, name)
        {
            Fill = ColourOfArea(listIndex),
            Corner = 10,
            Padding = new(14, 3),
            Pivot = new(0, 1),
            Place = topLeft + new Vector2(20, 6)
        });
    }

    /// <summary>Puts a small picture on a square. The offsets from the square's centre are measured in squares.</summary>
    private void Badge(string name, Square at, float right, float up, string text = "")
    {
        // Up is added to the row because rows count upwards. Offsets beyond 0.5, such as 0.58,
        // centre the badge just outside the square's edge.
        var place = plan.PointOf(at.SquareCol + right, at.SquareRow + up);
        marks.Add((stage.Gallery[$"editor/Mark{name}"], place, badgeSize, Turn: 0));
        if (text != "")
            Add(new Label(stage.Lettering, text, badgeSize * 0.52f)
            {
                Colour = BenchInk.Ground,
                Place = place - new Vector2(0, badgeSize * 0.04f)
            });
    }
}
