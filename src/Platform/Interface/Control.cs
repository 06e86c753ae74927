using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;
using SkiaSharp;

namespace Dornapel.Platform.Interface;

/// <summary>
/// A node that the player can press or type into. Input goes to the control in front. A press belongs to the control under it until
/// the finger goes up, wherever the finger moves.
/// </summary>
public class Control : Node
{
    /// <summary>A <see cref="Node.Corner"/> larger than any control, which makes its ends half circles.</summary>
    protected const float RoundEnds = 1000;
    private const float RingGap = 9;
    private static readonly Colour Ring = Colour.Of("#ffe168");
    private static readonly Colour RingEdge = Colour.Of("#8f4a00");

    /// <summary>While disabled, the control still covers what lies behind it, but ignores all input.</summary>
    public bool IsEnabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            EnabledChanged();
        }
    } = true;

    /// <summary>While false, input passes through the control and everything inside it.</summary>
    public bool IsSolid { get; set; } = true;

    /// <summary>Whether the control keeps all input from what lies behind it.</summary>
    public bool IsModal { get; init; }

    /// <summary>Whether the player can move the focus here with Tab and the arrow keys.</summary>
    public bool TakesFocus { get; init; }

    /// <summary>
    /// Whether a press takes something from the player, or leads them away from what they are doing. The control ignores presses that
    /// were meant for something else (<see cref="PressFilter"/>).
    /// </summary>
    public bool IsCostly { get; set; }

    /// <summary>The sound of a press.</summary>
    public string Sound { get; init; } = "";

    /// <summary>Whether the sound plays at the end of a press instead of its beginning. A press that slides off is then silent.</summary>
    protected internal virtual bool SoundsWhenDone => false;

    /// <summary>Whether keys go to this control first.</summary>
    public bool HasFocus
    {
        get;
        internal set
        {
            if (field == value) return;
            field = value;
            FocusChanged();
        }
    }

    /// <summary>Whether to draw a ring around the control, because the player has moved the focus by keyboard.</summary>
    internal bool ShowsFocus { get; set => Set(ref field, value); }

    protected internal virtual void PressBegins(Touch touch)
    {
    }

    protected internal virtual void PressMoves(Touch touch)
    {
    }

    protected internal virtual void PressEnds(Touch touch)
    {
    }

    /// <summary>Called instead of <see cref="PressEnds"/> for a cancelled press, which must have no effect.</summary>
    protected internal virtual void PressBreaks()
    {
    }

    /// <summary>
    /// Whether this press drags the control. On each move, the pressed control is asked first, then the controls that contain it, until one
    /// returns true. That control takes over the press, which is cancelled for the control that had it before.
    /// </summary>
    protected internal virtual bool Drags(Touch touch) => false;

    /// <returns>Whether the key was handled. If not, the controls behind are asked.</returns>
    protected internal virtual bool Take(KeyPress key) => false;

    /// <returns>Whether the control has used the wheel. If not, the control that contains this one is asked.</returns>
    protected internal virtual bool Take(Wheel wheel) => false;

    /// <summary>Called to scroll a control inside this one into view.</summary>
    protected internal virtual void Reveal(Control inside)
    {
    }

    protected virtual void EnabledChanged()
    {
    }

    protected virtual void FocusChanged()
    {
    }

    protected override void Paint(Painter painter)
    {
        if (!ShowsFocus) return;
        var ring = new SKRect(-RingGap, -RingGap, Width + RingGap, Height + RingGap);
        var canvas = painter.LocalCanvas();
        canvas.DrawRoundRect(ring, Corner + RingGap, Corner + RingGap, painter.LinePaint(RingEdge, width: 13));
        canvas.DrawRoundRect(ring, Corner + RingGap, Corner + RingGap, painter.LinePaint(Ring, width: 7));
    }
}
