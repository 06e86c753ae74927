using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// The board of a running level, with the largest squares that fit. It shows the state of the rules, and passes the player's presses to
/// them. If the board has several areas, it shows the one in play, with its neighbours in the dark.
/// </summary>
public sealed class BoardView : Control, IBoardControl
{
    public BoardPlan Plan { get; }

    public BoardViewSets Sets { get; }

    /// <summary>The fewest columns and rows to make room for, so that a small board doesn't get huge squares.</summary>
    private const int MinSquares = 8;

    /// <summary>A board with machines on top is moved down by this many squares.</summary>
    private const float MachineShift = 0.25f;

    private readonly Level level;
    private readonly Stage stage;
    private readonly CandyBoardItemSwapDetector detector;
    private readonly Node sheet;
    private readonly SquareGroupBlockView blocks;

    /// <param name="space">The space that the largest area may fill.</param>
    /// <param name="areas">Moves the view between the areas, if there are several.</param>
    public BoardView(Level level, Stage stage, BurstLibrary bursts, Vector2 space, BoardAreas? areas = null)
    {
        this.level = level;
        this.stage = stage;
        Name = "Board";
        detector = new(level);

        var columns = level.Board.BoardBaseAreas.Max(area => area.Columns);
        var rows = level.Board.BoardBaseAreas.Max(area => area.Rows);
        var machineRows = IsGeneratorOffsetExists(rows) ? 1 : 0;
        var square = BoardPlan.Fit(Math.Max(columns, MinSquares), Math.Max(rows + machineRows, MinSquares), space).Square;
        Plan = new(level.Board.Width, level.Board.Height, square);
        Size = new Vector2(columns, rows) * square;
        Pivot = new(0.5f, 0.5f - machineRows * MachineShift / rows);

        sheet = new Node { Size = Plan.Size, Pivot = new(0, 1), Place = new(0, Height) };
        var mask = areas is not null && level.Board.IsMultipleBoard ? new MultiBoardMaskHandler(level, areas, sheet, Plan, Size) : null;
        Add(mask ?? sheet);

        Sets = new(stage.Gallery);
        var pictures = new BoardPictures(stage.Gallery) { Sets = Sets, HasDoublePropellers = level.PowerUps.CheckDoublePropellerActive };
        blocks = new SquareGroupBlockView(level, Plan, pictures, BlockLayout.Read(stage.Gallery.ReadText(BlockLayout.File)));
        var brush = new BoardBrush(Plan, pictures, blocks, level.Clock);

        sheet.Add(new Match3CandyPoolManager(level, brush));
        var ground = BoardAtRest.AddLayers(sheet, level, brush, stage.Lettering);
        sheet.Add(new GameSpawnGeneratView(level, brush, stage));
        sheet.Add(new RainbowThreads(level, brush));
        sheet.Add(new BoardMarks(level, brush));
        sheet.Add(new BoardSparks(level, this, stage, bursts));
        (mask?.Sky ?? sheet).Add(new BoardSky(level, brush));

        Sets.Changed += () =>
        {
            pictures.Forget();
            ground.Redraw();
            level.Hints.Reset();
        };

        stage.Resized += FitPixels;
        Life.AtEnd(() => stage.Resized -= FitPixels);
        FitPixels();
    }

    /// <summary>Returns the middle of a square on the surface.</summary>
    public Vector2 SurfaceOf(double x, double y) => sheet.ToSurface(Plan.PointOf(x, y));

    /// <summary>Returns the place on the surface at which a collected piece starts.</summary>
    public Vector2 SurfaceOf(GoalFlight flight)
    {
        var (x, y) = flight.Giver is { } giver ? blocks.PlaceOfLost(giver.Block, giver.PartsLeft) : flight.Place;
        return SurfaceOf(x, y);
    }

    public Vector2 SquarePositionToRealGlobalPosition(MyBoardItemSquarePosition pos) => SurfaceOf(pos.SquareCol, pos.SquareRow);

    protected override void PressBegins(Touch touch)
    {
        var (x, y) = SquareUnder(touch);
        detector.Press(x, y);
        if (level.Controls.SelectedPos is not null) stage.Sound("CandyTouch");
    }

    protected override void PressMoves(Touch touch)
    {
        var (x, y) = SquareUnder(touch);
        detector.Drag(x, y);
    }

    protected override void PressEnds(Touch touch)
    {
        var (x, y) = SquareUnder(touch);
        detector.Release(x, y);
    }

    protected override void PressBreaks() => detector.Cancel();

    /// <summary>On a high board, machines above the upper edge need another row.</summary>
    private bool IsGeneratorOffsetExists(int rows) => rows >= 7 && level.Board.GetAllSquares.Any(
        square => square is { IsSpawnZone: true, SpawnPatternType.IsGenerator: true } && square.Pos.SquareRow >= rows - 1);

    // The side of a square is a whole number of pixels, so that neighbours meet without a seam and all sweets are equally sharp.
    private void FitPixels()
    {
        var square = Plan.Square * stage.PixelsPerUnit;
        Scale = MathF.Floor(square + 0.01f) / square;
    }

    private (double X, double Y) SquareUnder(Touch touch) => Plan.SquareAt(sheet.ToLocal(touch.Place));
}
