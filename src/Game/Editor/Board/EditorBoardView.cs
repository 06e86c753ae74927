using System.Numerics;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The view of the edited board. It can be moved and zoomed, and passes mouse input on to the tool in hand.</summary>
public sealed class EditorBoardView : Control, IBoardControl
{
    private const float MaxFittingSquare = 92;
    private const float MaxSquare = 156;
    private const double DoubleClickTime = 0.4;
    private const float DoubleClickDistance = 6;

    /// <summary>Space for the numbers of rows and columns, for badges, and for the names of areas.</summary>
    private Vector2 Margin => new(170, editor.Level.multiBoardBase.Count > 0 ? 172 : 124);

    public BoardPlan Plan { get; private set; }

    /// <summary>The position of the board's upper left corner.</summary>
    public Vector2 Origin { get; private set; }

    /// <summary>The scale of the board. At 1, the whole board fits into the view.</summary>
    public float Zoom { get; private set; } = 1;

    public EditorSelectionManager Hand { get; }

    /// <summary>Belts that lead nowhere.</summary>
    public IReadOnlyList<Square> LooseBelts => looseBelts;

    private readonly LevelEditorManager editor;
    private readonly Stage stage;
    private readonly Node pictures;
    private readonly BoardChanges changes;
    private readonly BoardOverlay overlay;
    private List<Square> looseBelts = [];
    private object? picturesMadeFor;
    private EditorLevel? openLevel;
    private Vector2 shift;
    private Vector2 lastPlace;
    private PointerButton heldButton;
    private (Vector2 Place, double Time) lastPressOutside = (default, double.NegativeInfinity);

    public EditorBoardView(LevelEditorManager editor)
    {
        this.editor = editor;
        stage = editor.App.Ui.Stage;
        Name = "Board";
        HidesOverflow = true;
        Hand = new(editor);
        pictures = Add(new Node { Pivot = TopLeft });
        changes = Add(new BoardChanges(editor, this));
        overlay = Add(new BoardOverlay(editor, this));
        stage.Resized += Show;
        editor.App.Ui.Input.Pointed += Follow;
        Life.AtEnd(() =>
        {
            stage.Resized -= Show;
            editor.App.Ui.Input.Pointed -= Follow;
        });
    }

    public Vector2 PointOf(double x, double y) => Origin + Plan.PointOf(x, y);

    public Vector2 SurfaceOf(double x, double y) => ToSurface(PointOf(x, y));

    /// <summary>Zooms by a factor.</summary>
    /// <param name="about">The point of the view that stays in place.</param>
    public void OnChangeZoomValue(float times, Vector2? about = null)
    {
        var oldSquare = Plan.Square;
        var point = (about ?? Size / 2) - Size / 2;
        Zoom = Math.Clamp(Zoom * times, 0.4f, MaxSquare / FittingSquare);
        shift = point + (shift - point) * WholePixels(FittingSquare * Zoom) / oldSquare;
    }

    public void ResetToDefaultPos()
    {
        Zoom = 1;
        shift = default;
    }

    /// <summary>Updates the view after a change of the level, the position, the zoom or the visible layers.</summary>
    public void Show()
    {
        // During a test play, the stage is not wide, and the editor is hidden.
        if (!stage.IsWide) return;
        var level = editor.Level;
        if (openLevel != editor.Edited) ResetToDefaultPos();
        openLevel = editor.Edited;

        Plan = new(level.boardWidth, level.boardHeight, WholePixels(FittingSquare * Zoom));
        shift = Vector2.Clamp(shift, -Plan.Size / 2 - Size / 4, Plan.Size / 2 + Size / 4);
        var origin = (Size - Plan.Size) / 2 + shift - new Vector2(0, 8);
        Origin = Vector2.Round(origin * stage.PixelsPerUnit) / stage.PixelsPerUnit;
        ShowLayers();
        changes.Show();
        overlay.Show();
    }

    protected override void PressBegins(Touch touch) => Begin(PointerButton.Left, touch.Place);

    protected override void PressMoves(Touch touch) => Drag(touch.Place);

    protected override void PressEnds(Touch touch) => End(touch.Place);

    protected override void PressBreaks()
    {
        heldButton = PointerButton.None;
        Hand.Cancel();
    }

    protected override bool Take(Wheel wheel)
    {
        editor.Bench.Do(() => OnChangeZoomValue(MathF.Pow(1.15f, -wheel.Turn.Y), ToLocal(wheel.Place)));
        return true;
    }

    // There is a picture for each opacity in use, with all layers that are at least that opaque.
    // The opacities always begin with 100, which keeps the bare squares opaque, and end with 0, which needs no picture.
    private void ShowLayers()
    {
        var level = editor.Level;
        var tools = editor.Tools;
        // Grid, the first value, stands for all layers.
        var layers = Enum.GetValues<CandyLayer>()[1..];
        int[] opacities = [.. layers.Select(tools.DrawnOpacityOf).Append(100).Append(0).Distinct().OrderDescending()];
        var sets = opacities[..^1].Select(opacity => Array.FindAll(layers, layer => tools.DrawnOpacityOf(layer) >= opacity)).ToList();
        object picturesNow = (level, Plan, string.Join('|', sets.Select(set => string.Join(' ', set))));
        if (!picturesNow.Equals(picturesMadeFor))
        {
            picturesMadeFor = picturesNow;
            foreach (var old in pictures.Children.ToList()) old.Remove();
            // Only the last picture has all visible layers, so its list of loose belts is the one that stays.
            foreach (var set in sets)
            {
                var visiblePart = set.Length == layers.Length ? level : level.Only(set.Contains);
                var holder = pictures.Add(new Node { Pivot = TopLeft, IsStill = true });
                holder.Add(editor.Pictures.Marked(visiblePart, Plan, out looseBelts));
            }
        }

        // A picture's layers are also in all later pictures, so it adds only the opacity that those lack.
        foreach (var (i, holder) in pictures.Children.Index())
        {
            holder.Size = Size;
            holder.Children[0].Place = Origin;
            var opacityOfLater = opacities[i + 1];
            holder.Opacity = (opacities[i] - opacityOfLater) / (100f - opacityOfLater);
        }
    }

    private float FittingSquare => Math.Min(MaxFittingSquare, Math.Min(
        (Width - Margin.X) / editor.Level.boardWidth, (Height - Margin.Y) / editor.Level.boardHeight));

    private bool IsPanning => heldButton == PointerButton.Middle
        || editor.Tools is { CurrentActionMode: EditorActionMod.Pan, Pick: null };

    // Rounds down to an even number of whole pixels. The frame is made of half squares, and would have seams otherwise.
    private float WholePixels(float square) => 2 * Math.Max(1, MathF.Floor(square * stage.PixelsPerUnit / 2)) / stage.PixelsPerUnit;

    private (double X, double Y) SquareUnder(Vector2 place) => Plan.SquareAt(ToLocal(place) - Origin);

    // Handles the mouse's position, and its right and middle buttons. Presses of the left button arrive as on any control.
    private void Follow(Pointer pointer)
    {
        if (!stage.IsWide) return;
        var isOver = pointer.Phase != PointerPhase.Cancel && editor.App.Ui.Input.At(pointer.Place) == this;
        Hand.Hover(isOver ? SquareUnder(pointer.Place) : null);
        overlay.ShowHand(isOver ? ToLocal(pointer.Place) : null);
        if (pointer.Phase == PointerPhase.Down && !isOver) lastPressOutside = (pointer.Place, Clock.Now);
        if (pointer is { Phase: PointerPhase.Down, Button: not PointerButton.Left } && isOver && heldButton == PointerButton.None)
        {
            editor.App.Ui.Input.Focus = null;
            Begin(pointer.Button, pointer.Place);
        }
        // A right press cancels the rectangle that another button is drawing.
        else if (pointer is { Phase: PointerPhase.Down, Button: PointerButton.Right } && Hand.Rectangle is not null) PressBreaks();
        else if (heldButton is PointerButton.Right or PointerButton.Middle)
        {
            if (pointer.Phase == PointerPhase.Move && pointer.Button != PointerButton.None) Drag(pointer.Place);
            else if (pointer.Phase == PointerPhase.Up) End(pointer.Place);
            else PressBreaks();
        }
    }

    private void Begin(PointerButton button, Vector2 place)
    {
        // This press may be the second half of a double click whose first half closed a panel.
        var isSoon = Clock.Now - lastPressOutside.Time < DoubleClickTime;
        if (isSoon && Vector2.Distance(place, lastPressOutside.Place) < DoubleClickDistance) return;

        // A click that ends the typing of a number does nothing else.
        var hasEndedTyping = editor.Bench.LeftWithoutEnterAt == Clock.Now;
        if (hasEndedTyping) return;
        heldButton = button;
        lastPlace = place;
        if (button != PointerButton.Middle) Hand.Press(SquareUnder(place), isLeft: button == PointerButton.Left);
    }

    private void Drag(Vector2 place)
    {
        if (heldButton == PointerButton.None) return;
        if (IsPanning) editor.Bench.Do(() => shift += place - lastPlace);
        else Hand.Drag(Covers(place) ? SquareUnder(place) : null);
        lastPlace = place;
    }

    private void End(Vector2 place)
    {
        if (place != lastPlace) Drag(place);
        heldButton = PointerButton.None;
        Hand.Release();
    }
}
