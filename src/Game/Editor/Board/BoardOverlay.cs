/*
 * Draws over the board in two ways: child nodes such as rulers, tags, tip, ghost and previews stay
 * until they are replaced, while frames, fills and portal lines are painted afresh by Paint. Show
 * reads the level and the tools, works out the chosen squares, and ends in ShowHover, which does
 * the same for the mouse. The hand's events also lead to ShowHover and PrepareLayerData. These
 * methods leave square lists and times in fields, and Paint compares the times with the clock to
 * animate. Coordinates go through the board's PointOf, where whole numbers are middles of squares
 * and rows count upwards.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>
/// Everything drawn over the edited board: frames, the tool in hand, lines between portals, and the numbers of rows and columns.
/// </summary>
internal sealed class BoardOverlay : Node
{
    /// <summary>The distance between the edge of a frame's picture and the line in it.</summary>
    private const float Rim = 7;
    /// <summary>
    /// How long a refused frame shakes and undone squares stay lit.
    /// </summary>
    private const double FlashTime = 0.45;
    private const double GlideTime = 0.25;
    /// <summary>
    /// Caps the undone squares kept for the flash and the places used for a rectangle's preview, so
    /// that a huge area doesn't create a node for each square.
    /// </summary>
    private const int MaxMarkedSquares = 300;

    private static readonly Colour PortalInk = Colour.Of("#d98bf0d0");
    private static readonly Colour SwapInk = Colour.Of("#ff000070");

    private readonly LevelEditorManager editor;
    private readonly EditorBoardView board;
    private readonly Bench bench;
    private readonly Node rulers;
    private readonly Sprite cursor;
    private readonly Row columnTag;
    private readonly Row rowTag;
    private readonly BoardTip tip;

    /// <summary>The translucent thing at the mouse, which a press would paint.</summary>
    private Node? ghost;

    private Node? lesson;
    private Node? rectanglePreview;
    private (Square From, Square To)? previewedRectangle;
    /// <summary>
    /// The three MadeFor fields hold the values from which the ghost, rulers and lesson were last
    /// built. They are tuples boxed as objects, so they must be compared with Equals; == would
    /// compare references and rebuild each time. They start as null, which equals no tuple, so the
    /// first call builds.
    /// </summary>
    private object? ghostMadeFor;
    private object? rulersMadeFor;
    private object? lessonMadeFor;
    private IReadOnlyList<Square> chosen = [];
    private IReadOnlyList<Square> hovered = [];
    /// <summary>
    /// The previous choice and the time it was replaced, from which the frame glides. The empty
    /// start value means that the first choice appears without a glide.
    /// </summary>
    private (IReadOnlyList<Square> Squares, double Time) chosenBefore = ([], 0);
    private (IReadOnlyList<Square> Squares, double Time) refused = ([], 0);
    private (IReadOnlyList<Square> Squares, double Time) undone = ([], 0);

    public BoardOverlay(LevelEditorManager editor, EditorBoardView board)
    {
        this.editor = editor;
        this.board = board;
        bench = editor.Bench;
        rulers = Add(new Node());
        tip = Add(new BoardTip(editor, board) { Order = 3 });
        columnTag = Add(NewTag());
        rowTag = Add(NewTag());
        cursor = Add(new Sprite(bench.Art("IconPaint")) { Size = new(40), IsVisible = false, Order = 2 });
        board.Hand.HoverChanged += ShowHover;
        board.Hand.RectangleChanged += PrepareLayerData;
        board.Hand.Refused += squares => refused = (squares, Clock.Now);
        editor.Undone += squares => undone = ([.. squares.Take(MaxMarkedSquares)], Clock.Now);

        Row NewTag() => new(Gap.None, bench.Say("", Bench.Small, BenchInk.Ground)) { Fill = BenchInk.Gold, Corner = 8, Size = new(36, 28) };
    }

    public void Show()
    {
        var level = editor.Level;
        var tools = editor.Tools;
        // A step number outside the lesson gives null, and then no preview is shown.
        var step = tools.Section == EditorSection.Lesson ? level.tutorialBaseData.ElementAtOrDefault(tools.ChosenStep) : null;
        var before = chosen;
        // A square chosen in the Chosen tab loses its frame while a lesson step is shown. The
        // first square of a swap goes before both.
        var chosenInTab = tools.Tab == EditorTab.Chosen && step is null ? tools.Chosen : null;
        chosen = (tools.SwapFrom ?? chosenInTab) is { } at ? SquaresAt(at) : [];
        // Compares square by square, because SquaresAt can return a new list for the same choice.
        // Otherwise, each call of Show would restart the glide.
        if (IsOnStage && !chosen.SequenceEqual(before)) chosenBefore = (before, Clock.Now);

        object rulersNow = (board.Plan, board.Origin);
        if (!rulersNow.Equals(rulersMadeFor))
        {
            rulersMadeFor = rulersNow;
            SetAllMiniTexts();
        }

        object lessonNow = (step, board.Plan, board.Origin);
        if (!lessonNow.Equals(lessonMadeFor))
        {
            lessonMadeFor = lessonNow;
            lesson?.Remove();
            lesson = step is null ? null : Add(new LessonPreview(editor, board, step) { Order = -1 });
        }

        // Needed even if the mouse hasn't moved, because the level, the tool or the size of the
        // squares under it may have changed.
        ShowHover();
    }

    /// <summary>Shows the tool's icon beside the mouse.</summary>
    public void ShowHand(Vector2? point)
    {
        cursor.IsVisible = point is not null && (editor.Tools.CurrentActionMode != EditorActionMod.Choose || editor.Tools.Pick is not null);
        cursor.Place = (point ?? default) + new Vector2(26, -18);
    }

    protected override void Paint(Painter painter)
    {
        // What is painted later lies on top, so the frames cover the portal lines and the swap
        // fill.
        if (editor.Tools.DrawnOpacityOf(CandyLayer.MetaEnter) > 0) PaintPortals(painter);
        if (editor.Tools.SwapFrom is not null) FillSquares(painter, SwapInk, chosen);

        Frame(painter, "Hover", hovered);
        // Two opposite corners are enough, because BoundsOf takes the smallest and largest column
        // and row.
        if (board.Hand.Rectangle is { } rectangle) Frame(painter, "Chosen", [rectangle.From, rectangle.To]);
        else Frame(painter, "Chosen", chosen, comesFrom: chosenBefore.Squares);

        var timeSinceRefusal = Clock.Now - refused.Time;
        // The sine makes two full swings within FlashTime, up to 7 to each side. After an eighth
        // of the time it is sin(π/2) = 1, so the frame stands 7 to the right.
        if (timeSinceRefusal < FlashTime)
            Frame(painter, "Refused", refused.Squares, shake: 7 * (float)Math.Sin(timeSinceRefusal / FlashTime * 4 * Math.PI));

        // Falls from 1 to 0 within FlashTime and is negative afterwards, which ends the flash.
        // Halfway through, the white has an opacity of 0.3.
        var light = (float)(1 - (Clock.Now - undone.Time) / FlashTime);
        if (light > 0) FillSquares(painter, Colour.White.Fade(0.6f * light), undone.Squares);
    }

    private void PaintPortals(Painter painter)
    {
        foreach (var portal in editor.Level.candyPortalData)
        {
            // An unfinished portal gets a red frame. While portals are edited, its line leads to the mouse.
            var mouse = editor.Tools.Section == EditorSection.Portals ? board.Hand.Hovered : null;
            // With one end set, the mouse stands in for the other. Outside the portal section
            // mouse is null, so an unfinished portal has no line.
            if ((portal.Entry ?? mouse) is { } entry && (portal.Exit ?? mouse) is { } exit) LineBetweenObjects(painter, entry, exit);
            var isUnfinished = portal.Entry is null || portal.Exit is null;
            if (isUnfinished && (portal.Entry ?? portal.Exit) is { } end) Frame(painter, "Refused", [end]);
        }
    }

    private void FillSquares(Painter painter, Colour colour, IReadOnlyList<Square> squares)
    {
        foreach (var (x, y) in squares)
            painter.DrawBox(colour, board.PointOf(x - 0.5, y + 0.5), new(board.Plan.Square), 8);
    }

    /// <summary>
    /// A square covered by a block gives all squares of that block. A place outside the level gives
    /// an empty list, which callers must expect.
    /// </summary>
    private IReadOnlyList<Square> SquaresAt(Square at) =>
        LevelBlocks.At(editor.Level, at)?.Squares() ?? (editor.Level.Contains(at) ? [at] : []);

    /// <summary>
    /// The upper left and lower right corners around the squares. The top edge comes from the
    /// largest row: columns 3 to 4 and rows 5 to 6 give (2.5, 6.5) and (4.5, 4.5). The list mustn't
    /// be empty, because Min and Max would throw.
    /// </summary>
    private (Vector2 Corner, Vector2 Far) BoundsOf(IReadOnlyList<Square> squares) => (
        board.PointOf(squares.Min(at => at.SquareCol) - 0.5, squares.Max(at => at.SquareRow) + 0.5),
        board.PointOf(squares.Max(at => at.SquareCol) + 0.5, squares.Min(at => at.SquareRow) - 0.5));

    private void Frame(
        Painter painter, string mark, IReadOnlyList<Square> squares, float shake = 0, IReadOnlyList<Square>? comesFrom = null)
    {
        if (squares.Count == 0) return;
        var (corner, far) = BoundsOf(squares);

        // The frame glides here from the squares that were chosen before.
        var progress = (Clock.Now - chosenBefore.Time) / GlideTime;
        // Moves both corners, so the frame also changes its size on the way. At half of GlideTime,
        // QuadOut gives 0.75, and a quarter of the distance remains.
        if (comesFrom?.Count > 0 && progress < 1)
        {
            var start = BoundsOf(comesFrom);
            var remaining = 1 - (float)AutoEase.QuadOut(progress);
            corner = Vector2.Lerp(corner, start.Corner, remaining);
            far = Vector2.Lerp(far, start.Far, remaining);
        }
        // The picture reaches Rim beyond the squares on each side, so that its line lies on their
        // edge. The shake shifts the corner but not the size.
        painter.DrawPanel(bench.Art($"Mark{mark}"), corner - new Vector2(Rim - shake, Rim), far - corner + new Vector2(2 * Rim));
    }

    private void LineBetweenObjects(Painter painter, Square entry, Square exit)
    {
        var from = board.PointOf(entry.SquareCol, entry.SquareRow - 0.3);
        var to = board.PointOf(exit.SquareCol, exit.SquareRow + 0.3);
        painter.DrawLine(PortalInk, from, to, 4);
        // The arrow needs two units of time for each run. At time 0 it is halfway, and at time 1
        // it starts again at the entry.
        var arrow = Vector2.Lerp(from, to, (float)((Clock.Now / 2 + 0.5) % 1));
        painter.Draw(bench.Art("IconPlay"), arrow.X, arrow.Y, 26, 26,
            turn: -float.RadiansToDegrees(MathF.Atan2(to.Y - from.Y, to.X - from.X)));
    }

    private void ShowHover()
    {
        var at = board.Hand.Hovered;
        var tools = editor.Tools;

        // A rectangle has a preview of its own.
        var hasGhost = board.Hand.Rectangle is null
            && tools is { CurrentActionMode: EditorActionMod.Paint or EditorActionMod.Rectangle, Pick: null };
        // Without a ghost the tool is null too, so the frame below follows the level's own block
        // or square rather than the block in hand.
        var tool = hasGhost ? board.Hand.Tool : null;
        cursor.Picture = bench.Art(tools.Pick is null ? $"Icon{tools.CurrentActionMode}" : "IconPick");
        hovered = SquaresToFrame(at, tool);
        tip.Show(hovered.Count > 0 ? BoundsOf(hovered) : null);

        // The origin isn't part of the key, because the ghost is placed anew below. Moving the
        // mouse therefore moves the ghost without rebuilding it.
        object ghostNow = (tool, board.Plan.Square);
        if (!ghostNow.Equals(ghostMadeFor))
        {
            ghostMadeFor = ghostNow;
            ghost?.Remove();
            var size = SideOf(tool);
            ghost = tool is null ? null : Add(tool.Block is { } held ? editor.Pictures.Of(held, size) : editor.Pictures.Of(tool, size));
            ghost?.Opacity = 0.7f;
        }

        columnTag.IsVisible = at is not null;
        rowTag.IsVisible = at is not null;
        ghost?.IsVisible = at is not null;
        // Returns after the visibility is set, so that the tags and the ghost vanish when the
        // mouse leaves.
        if (at is not { } square) return;
        if (hovered.Count > 0)
        {
            // A piece that isn't a block lies on the single square under the mouse, even if the
            // frame surrounds a whole block there.
            IReadOnlyList<Square> squaresToPaint = tool?.Block is null ? [square] : hovered;
            var (corner, far) = BoundsOf(squaresToPaint);
            ghost?.Place = (corner + far) / 2;
        }
        ShowNumber(columnTag, square.SquareCol, isColumn: true);
        ShowNumber(rowTag, square.SquareRow, isColumn: false);
    }

    /// <summary>The squares that the block in hand would cover. Without one, those of the block or single square under the mouse.</summary>
    private IReadOnlyList<Square> SquaresToFrame(Square? mouse, Match3ToolData? tool)
    {
        if (mouse is not { } at) return [];
        return tool?.Block is { } block ? (block with { At = at }).Squares() : SquaresAt(at);
    }

    private void ShowNumber(Row tag, int line, bool isColumn)
    {
        // Covers the ruler's number for the same line, or stands alone where the ruler skips that
        // number.
        tag.Place = RulerPlace(line, isColumn);
        ((Label)tag.Children[0]).Text = $"{line}";
    }

    /// <summary>Previews what the rectangle will paint when the button is released.</summary>
    private void PrepareLayerData()
    {
        // Building the preview is costly, so nothing happens until the rectangle really changes.
        if (previewedRectangle == board.Hand.Rectangle) return;
        previewedRectangle = board.Hand.Rectangle;
        CancelPrepareLayerData();
        // Hides the ghost when a rectangle begins and brings it back when it ends.
        ShowHover();
        if (!board.Hand.IsLeft || board.Hand.Drawn() is not { } drawn) return;
        var (tool, squares) = drawn;
        rectanglePreview = Add(new Node { Opacity = 0.7f, Order = -1 });
        // Shape tools are also previewed where the level has no square; other tools skip such
        // places. The cap counts what is left after that.
        if (tool.Block is { } block) PrepareBlocks(rectanglePreview, block, squares);
        else
            foreach (var (x, y) in squares.Where(at => tool.Action == EditorActionSelection.Shape || IsThere(at)).Take(MaxMarkedSquares))
                rectanglePreview.Add(editor.Pictures.Of(tool, SideOf(tool))).Place = board.PointOf(x, y);
    }

    // Skips blocks that would overlap earlier ones, as painting does.
    private void PrepareBlocks(Node into, PlacedBlock block, List<Square> places)
    {
        // Hidden and visible blocks may overlap each other, so just those of the same sort count
        // as taken.
        var taken = LevelBlocks.Of(editor.Level).Where(other => other.IsHidden == block.IsHidden).SelectMany(other => other.Squares())
            .ToHashSet();
        foreach (var squares in places.Take(MaxMarkedSquares).Select(at => (block with { At = at }).Squares()))
        {
            // For a block two squares wide and places in columns 0, 1 and 2, in that order, the
            // one at 1 is skipped because it overlaps the first, and the one at 2 fits again.
            if (squares.Count == 0 || !squares.All(IsThere) || taken.Overlaps(squares)) continue;
            taken.UnionWith(squares);
            var (corner, far) = BoundsOf(squares);
            into.Add(editor.Pictures.Of(block, board.Plan.Square)).Place = (corner + far) / 2;
        }
    }

    private bool IsThere(Square at) => editor.Level.SquareAt(at) is not null;

    private void CancelPrepareLayerData()
    {
        rectanglePreview?.Remove();
        rectanglePreview = null;
    }

    // The actions that follow BlockType in the enum paint marks, which are smaller than pieces.
    private float SideOf(Match3ToolData? tool) => board.Plan.Square * (tool?.Action > EditorActionSelection.BlockType ? 0.6f : 1);

    /// <summary>Writes the numbers of the columns and rows beside the board.</summary>
    private void SetAllMiniTexts()
    {
        // Copies the list first, because Remove changes the children during the loop.
        foreach (var old in rulers.Children.ToList()) old.Remove();
        // Numbers on squares smaller than 30 would run into each other, so just 0, 5, 10 and so on
        // are written.
        var step = board.Plan.Square < 30 ? 5 : 1;
        foreach (var (count, isColumn) in new[] { (board.Plan.Columns, true), (board.Plan.Rows, false) })
            for (var line = 0; line < count; line += step)
            {
                var number = rulers.Add(bench.Caption($"{line}"));
                number.Place = RulerPlace(line, isColumn);
                number.Outline = BenchInk.Ground;
                number.OutlineWidth = 6;
            }
    }

    // The numbers stay in sight when the edge of the board is moved out of the view.
    private Vector2 RulerPlace(int line, bool isColumn)
    {
        var corner = board.PointOf(-0.5, -0.5);
        // One of the two coordinates is used below, so the same number can serve as column and
        // row.
        var point = board.PointOf(line, line);
        var gap = 22 + board.Plan.Square * 0.4f;
        // For squares of 50 the gap is 42. If the board's left edge is at 30, the row numbers
        // would be at -12, so they stay at 22.
        return isColumn ? new(point.X, Math.Min(corner.Y + gap, board.Height - 18)) : new(Math.Max(corner.X - gap, 22), point.Y);
    }
}
