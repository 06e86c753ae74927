using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;
using SkiaSharp;

namespace Dornapel.Platform.Interface;

/// <summary>
/// A node that answers to the player. It gets what happens where it can be seen; whatever lies in front of it comes first. A press
/// belongs to the control under it until the finger goes up, wherever the finger goes.
/// </summary>
public class Control : Node
{
    private const float RingGap = 9;
    private static readonly Colour Ring = Colour.Of("#ffe168");
    private static readonly Colour RingEdge = Colour.Of("#8f4a00");

    /// <summary>Off: it still stands in the way, but answers nothing.</summary>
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

    /// <summary>Off: input passes it and all that it holds, as if they were not there.</summary>
    public bool IsSolid { get; set; } = true;

    /// <summary>On: nothing behind it gets any input.</summary>
    public bool IsModal { get; init; }

    /// <summary>Whether Tab and the arrow keys stop here.</summary>
    public bool TakesFocus { get; init; }

    /// <summary>
    /// A press on it takes something from the player, or leads him away from what he does. It hears none that was meant for what stood
    /// there before (<see cref="MeantPresses"/>).
    /// </summary>
    public bool Costs { get; set; }

    /// <summary>What is heard when it is pressed.</summary>
    public string Sound { get; init; } = "";

    /// <summary>Its sound belongs to what it does: a press that slides off is not heard.</summary>
    protected internal virtual bool SoundsWhenDone => false;

    /// <summary>Keys go here first.</summary>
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

    /// <summary>The player goes by keyboard and has to see where the focus is.</summary>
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

    /// <summary>The press is over without an end: let go of everything and do nothing.</summary>
    protected internal virtual void PressBreaks()
    {
    }

    /// <summary>
    /// Asked once a move, until somebody says yes, of the pressed control and of all that hold it: does this press drag you? Who
    /// says yes gets the press, and it breaks for whoever had it.
    /// </summary>
    protected internal virtual bool Drags(Touch touch) => false;

    /// <returns>Whether the key is used up. If not, what lies behind is asked.</returns>
    protected internal virtual bool Take(KeyPress key) => false;

    /// <returns>Whether the turn is used up. If not, what holds this control is asked.</returns>
    protected internal virtual bool Take(Wheel wheel) => false;

    /// <summary>Something inside got the focus and has to be seen.</summary>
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
        var room = new SKRect(-RingGap, -RingGap, Width + RingGap, Height + RingGap);
        var canvas = painter.Aim();
        canvas.DrawRoundRect(room, Corner + RingGap, Corner + RingGap, painter.Line(RingEdge, 13));
        canvas.DrawRoundRect(room, Corner + RingGap, Corner + RingGap, painter.Line(Ring, 7));
    }
}
