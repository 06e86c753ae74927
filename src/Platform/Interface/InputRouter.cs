using System.Numerics;
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Interface;

/// <summary>
/// Passes the player's input to the controls on a stage, starting with the one in front. Controls that are covered or have left the
/// stage get nothing.
/// </summary>
public sealed class InputRouter(Stage stage) : IInputTarget
{
    /// <summary>The time in seconds between two uses of Escape, so that the player sees the next thing before closing it too.</summary>
    private const double EscapePause = 20 * Clock.Frame;

    /// <summary>The holds under which all input is ignored.</summary>
    public Holds Blocks { get; } = new(stage.Clocks.Real);

    /// <summary>The holds under which Escape does nothing. Lessons use them, because Escape can't close a lesson.</summary>
    public Holds BackBlocks { get; } = new(stage.Clocks.Real);

    /// <summary>Raised when a finger comes down, with its place on the surface, whatever lies there.</summary>
    public event Action<Vector2>? Touched;

    /// <summary>Raised for everything the mouse does, with any button or none. It is for tools, which are not made for fingers.</summary>
    public event Action<Pointer>? Pointed;

    /// <summary>Raised when Escape was pressed, no control has used it, and nothing modal is on the stage.</summary>
    public event Action? BackUnused;

    /// <summary>Raised when no control has used a key, whatever is in front.</summary>
    public event Action<KeyPress>? KeyUnused;

    /// <summary>The window's clipboard and keyboard.</summary>
    public TextHost TextHost { get; set; } = new();

    /// <summary>The control that gets keys first. It loses the focus when it leaves, and when something opens in front of it.</summary>
    public Control? Focus
    {
        get
        {
            if (focus is not null && !KeyTargets().Contains(focus)) GiveFocus(null);
            return focus;
        }
        set => GiveFocus(value);
    }

    /// <summary>The finger that counts at present, or null.</summary>
    private int? finger;
    private Touch touch;
    private Control? pressed;
    private bool isDrag;

    /// <summary>Whether the player meant the control that the press has reached (<see cref="PressFilter"/>).</summary>
    private bool isPressMeant;
    private Control? focus;

    /// <summary>The time from which Escape works again.</summary>
    private double nextInvokeAvalible;
    private readonly PressFilter pressFilter = new(stage.Clocks.Real);

    public void Take(Pointer pointer)
    {
        if (!Blocks.Any) Pointed?.Invoke(pointer);
        if (pointer.Button is PointerButton.Middle or PointerButton.Right) return;
        if (pointer.Phase == PointerPhase.Down) TakeDown(pointer);
        else if (finger == pointer.Finger) TakeMoveOrEnd(pointer);
    }

    private void TakeDown(Pointer pointer)
    {
        // Only one finger counts at a time. The others are ignored until it is gone.
        if (finger is not null && finger != pointer.Finger) return;
        CancelPress();
        finger = pointer.Finger;
        if (Blocks.Any)
        {
            // The player may still be clicking fast when input works again, so the filter has to know of this press.
            pressFilter.Take(At(pointer.Place), pointer.Place);
            return;
        }
        Touched?.Invoke(pointer.Place);
        Begin(pointer.Place, pointer.Held);
    }

    private void TakeMoveOrEnd(Pointer pointer)
    {
        if (pointer.Phase != PointerPhase.Cancel) touch = touch with { Place = pointer.Place };
        if (Blocks.Any || (pressed is not null && !FrontToBack().Contains(pressed))) CancelPress();
        switch (pointer.Phase)
        {
            case PointerPhase.Move when pressed is not null:
                if (!isDrag) AskForDrag();
                pressed.PressMoves(touch);
                break;
            case PointerPhase.Up:
                finger = null;
                var released = pressed;
                pressed = null;
                if (isPressMeant && released is { SoundsWhenDone: true, IsEnabled: true } && released.Covers(touch.Place)) Sound(released);
                released?.PressEnds(touch);
                break;
            case PointerPhase.Cancel:
                finger = null;
                CancelPress();
                break;
        }
    }

    public void Take(Wheel wheel)
    {
        if (Blocks.Any) return;
        for (Node? node = At(wheel.Place); node is not null; node = node.Parent)
            if (node is Control { IsEnabled: true } control && (control.Take(wheel) || control.IsModal)) return;
    }

    public void Take(KeyPress key)
    {
        if (key.Key == Key.Escape)
        {
            var now = stage.Clocks.Real.Now;
            if (BackBlocks.Any || key.IsRepeat || now < nextInvokeAvalible) return;
            nextInvokeAvalible = now + EscapePause;
        }
        if (Blocks.Any) return;
        var controls = KeyTargets();
        var isPress = key is { Key: Key.Enter or Key.Space, IsRepeat: false };
        if (!isPress && !key.IsRepeat) pressFilter.Forget();

        var isMeant = true;
        var hasFilterSeenPress = false;
        var taker = GiveKey();
        // The filter has to know of every press.
        if (isPress && !hasFilterSeenPress) pressFilter.Take(taker, place: null);
        if (taker is not null)
        {
            if (isPress && isMeant) Sound(taker);
            return;
        }
        KeyUnused?.Invoke(key);
        if (key.Key == Key.Escape && !controls.Exists(control => control.IsModal)) BackUnused?.Invoke();

        // Tab goes from the back to the front. Enter and Space never move the focus to a control that costs something.
        controls.RemoveAll(control => !control.TakesFocus || !control.IsEnabled || (isPress && control.IsCostly));
        controls.Reverse();
        if (Next(controls, key) is not { } next) return;
        GiveFocus(next);
        next.ShowsFocus = true;
        Reveal(next);

        // Gives the key to the control with the focus, and then to the others, until one uses it. Returns that control.
        Control? GiveKey()
        {
            if (Focus is { IsEnabled: true } focused && TryGiveKey(focused)) return focused;
            foreach (var control in controls)
                if (control != focus && control.IsEnabled && TryGiveKey(control)) return control;
            return null;
        }

        // Returns whether the control has used the key. A key that was not meant for this control is used up without effect.
        bool TryGiveKey(Control control)
        {
            var pressesControl = isPress && (control.HasFocus || control is Button { IsMain: true });
            if (pressesControl && control.IsCostly)
            {
                isMeant = pressFilter.Take(control, place: null);
                hasFilterSeenPress = true;
            }
            return !isMeant || control.Take(key);
        }
    }

    /// <summary>Scrolls until a control can be seen.</summary>
    public static void Reveal(Control control)
    {
        for (var node = control.Parent; node is not null; node = node.Parent) (node as Control)?.Reveal(control);
    }

    /// <summary>Returns the control that gets a press at this place of the surface.</summary>
    /// <param name="controls">The result of <see cref="FrontToBack"/>.</param>
    public static Control? At(Vector2 place, List<Control> controls) =>
        controls.Find(control => control.IsModal || IsSeenAt(control, place));

    public void Take(TypedText text)
    {
        if (!Blocks.Any && Focus is TextField { IsEnabled: true } field) field.Take(text);
    }

    public void WindowLostFocus()
    {
        finger = null;
        CancelPress();
    }

    /// <summary>
    /// Whether a control would accept a press at this place now. A control that costs something may ignore presses for a moment.
    /// </summary>
    public bool TakesPress(Control control, Vector2 place) => pressFilter.IsFor(control, place);

    /// <summary>Called when a panel that covered everything behind it has closed.</summary>
    public void CoverRemoved() => pressFilter.Uncover();

    /// <summary>Cancels the current press.</summary>
    public void InvalidateTouch() => CancelPress();

    private void Begin(Vector2 place, KeyModifiers held)
    {
        var control = At(place);
        // Only a text field gets the focus from a press. A press anywhere else takes it away.
        GiveFocus(control as TextField);
        isPressMeant = pressFilter.Take(control, place);
        if (control is null) return;
        touch = new(place, place, held);
        pressed = control;
        isDrag = false;
        AskForDrag();
        // Something around the control may have taken the press over, such as a moving list that the finger stops.
        if (pressed != control || !control.IsEnabled || !isPressMeant) return;
        control.PressBegins(touch);
        if (!control.SoundsWhenDone) Sound(control);
    }

    private void Sound(Control control)
    {
        if (control.Sound.Length > 0) stage.Sound(control.Sound);
    }

    /// <summary>Gives the press to the first control that wants to be dragged: the pressed one, or one that contains it.</summary>
    private void AskForDrag()
    {
        for (Node? node = pressed; node is not null; node = node.Parent)
        {
            if (node is not Control { IsEnabled: true } control || !control.Drags(touch)) continue;
            isDrag = true;
            isPressMeant = true;
            pressFilter.Forget();
            if (control == pressed) return;
            CancelPress();
            pressed = control;
            control.PressBegins(touch);
            return;
        }
    }

    private void CancelPress()
    {
        var broken = pressed;
        pressed = null;
        broken?.PressBreaks();
    }

    private void GiveFocus(Control? control)
    {
        if (focus == control) return;
        if (focus is not null)
        {
            focus.ShowsFocus = false;
            focus.HasFocus = false;
        }
        if (focus is TextField) TextHost.End();
        focus = control;
        if (control is null) return;
        control.HasFocus = true;
        if (control is not TextField field) return;
        field.Host = TextHost;
        TextHost.Begin(field.ToSurface(Vector2.Zero), field.ToSurface(field.Size));
    }

    /// <summary>Returns the control to which a key moves the focus, or null.</summary>
    private static Control? Next(List<Control> controls, KeyPress key)
    {
        var current = controls.FindIndex(control => control.HasFocus);
        return key.Key switch
        {
            _ when controls.Count == 0 => null,
            Key.Tab when key.Modifiers == KeyModifiers.Shift => controls[(Math.Max(current, 0) + controls.Count - 1) % controls.Count],
            Key.Tab => controls[(current + 1) % controls.Count],
            Key.Left or Key.Right or Key.Up or Key.Down or Key.Enter or Key.Space when current < 0 => controls[0],
            Key.Left => Nearest(controls, controls[current], -Vector2.UnitX),
            Key.Right => Nearest(controls, controls[current], Vector2.UnitX),
            Key.Up => Nearest(controls, controls[current], -Vector2.UnitY),
            Key.Down => Nearest(controls, controls[current], Vector2.UnitY),
            _ => null,
        };
    }

    private static Control? Nearest(List<Control> controls, Control from, Vector2 direction)
    {
        var start = from.ToSurface(from.Size / 2);
        return controls
            .Select(control => (Control: control, Way: control.ToSurface(control.Size / 2) - start))
            .Where(other => Vector2.Dot(other.Way, direction) > 1)
            // The distance to the side counts twice, so that a control straight ahead is preferred.
            .OrderBy(other => (other.Way + (other.Way - Vector2.Dot(other.Way, direction) * direction)).Length())
            .FirstOrDefault().Control;
    }

    /// <summary>Returns the control that would get a press at this place of the surface.</summary>
    public Control? At(Vector2 place) => At(place, FrontToBack());

    private static bool IsSeenAt(Control control, Vector2 place)
    {
        if (!control.Covers(place)) return false;
        for (var node = control.Parent; node is not null; node = node.Parent)
            if (node.HidesOverflow && !node.Covers(place)) return false;
        return true;
    }

    /// <summary>The controls that get keys: those that a finger could reach too, if need be by scrolling.</summary>
    private List<Control> KeyTargets()
    {
        var controls = FrontToBack();
        return [.. controls.Where((control, number) => !IsCovered(control, controls.Take(number)))];
    }

    private static bool IsCovered(Control control, IEnumerable<Control> inFront)
    {
        if (control.IsModal) return false;

        // Something in a list can be scrolled into view, so it is covered only if the whole list is.
        Node area = control;
        for (var node = control.Parent; node is not null; node = node.Parent)
            if (node.HidesOverflow) area = node;
        var upperLeft = area.ToSurface(area.Size * 0.01f);
        var lowerRight = area.ToSurface(area.Size * 0.99f);
        return inFront.Any(other =>
            other is not PressShield && IsSeenAt(other, upperLeft) && IsSeenAt(other, lowerRight) && !IsInside(other, area));
    }

    private static bool IsInside(Node node, Node holder) => node.Parent is { } parent && (parent == holder || IsInside(parent, holder));

    /// <summary>All controls that input can reach, starting with the one in front.</summary>
    public List<Control> FrontToBack()
    {
        var found = new List<Control>();
        Collect(stage.Root, found);
        return found;
    }

    /// <summary>Adds the controls in a node, starting with the one in front. Returns true once a modal one hides the rest.</summary>
    private static bool Collect(Node node, List<Control> found)
    {
        var control = node as Control;
        if (!node.IsVisible || control is { IsSolid: false }) return false;
        for (var i = node.Children.Count - 1; i >= 0; i--)
            if (Collect(node.Children[i], found)) return true;
        if (control is null) return false;
        found.Add(control);
        return control.IsModal;
    }
}
