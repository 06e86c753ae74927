using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A slider of a tool, whose track is coloured up to the knob.</summary>
public sealed class BenchSlider : Slider
{
    private const float KnobWidth = 32;

    /// <summary>Identifies the current drag. Each press makes a new one.</summary>
    internal object Drag { get; private set; } = new();

    private readonly Row fill;

    public BenchSlider(Stage stage, float width, Colour colour) : base(stage, width, "editor/Track", "editor/Knob")
    {
        TakesFocus = false;
        var track = Children[0];
        fill = track.Add(new Row(Gap.None) { Fill = colour, Corner = 5, Height = 10, Pivot = TopLeft });
    }

    internal void Show(float share)
    {
        Value = share;
        fill.Width = KnobWidth / 2 + Value * (Width - KnobWidth);
    }

    protected override void PressBegins(Touch touch)
    {
        Drag = new();
        base.PressBegins(touch);
    }
}
