using System.Numerics;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>Replaces its children by one picture for good. If they may change again, use <see cref="Node.IsStill"/>.</summary>
public sealed class Photographer(Stage stage) : Node
{
    private SKImage? photo;

    /// <summary>Takes the picture at the present size of the window, shows it, and removes the children.</summary>
    public void CaptureScreenShot()
    {
        if (Children.Count == 0) return;
        var pixels = Vector2.Max(Vector2.Round(Size * stage.PixelsPerUnit), Vector2.One);
        using var surface = SKSurface.Create(new SKImageInfo((int)pixels.X, (int)pixels.Y));
        using var painter = new Painter();
        // A node's pictures get their final sizes only when it is drawn for the second time.
        Expose();
        while (!Expose()) stage.Gallery.WaitForPictures();
        photo = surface.Snapshot();
        Life.Own(photo);
        foreach (var child in Children.ToList()) child.Remove();

        // Draws the children, and returns whether all their pictures were ready.
        bool Expose()
        {
            surface.Canvas.Clear();
            painter.Begin(surface.Canvas, Matrix3x2.CreateScale(pixels / Size));
            Paint(painter);
            foreach (var child in Children) child.Draw(painter);
            painter.End();
            return painter.Missing == 0;
        }
    }

    protected override void Paint(Painter painter)
    {
        // The end of this node's life disposes of the photo, which then has no handle.
        if (photo is { Handle: not 0 }) painter.DrawPhoto(photo, Size);
    }
}
