using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>Applies the tool in hand to presses and drags on the board. A whole drag is one step to undo.</summary>
public sealed class EditorSelectionManager(LevelEditorManager editor)
{
    private const double DoubleTapTime = 0.5;

    public Square? Hovered { get; private set; }

    /// <summary>The corners of the rectangle that is being drawn.</summary>
    public (Square From, Square To)? Rectangle
    {
        get;
        private set
        {
            field = value;
            RectangleChanged?.Invoke();
        }
    }

    /// <summary>Whether the press began with the left button.</summary>
    public bool IsLeft { get; private set; }

    /// <summary>The tool in hand. A rope goes to the side of the square that is nearest to the mouse.</summary>
    public Match3ToolData? Tool => Tools.CurrentTool?.AtEdge(nearestEdge);

    /// <summary>Whether presses choose the squares that are lit in the chosen lesson step.</summary>
    public bool IsTeaching => Tools.Section == EditorSection.Lesson && Tools.ChosenStep >= 0
        && Tools.ChosenStep < editor.Level.tutorialBaseData.Count;

    public event Action? HoverChanged;

    public event Action? RectangleChanged;

    public event Action<IReadOnlyList<Square>>? Refused;

    private MyEditorInputController Tools => editor.Tools;

    /// <summary>The squares on which this stroke of the eraser has removed a block. The rest of the stroke leaves them alone.</summary>
    private readonly HashSet<Square> uncovered = [];

    /// <summary>Identifies the current press or drag, so that all its edits are one step to undo.</summary>
    private object? stroke;

    private Square? lastSquare;
    private int nearestEdge = -1;
    private (Square At, double Time) clickTime = (default, double.NegativeInfinity);

    public void Hover((double X, double Y)? point)
    {
        var before = (Hovered, nearestEdge);
        Hovered = point is { } there && editor.Level.Contains(SquareOf(there)) ? SquareOf(there) : null;

        // A drag keeps the edge at which it began.
        if (stroke is null && point is { } mouse && Hovered is { } square)
            nearestEdge = Match3ToolData.LocalPointToEdge(mouse.X - square.SquareCol, mouse.Y - square.SquareRow);
        if (before != (Hovered, nearestEdge)) HoverChanged?.Invoke();
    }

    public void Press((double X, double Y) point, bool isLeft)
    {
        Cancel();
        Hover(point);
        if (Hovered is not { } at) return;
        stroke = new();
        lastSquare = at;
        IsLeft = isLeft;
        editor.Bench.Do(() => Begin(at), stroke);
    }

    /// <param name="point">The position of the mouse; null outside the view. When the mouse comes back, the drag starts afresh
    /// there.</param>
    public void Drag((double X, double Y)? point)
    {
        if (point is not { } there)
        {
            lastSquare = null;
            return;
        }

        var at = SquareOf(there);

        // A rectangle is clamped to the board, while a brush works only under the mouse.
        if (Rectangle is not null)
            at = new(Math.Clamp(at.SquareCol, 0, editor.Level.boardWidth - 1), Math.Clamp(at.SquareRow, 0, editor.Level.boardHeight - 1));
        if (stroke is null || at == lastSquare) return;

        var from = lastSquare ?? at;
        lastSquare = at;
        if (Rectangle is { } rectangle)
        {
            Rectangle = (rectangle.From, at);
            return;
        }

        // Fills the gaps that a fast drag leaves between two positions of the mouse.
        var steps = Math.Max(1, from.SingleDistanceTo(at));
        var path = Enumerable.Range(1, steps).Select(step => from + Square.PosFromVector2(
            (at - from).SquareCol * step / (double)steps, (at - from).SquareRow * step / (double)steps));
        var squares = path.Where(editor.Level.Contains).ToList();
        if (squares.Count > 0) editor.Bench.Do(() => UseTool(squares, isFirst: false), stroke);
    }

    public void Release()
    {
        if (Rectangle is not null) editor.Bench.Do(AplyData);
        Cancel();
    }

    public void Cancel()
    {
        stroke = null;
        Rectangle = null;
    }

    /// <summary>The tool and the squares for the drawn rectangle. Collectors and lines take its shape.</summary>
    public (Match3ToolData Tool, List<Square> Squares)? Drawn()
    {
        if (Tool is not { } tool || Rectangle is not { } rectangle) return null;
        var (from, to) = rectangle;
        var block = tool.Block;
        var isPortal = tool.IsSingle && block is null;
        var isLine = block is { IsLine: true };
        var isCollector = block is { Target: not Match3TargetItemEnum.None };
        if (!IsLeft || from == to || !(isPortal || isLine || isCollector))
            return (tool, [.. BoardSquareFinder.GetSquaresBetween(from, to).OrderBy(LevelBlocks.ReadingPlace)]);

        // A portal is placed where the drag has ended.
        if (block is null) return (tool, [to]);

        var (across, up) = to - from;
        if (block.IsLine)
        {
            var line = block with { Direction = DirectionOf(across, up), Length = from.SingleDistanceTo(to) + 1 };
            return (Match3ToolData.NewSquareGroupBlock(line), [from]);
        }
        var topLeft = new Square(Math.Min(from.SquareCol, to.SquareCol), Math.Max(from.SquareRow, to.SquareRow));
        var collector = block with { Reach = new(Math.Abs(across), -Math.Abs(up)) };
        return (Match3ToolData.NewSquareGroupBlock(collector), [topLeft]);
    }

    private static BlockDirection DirectionOf(int across, int up)
    {
        if (Math.Abs(across) > Math.Abs(up)) return across < 0 ? BlockDirection.Left : BlockDirection.Right;
        return up < 0 ? BlockDirection.Down : BlockDirection.Up;
    }

    private static Square SquareOf((double X, double Y) point) => MyBoardManager.RealPositionToSquarePosition(point.X, point.Y);

    private void Begin(Square at)
    {
        if (Tools.Pick is { } pick)
        {
            Tools.OffAllModes();
            Cancel();
            if (!IsLeft) return;

            // Keeps asking until a square is pressed that fits.
            var isAccepted = pick.Take(at);
            if (!isAccepted) Tools.Pick = pick;
        }
        else if (Tools.CurrentActionMode == EditorActionMod.Pan) Cancel();
        else if (Tools.CurrentActionMode == EditorActionMod.Swap) Swap(at);
        else if (Tools.CurrentActionMode == EditorActionMod.Eraser || IsTeaching) UseTool([at], isFirst: true);
        else if (Tools.CurrentTool is null || Tools.CurrentActionMode == EditorActionMod.Choose) Choose(at);
        else if (Tools.CurrentActionMode == EditorActionMod.Rectangle) Rectangle = (at, at);
        else UseTool([at], isFirst: true);
    }

    private void Choose(Square at)
    {
        Cancel();
        DoubleTapDetectNow(at);
        Tools.Chosen = IsLeft ? LevelBlocks.At(editor.Level, at)?.At ?? at : null;
        Tools.Tab = EditorTab.Chosen;
    }

    /// <summary>After a double click, opens the palette of the thing there. Nothing is erased.</summary>
    private void DoubleTapDetectNow(Square at)
    {
        var now = editor.App.Game.Clocks.Real.Now;
        if (clickTime.At == at && now - clickTime.Time < DoubleTapTime) Tools.ExecuteGlobalEraserGlobal(editor.Level, at);
        clickTime = (at, now);
    }

    private void Swap(Square at)
    {
        Cancel();
        if (editor.Level.SquareAt(at) is null) return;
        var swapFrom = Tools.SwapFrom;
        Tools.SwapFrom = null;
        if (!IsLeft) return;
        var pressed = LevelBlocks.At(editor.Level, at) is { IsSwappedWithSquare: true } block ? block.At : at;
        if (swapFrom is null)
        {
            Tools.SwapFrom = pressed;
            return;
        }
        var isSwapped = editor.Edit(board => board.SwapTheseSquares(swapFrom.Value, pressed), at);
        if (!isSwapped) Refused?.Invoke([at]);
    }

    // Only the first square reports a refusal. The rest of a stroke silently skips squares that it can't paint.
    private void UseTool(List<Square> squares, bool isFirst)
    {
        var adds = IsLeft && Tools.CurrentActionMode != EditorActionMod.Remove;
        if (Tools.CurrentActionMode == EditorActionMod.Eraser) Erase(squares, isFirst);
        else if (IsTeaching) editor.Edit(board => Light(board.Level.tutorialBaseData[Tools.ChosenStep], squares, adds));
        else if (Tool is { } tool && (isFirst || !tool.IsSingle || !adds)) Paint(tool, squares, adds, isFirst);
    }

    private void Erase(List<Square> squares, bool isFirst)
    {
        if (isFirst) uncovered.Clear();
        var squaresToErase = new List<Square>();
        foreach (var at in squares)
        {
            if (uncovered.Contains(at)) continue;
            squaresToErase.Add(at);
            Tools.RememberErased(editor.Level, at);
            if (LevelBlocks.At(editor.Level, at) is { } block) uncovered.UnionWith(block.Squares());
        }
        Apply(board => board.ApplyToAll(squaresToErase, board.ExecuteGlobalEraserGlobal), squares, isFirst);
    }

    private static void Light(TutorialBaseData step, List<Square> squares, bool isLit)
    {
        if (!isLit)
        {
            step.positions.RemoveAll(place => squares.Contains(new(place.x, place.y)));
            return;
        }
        foreach (var (x, y) in squares.Where(at => !step.positions.Exists(place => new Square(place.x, place.y) == at)))
            step.positions.Add(new() { x = x, y = y });
    }

    /// <summary>Paints the drawn rectangle.</summary>
    private void AplyData()
    {
        if (Drawn() is { } drawn) Paint(drawn.Tool, drawn.Squares, IsLeft, isFirst: true);
    }

    private void Paint(Match3ToolData tool, List<Square> squares, bool adds, bool isFirst)
    {
        var aimedAt = adds && tool.Block is { } block ? (block with { At = squares[0] }).Squares() : squares;
        var isPainted = Apply(board => tool.ApplyTool(board, squares, adds), aimedAt, isFirst);
        if (!isPainted || !adds) return;

        // Prepares what the designer will set next: the figures of the block, or the other end of the portal.
        if (tool.Block is { IsHidden: false })
        {
            Tools.Chosen = squares[0];
            Tools.Tab = EditorTab.Chosen;
        }
        if (tool.Action is EditorActionSelection.InPortal or EditorActionSelection.OutPortal)
            Tools.SetCurrentTool(Tools.Section, OtherEndOf(tool));
        if (tool.IsSingle) Cancel();
    }

    /// <summary>
    /// The tool for this portal's other end. If that exists already, the tool is for the first portal that lacks such an end.
    /// </summary>
    private Match3ToolData OtherEndOf(Match3ToolData end)
    {
        var pair = editor.Level.candyPortalData.ElementAtOrDefault(end.CandyPortalIndex - 1);
        return new(end.Action == EditorActionSelection.InPortal ? EditorActionSelection.OutPortal : EditorActionSelection.InPortal)
        {
            CandyPortalIndex = pair is { Entry: null } or { Exit: null } ? end.CandyPortalIndex : 0,
        };
    }

    private bool Apply(Action<CandyBoard> change, IReadOnlyList<Square> squares, bool reportsRefusal)
    {
        if (!reportsRefusal)
        {
            var refusal = editor.Edited.Edit(change, editor.Bench.Gesture);
            return refusal is null;
        }
        var isApplied = editor.Edit(change, squares[0]);
        if (!isApplied) Refused?.Invoke(squares);
        return isApplied;
    }
}
