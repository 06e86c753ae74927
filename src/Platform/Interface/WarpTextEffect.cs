using System.Globalization;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A heading of one line whose letters follow a curve.</summary>
public sealed class WarpTextEffect : Heading
{
    /// <summary>The height of the curve, from 0 at its left end to 1 at its right end.</summary>
    public Func<float, float> Curve { get; init; } = t => 1.6f * t * (1 - t);

    /// <summary>The number of units for a height of 1.</summary>
    public float CurveScale { get; set => Set(ref field, value); } = 30;

    private readonly Lettering lettering;

    public WarpTextEffect(Lettering lettering, Words text, float fontSize, Colour rim) : base(lettering, text, fontSize, rim)
    {
        this.lettering = lettering;
        Wraps = false;
    }

    protected override void Paint(Painter painter)
    {
        var text = Text;
        var starts = StringInfo.ParseCombiningCharacters(Text);
        var font = FontSize * Math.Min(1, Width / Math.Max(1, lettering.WidthOf(text, FontSize)));
        var left = (Width - lettering.WidthOf(text, font)) / 2;
        var letters = starts.Select(start => (Start: start, Text: StringInfo.GetNextTextElement(text, start)))
            .Where(letter => !string.IsNullOrWhiteSpace(letter.Text))
            .Select(letter => (letter.Text, Half: WidthOf(letter.Text) / 2, X: WidthOf(text[..letter.Start])))
            .Select(letter => (letter.Text, letter.Half, Middle: left + letter.X + letter.Half)).ToList();
        if (letters.Count < 2)
        {
            base.Paint(painter);
            return;
        }
        var first = letters[0].Middle;
        var span = letters[^1].Middle - letters[0].Middle;
        var foot = Height / 2 + (Lettering.Baseline - Lettering.LineHeight / 2) * font;
        // All rims come first, or the rim of one letter would cover part of its neighbour.
        foreach (var (isRim, lower) in (ReadOnlySpan<(bool, float)>)[(true, Shadow), (true, 0), (false, 0)])
            foreach (var (letter, half, middle) in letters)
            {
                var t = (middle - first) / span;
                var canvas = painter.LocalCanvas();
                canvas.Translate(middle, foot + lower - Curve(t) * CurveScale);
                canvas.RotateRadians(-MathF.Atan2((Curve(t + 0.001f) - Curve(t - 0.001f)) * CurveScale, span * 0.002f));
                using var blob = lettering.Set(letter, font);
                var paint = isRim ? painter.Line(Outline, OutlineWidth * 2) : painter.Fill(Colour);
                if (blob is not null) canvas.DrawText(blob, -half, 0, paint);
            }

        float WidthOf(string part) => lettering.WidthOf(part, font);
    }
}
