using System.Numerics;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>Darkens everything behind it, but for some holes.</summary>
public sealed class Dim : Node
{
    public Colour Colour { get; set => Set(ref field, value); } = Colour.Of("#2a0a30b8");

    public IReadOnlyList<Hole> Holes { get; set => Set(ref field, value); } = [];

    public Dim()
    {
        Size = new(Stage.Width, Stage.Height);
        Pivot = Vector2.Zero;
    }

    protected override void Paint(Painter painter)
    {
        using var outline = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        outline.AddRect(new SKRect(0, 0, Width, Height));
        foreach (var hole in Holes) outline.AddRoundRect(SKRect.Create(hole.X, hole.Y, hole.Width, hole.Height), hole.Corner, hole.Corner);
        using var path = outline.Detach();
        painter.Aim().DrawPath(path, painter.Fill(Colour));
    }
}
