using System.Numerics;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A bubble that points at a spot of the room. It grows from its tip.</summary>
public abstract class RoomBubble : Control
{
    /// <summary>The number of surface units in a unit of the bubble's picture.</summary>
    protected const float Unit = 0.98f;

    public DecorationObject Spot { get; }

    /// <summary>The part that bounces, while the bubble itself keeps its place.</summary>
    protected Node Face { get; }

    private readonly Action pressed;
    private bool isPressed;

    /// <param name="tip">The position of the bubble's tip, in units of the bubble's picture.</param>
    protected RoomBubble(DecorationObject spot, Vector2 tip, Action pressed)
    {
        Spot = spot;
        this.pressed = pressed;
        Name = spot.Task.TaskName;
        Size = new Vector2(240, 300) * Unit;
        Pivot = tip * Unit / Size;
        TakesFocus = true;
        Corner = 110;
        Face = Add(new Node { Size = Size, Pivot = Pivot, Anchor = Pivot, Scale = 0 });
    }

    public void Press()
    {
        if (IsEnabled && IsSolid) pressed();
    }

    /// <summary>Lets the bubble grow out of its tip.</summary>
    /// <param name="wait">The delay in seconds before the bubble can be seen and pressed.</param>
    public void SetupMergeGoalHotspot(double wait)
    {
        IsVisible = wait == 0;
        Face.Begin().Wait(wait).Then(() => IsVisible = true).Grow(1, 0.35, AutoEase.BackOut);
    }

    /// <summary>Lets the bubble shrink into its tip, and removes it.</summary>
    public void CompleteMergeGoal()
    {
        IsSolid = false;
        Face.Shrink(0, 0.2, AutoEase.BackIn).Then(Remove);
    }

    protected override void PressBegins(Touch touch) => isPressed = true;

    protected override void PressEnds(Touch touch)
    {
        var isClick = isPressed && Covers(touch.Place);
        isPressed = false;
        if (isClick) Press();
    }

    protected override void PressBreaks() => isPressed = false;

    protected override bool Take(KeyPress key)
    {
        if (!HasFocus || key.Key is not (Key.Enter or Key.Space)) return false;
        if (!key.IsRepeat) Press();
        return true;
    }
}
