using Dornapel.Platform.Input;

namespace Dornapel.Platform.Interface;

/// <summary>A place that can be pressed and has no look of its own: over a picture, or over everything.</summary>
public class TouchAreaDetector : Control
{
    /// <summary>A finger has come down on it.</summary>
    public event Action? Touched;

    /// <summary>That finger has gone up on it.</summary>
    public event Action? Pressed;

    /// <summary>Enter and Space press it.</summary>
    public bool IsMain { get; init; }

    /// <summary>A finger that came down on it is still down.</summary>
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
