using Dornapel.Platform.Input;

namespace Dornapel.Platform.Interface;

/// <summary>An invisible area that can be pressed: over a picture, or over everything.</summary>
public class TouchAreaDetector : Control
{
    /// <summary>Raised when a finger comes down on the area.</summary>
    public event Action? Touched;

    /// <summary>Raised when that finger goes up on the area, or when a key presses the area.</summary>
    public event Action? Pressed;

    /// <summary>Whether Enter and Space press the area.</summary>
    public bool IsMain { get; init; }

    /// <summary>Whether a finger that came down on the area is still down.</summary>
    public bool IsInTouchable { get; private set; }

    public void Press()
    {
        if (IsEnabled) Pressed?.Invoke();
    }

    protected internal override void PressBegins(Touch touch)
    {
        IsInTouchable = true;
        Touched?.Invoke();
    }

    protected internal override void PressEnds(Touch touch)
    {
        var acts = IsInTouchable && Covers(touch.Place);
        IsInTouchable = false;
        if (acts) Press();
    }

    protected internal override void PressBreaks() => IsInTouchable = false;

    protected internal override bool Take(KeyPress key)
    {
        if (!IsMain || key.Key is not (Key.Enter or Key.Space)) return false;
        if (!key.IsRepeat) Press();
        return true;
    }
}
