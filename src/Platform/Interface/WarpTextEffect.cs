using System.Globalization;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A heading of one line whose letters follow a curve.</summary>
public sealed class WarpTextEffect : Heading
{
    /// <summary>Returns the curve's height at a place from 0 (left end) to 1 (right end). By default an arc.</summary>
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
        // A text that is too long shrinks.
        var font = FontSize * Math.Min(1, Width / Math.Max(1, lettering.WidthOf(text, FontSize)));
        var left = (Width - lettering.WidthOf(text, font)) / 2;
        var letters = new List<(string Text, float HalfWidth, float Middle)>();
        foreach (var start in StringInfo.ParseCombiningCharacters(text))
        {
            var letter = StringInfo.GetNextTextElement(text, start);
            if (string.IsNullOrWhiteSpace(letter)) continue;
            var halfWidth = lettering.WidthOf(letter, font) / 2;
            letters.Add((letter, halfWidth, left + lettering.WidthOf(text[..start], font) + halfWidth));
        }
        if (letters.Count < 2)
        {
            base.Paint(painter);
            return;
        }
        var first = letters[0].Middle;
        var span = letters[^1].Middle - first;
        var baseline = Height / 2 + (Lettering.Baseline - Lettering.LineHeight / 2) * font;
        // All rims come first, or the rim of one letter would cover part of its neighbour.
        DrawLetters(isRim: true, distanceDown: Shadow);
        DrawLetters(isRim: true, distanceDown: 0);
        DrawLetters(isRim: false, distanceDown: 0);

        void DrawLetters(bool isRim, float distanceDown)
        {
            foreach (var (letter, halfWidth, middle) in letters)
            {
                var t = (middle - first) / span;
                var canvas = painter.LocalCanvas();
                canvas.Translate(middle, baseline + distanceDown - Curve(t) * CurveScale);
                // Each letter leans with the slope of the curve.
                const float near = 0.001f;
                var rise = (Curve(t + near) - Curve(t - near)) * CurveScale;
                canvas.RotateRadians(-MathF.Atan2(rise, span * (2 * near)));
                using var blob = lettering.Typeset(letter, font);
                var paint = isRim ? painter.LinePaint(Outline, OutlineWidth * 2) : painter.FillPaint(Colour);
                if (blob is not null) canvas.DrawText(blob, -halfWidth, 0, paint);
            }
        }
    }
}
