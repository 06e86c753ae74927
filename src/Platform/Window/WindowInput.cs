/*
 * Turns SDL events, one per call of Take, into pointer, wheel, key and text values for the target.
 * Mouse positions go straight through PointAt, while touches first go through TakeFinger, which
 * gives each finger a small number that lasts until it lifts. ToSurface, and Size for touches,
 * must be up to date before an event is taken, because positions are converted at once. Finger
 * numbers and modifier keys are remembered between events, and losing the focus resets both.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Dornapel.Platform.Input;
using SDL;

namespace Dornapel.Platform.Window;

/// <summary>Translates the system's events for mouse, touch and keyboard.</summary>
internal sealed unsafe class WindowInput(IInputTarget target)
{
    /// <summary>Converts window coordinates to surface units.</summary>
    public Matrix3x2 ToSurface { get; set; } = Matrix3x2.Identity;

    /// <summary>The size of the window, because touches are reported as fractions of it.</summary>
    public Vector2 Size { get; set; }

    /// <summary>
    /// The index is the finger's number, and a default id marks a free one. Entries are overwritten
    /// rather than removed, so the other fingers keep their numbers when one lifts.
    /// </summary>
    private readonly List<SDL_FingerID> fingers = [];
    /// <summary>
    /// SDL's mouse button events don't tell which modifier keys are held, so those of the last key
    /// event are used.
    /// </summary>
    private KeyModifiers modifiers;

    public void Take(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                var phase = happened.button.down ? PointerPhase.Down : PointerPhase.Up;
                var button = ButtonOf(happened.button.Button);
                // Presses and releases of further buttons, such as the side buttons, are dropped
                // here.
                if (button != PointerButton.None)
                    target.Take(new Pointer(phase, PointAt(happened.button.x, happened.button.y), Button: button, Held: modifiers));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                var heldButton = HeldButton(happened.motion.state);
                target.Take(new Pointer(PointerPhase.Move, PointAt(happened.motion.x, happened.motion.y), Button: heldButton));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                // Infinitely far away, so that the mouse is over no control.
                target.Take(new Pointer(PointerPhase.Cancel, new Vector2(float.NegativeInfinity), Button: PointerButton.None));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // SDL counts scrolling up as positive. The flipped sign makes down positive, as in
                // window coordinates: 1 becomes -1. Only the position is converted to surface
                // units, not the distance.
                target.Take(
                    new Wheel(PointAt(happened.wheel.mouse_x, happened.wheel.mouse_y), new Vector2(happened.wheel.x, -happened.wheel.y)));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                TakeFinger(PointerPhase.Down, happened.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                TakeFinger(PointerPhase.Move, happened.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                TakeFinger(PointerPhase.Up, happened.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                TakeFinger(PointerPhase.Cancel, happened.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                modifiers = ModifiersOf(happened.key.mod);
                target.Take(new KeyPress(KeyOf(happened.key.key), modifiers, happened.key.repeat));
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                // The target hears nothing of a release, but without this a click after releasing
                // Shift would still count as one with Shift.
                modifiers = ModifiersOf(happened.key.mod);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                target.Take(new TypedText(Text(happened.text.text)));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                // SDL gives -1 as the start when the cursor is not set, which becomes 0.
                target.Take(new TypedText(Text(happened.edit.text), IsComposing: true, Cursor: Math.Max(0, happened.edit.start)));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                // The target gets no Cancel for each finger, only WindowLostFocus. Fingers still
                // on the screen are unknown from now on, and TakeFinger ignores them until they
                // touch down again.
                fingers.Clear();
                modifiers = KeyModifiers.None;
                target.WindowLostFocus();
                break;
        }
    }

    private void TakeFinger(PointerPhase phase, in SDL_TouchFingerEvent touch)
    {
        SDL_FingerID free = default;
        var finger = fingers.IndexOf(touch.fingerID);
        if (finger < 0)
        {
            if (phase != PointerPhase.Down) return;
            // A new finger gets the lowest free number, so that the first one is always 0, like the mouse.
            finger = fingers.IndexOf(free);
            if (finger < 0)
            {
                // With 0 and 1 in use, the list has two entries and the new finger becomes 2. If 0
                // had lifted before, it would have been reused.
                finger = fingers.Count;
                fingers.Add(free);
            }
            fingers[finger] = touch.fingerID;
        }
        // The number is free for the next touch, but this last event still carries it.
        if (phase is PointerPhase.Up or PointerPhase.Cancel) fingers[finger] = free;
        // At a width of 800, a touch at 0.5 is at 400 in the window, which PointAt then converts.
        target.Take(new Pointer(phase, PointAt(touch.x * Size.X, touch.y * Size.Y), finger));
    }

    private Vector2 PointAt(float x, float y) => Vector2.Transform(new Vector2(x, y), ToSurface);

    /// <summary>
    /// Copies the UTF-8 text into a managed string, so nothing refers to the event's memory
    /// afterwards. A null pointer gives an empty text.
    /// </summary>
    private static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    private static PointerButton ButtonOf(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => PointerButton.Left,
        SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
        SDLButton.SDL_BUTTON_RIGHT => PointerButton.Right,
        _ => PointerButton.None,
    };

    /// <summary>
    /// A move reports a single button. If several are held, left wins over right, and right over
    /// middle.
    /// </summary>
    private static PointerButton HeldButton(SDL_MouseButtonFlags held)
    {
        if (held.HasFlag(SDL_MouseButtonFlags.SDL_BUTTON_LMASK)) return PointerButton.Left;
        if (held.HasFlag(SDL_MouseButtonFlags.SDL_BUTTON_RMASK)) return PointerButton.Right;
        return held.HasFlag(SDL_MouseButtonFlags.SDL_BUTTON_MMASK) ? PointerButton.Middle : PointerButton.None;
    }

    private static KeyModifiers ModifiersOf(SDL_Keymod held)
    {
        // On macOS, the Command key takes the role of Control.
        var control = OperatingSystem.IsMacOS() ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL;
        var modifiers = KeyModifiers.None;
        // Each mask covers the left and the right key. HasFlag would demand both at once.
        if ((held & SDL_Keymod.SDL_KMOD_SHIFT) != 0) modifiers |= KeyModifiers.Shift;
        if ((held & control) != 0) modifiers |= KeyModifiers.Control;
        if ((held & SDL_Keymod.SDL_KMOD_ALT) != 0) modifiers |= KeyModifiers.Alt;
        return modifiers;
    }

    /// <summary>
    /// The ranges need Key to list its letters, digits, pad digits and function keys without gaps
    /// in SDL's order: SDLK_C is 2 after SDLK_A, and so becomes Key.A + 2. The pad's 0 stands apart
    /// because SDL puts it after the 9.
    /// </summary>
    private static Key KeyOf(SDL_Keycode key) => key switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(key - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.Digit0 + (int)(key - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_KP_1 and <= SDL_Keycode.SDLK_KP_9 => Key.Pad1 + (int)(key - SDL_Keycode.SDLK_KP_1),
        SDL_Keycode.SDLK_KP_0 => Key.Pad0,
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(key - SDL_Keycode.SDLK_F1),
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        _ => Key.Unknown,
    };
}
