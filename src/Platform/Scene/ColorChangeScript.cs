using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Changes the colours of its children: their hue, saturation or brightness. It needs a size. Its picture is cached until a child changes.
/// </summary>
public sealed class ColorChangeScript : Node
{
    /// <summary>The shift of the hue, in degrees around the colour wheel. A full circle, like 0, changes nothing.</summary>
    public float HueShift { get; set => Set(ref field, value); } = 360;

    /// <summary>The factor by which the saturation changes; 0 is grey.</summary>
    public float Saturation { get; set => Set(ref field, value); } = 1;

    public float ValueBrightness { get; set => Set(ref field, value); } = 1;

    public ColorChangeScript() => IsStill = true;

    public void DoGrayScale() => Saturation = 0;

    protected override void Paint(Painter painter)
    {
        // Rotates the colours about the axis of the greys, and scales their distance from it by the saturation.
        var (sin, cos) = MathF.SinCos(HueShift * MathF.PI / 180);
        ReadOnlySpan<float> luminance = [0.213f, 0.715f, 0.072f];
        ReadOnlySpan<float> quarterTurn = [-0.213f, -0.715f, 0.928f, 0.143f, 0.140f, -0.283f, -0.787f, 0.715f, 0.072f];
        var matrix = new float[20];
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
            {
                var colour = cos * ((row == column ? 1 : 0) - luminance[column]) + sin * quarterTurn[3 * row + column];
                matrix[5 * row + column] = ValueBrightness * (luminance[column] + Saturation * colour);
            }
        // The opacity stays.
        matrix[18] = 1;
        using var filter = SKColorFilter.CreateColorMatrix(matrix);
        using var paint = new SKPaint { ColorFilter = filter };
        // The children are drawn into this layer, which ends after them.
        painter.LocalCanvas().SaveLayer(paint);
        painter.Layers++;
    }
}
