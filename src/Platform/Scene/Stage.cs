using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Time;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Everything that can be seen: one portrait surface, scaled as one piece into any number of pixels. The same drawing goes to a
/// window or to a picture file.
/// </summary>
public sealed class Stage : IDisposable
{
    public const float Width = 1080;
    public const float Height = 1920;

    /// <summary>Holds all that is shown. Its units are those of the surface.</summary>
    public Node Root { get; }

    public Clocks Clocks { get; }

    public Gallery Gallery { get; }

    public Lettering Lettering { get; }

    /// <summary>What is shown beside the surface in a window of another shape, softened and darkened.</summary>
    public string Wallpaper { get; init; } = "backdrops/Wallpaper";

    private readonly Painter painter = new();

    public Stage(Clocks clocks, Gallery gallery, Lettering lettering)
    {
        (Clocks, Gallery, Lettering) = (clocks, gallery, lettering);
        Root = new Node { Name = "Stage", Size = new(Width, Height), Pivot = Vector2.Zero, Clock = clocks.Real };
    }

    /// <summary>Draws the stage as it stands now. False while pictures are still being made: another frame will show more.</summary>
    public bool Draw(SKCanvas canvas, int width, int height)
    {
        Clocks.Game.ShowMotions();
        Clocks.Real.ShowMotions();
        Gallery.Tidy(Clocks.Real.Now);
        var surface = Fit(width, height);
        canvas.Clear(new SKColor(0x2a, 0x0a, 0x30));
        painter.Begin(canvas, surface);
        var saved = canvas.Save();
        canvas.ClipRect(new SKRect(surface.M31, surface.M32, surface.M31 + Width * surface.M11, surface.M32 + Height * surface.M22));
        Root.Draw(painter);
        canvas.RestoreToCount(saved);
        canvas.ResetMatrix();
        return painter.Missing == 0;
    }

    /// <summary>From a pixel of the window to the surface.</summary>
    public static Vector2 ToSurface(float x, float y, int width, int height)
    {
        var surface = Fit(width, height);
        return new((x - surface.M31) / surface.M11, (y - surface.M32) / surface.M22);
    }

    public void Dispose()
    {
        Root.Remove();
        painter.Dispose();
    }

    /// <summary>From the surface to the pixels of a window.</summary>
    internal static Matrix3x2 Fit(int width, int height)
    {
        var scale = Math.Min(width / Width, height / Height);
        return new(scale, 0, 0, scale, MathF.Round((width - Width * scale) / 2), MathF.Round((height - Height * scale) / 2));
    }
}
