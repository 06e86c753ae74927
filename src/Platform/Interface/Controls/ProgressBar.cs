using System.Numerics;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Interface;

/// <summary>A bar that fills from 0 to 1, with a text on it.</summary>
public class ProgressBar : Node
{
    private const float Rim = 10;
    private const float WidthOfRoundEnds = 46;

    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            visiblePart.Width = (Width - 2 * Rim) * field;
            // The fill is never narrower than its two round ends. For a smaller value, the visible part cuts it off.
            fill.Width = Math.Max(WidthOfRoundEnds, visiblePart.Width);
        }
    }

    /// <summary>The text in the middle, such as "12/20".</summary>
    public string Text { get => label.Text; set => label.Text = value; }

    public Words Words { get => label.Words; set => label.Words = value; }

    private readonly Node visiblePart;
    private readonly Panel fill;
    private readonly Heading label;

    public ProgressBar(Stage stage, float width, ProgressFill colour = ProgressFill.Pink)
    {
        var frame = Add(new Panel(stage.Gallery["ui/ProgressFrame"]) { Pivot = TopLeft });
        frame.Width = width;
        Size = frame.Size;
        visiblePart = Add(new Node { Place = new(Rim), Pivot = TopLeft, HidesOverflow = true });
        var picture = stage.Gallery[colour == ProgressFill.Pink ? "ui/ProgressFill" : $"ui/ProgressFill{colour}"];
        fill = visiblePart.Add(new Panel(picture) { Pivot = TopLeft });
        visiblePart.Height = fill.Height;
        label = Add(new Heading(stage.Lettering, "", 42, Colour.Of("#4a220d")) { Anchor = new(0.5f) });
        Value = 0;
    }

    /// <summary>Fills or empties the bar to a value.</summary>
    public Motion FillTo(float value, double seconds)
    {
        var from = Value;
        return Begin().Change(seconds, t => Value = float.Lerp(from, value, (float)t));
    }
}
