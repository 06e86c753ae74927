using System.Numerics;
using Dornapel.Platform.Art;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>Takes pictures of the stage without a window or a graphics processor.</summary>
public static class Snapshot
{
    private const int Gap = 8;

    /// <summary>
    /// Saves several moments of the stage side by side as a PNG. <paramref name="advance"/> runs the program for some seconds.
    /// </summary>
    public static void Save(Stage stage, string file, int width, int height, int moments, double every, Action<double> advance)
    {
        using var surface = SKSurface.Create(new SKImageInfo(moments * (width + Gap) - Gap, height))
            ?? throw new IOException($"{moments} moments of {width} x {height} pixels are too much for one picture.");
        surface.Canvas.Clear(SKColors.White);
        for (var i = 0; i < moments; i++)
        {
            if (i > 0) advance(every);
            using var picture = Take(stage, width, height);
            surface.Canvas.DrawImage(picture, i * (width + Gap), 0, SKSamplingOptions.Default);
        }
        Write(surface, file);
    }

    /// <summary>The complete stage at this moment.</summary>
    public static SKImage Take(Stage stage, int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        // The first drawing determines the sizes of the pictures, and the next requests them.
        stage.Draw(surface.Canvas, width, height);
        while (!stage.Draw(surface.Canvas, width, height)) stage.Gallery.WaitForPictures();
        return surface.Snapshot();
    }

    /// <summary>The complete stage at this moment, as a PNG without transparency.</summary>
    public static byte[] Png(Stage stage, int width, int height)
    {
        using var picture = Take(stage, width, height);
        using var pixels = picture.PeekPixels();
        using var opaque = pixels.WithAlphaType(SKAlphaType.Opaque);
        using var png = opaque.Encode(SKEncodedImageFormat.Png, 100)!;
        return png.ToArray();
    }

    /// <summary>One node as a PNG with a transparent background, one pixel for each unit.</summary>
    public static byte[] Of(Node node, Gallery gallery)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(node.Width), (int)MathF.Ceiling(node.Height)));
        using var painter = new Painter();
        // The first drawing determines the sizes of the pictures.
        for (var i = 0; i < 2 || painter.Missing > 0; i++)
        {
            gallery.WaitForPictures();
            surface.Canvas.Clear();
            painter.Begin(surface.Canvas, Matrix3x2.Identity);
            node.DrawContents(painter);
        }
        using var picture = surface.Snapshot();
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    internal static void Write(SKSurface surface, string file)
    {
        using var picture = surface.Snapshot();
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        using var stream = File.Create(file);
        png.SaveTo(stream);
    }
}
