/*
 * Turns the place of a finger, or the Left and Right keys, into a value between 0 and 1 and keeps
 * the knob where that value puts it. Touches go through Follow and keys through Take, and both end
 * in MoveTo. The constructor sets the size before the value, because the knob's place depends on
 * the widths of both.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A knob on a rail, from 0 to 1.</summary>
public class Slider : Control
{
    private const float KeyStep = 0.05f;

    public event Action<float>? Moved;

    /// <summary>Setting this shows the new value. Only a change by the player raises <see cref="Moved"/>.</summary>
    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            // The middle of the knob stays half a knob away from each end. With a width of 400 and
            // a knob of 40, the value 0.5 gives 20 + 0.5 * 360 = 200.
            knob.X = knob.Width / 2 + field * (Width - knob.Width);
        }
    }

    private readonly Panel knob;

    public Slider(Stage stage, float width, string railPicture = "ui/Slider", string knobPicture = "ui/SliderKnob")
    {
        var rail = Add(new Panel(stage.Gallery[railPicture]) { Anchor = new(0.5f) });
        knob = Add(new Panel(stage.Gallery[knobPicture]) { Anchor = new(0, 0.5f) });
        rail.Width = width;
        Size = new(width, knob.Height);
        Corner = RoundEnds;
        TakesFocus = true;
        Value = 0;
    }

    protected internal override bool Drags(Touch touch) => touch.HasMovedAlong(vertical: false);

    protected internal override void PressBegins(Touch touch)
    {
        knob.Grow(scale: 1.1f, seconds: 0.06);
        Follow(touch);
    }

    protected internal override void PressMoves(Touch touch) => Follow(touch);

    protected internal override void PressEnds(Touch touch) => PressBreaks();

    protected internal override void PressBreaks()
    {
        if (IsOnStage) knob.Shrink(scale: 1, seconds: 0.12);
    }

    protected internal override bool Take(KeyPress key)
    {
        if (!HasFocus || key.Key is not (Key.Left or Key.Right)) return false;
        MoveTo(Value + (key.Key == Key.Left ? -KeyStep : KeyStep));
        return true;
    }

    protected override void EnabledChanged() => Opacity = IsEnabled ? 1 : 0.5f;

    /// <summary>
    /// The inverse of the formula in Value. Past the ends it gives less than 0 or more than 1,
    /// which Value clamps.
    /// </summary>
    private void Follow(Touch touch) => MoveTo((ToLocal(touch.Place).X - knob.Width / 2) / (Width - knob.Width));

    private void MoveTo(float value)
    {
        // Compares after clamping, so pushing on at an end raises nothing.
        var before = Value;
        Value = value;
        if (Value != before) Moved?.Invoke(Value);
    }
}
