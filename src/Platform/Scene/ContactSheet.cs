/*
 * Lays out pictures row by row in a grid of equal cells, in the order of the list, and writes the
 * sheet through Snapshot. The grid is computed first, since the surface needs its full size before
 * anything is drawn.
 */
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>Draws many pictures on one sheet, each with its name below.</summary>
public static class ContactSheet
{
    private const int PictureWidth = 216;
    private const int PictureHeight = 384;
    private const int Gap = 8;
    private const int CaptionHeight = 30;
    private const float FontSize = 20;

    private static readonly SKSamplingOptions Shrinking = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public static void Save(IReadOnlyList<(string Name, string File)> pictures, Lettering lettering, string file)
    {
        // This number of columns makes the sheet about as wide as it is high.
        var columns = Math.Max(1, (int)Math.Ceiling(Math.Sqrt(pictures.Count * 2.0)));
        // Rounds up, so that a last row that isn't full counts too: 7 pictures take 4 columns and
        // 2 rows, a sheet of 904 by 836.
        var rows = (pictures.Count + columns - 1) / columns;
        var sheetSize = new SKImageInfo(columns * (PictureWidth + Gap) + Gap, rows * (PictureHeight + CaptionHeight) + Gap);
        using var surface = SKSurface.Create(sheetSize);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        surface.Canvas.Clear(SKColors.White);
        for (var i = 0; i < pictures.Count; i++)
        {
            var (name, source) = pictures[i];
            var left = Gap + i % columns * (PictureWidth + Gap);
            var top = Gap + i / columns * (PictureHeight + CaptionHeight);
            var cell = SKRect.Create(left, top, PictureWidth, PictureHeight);
            using var picture = SKImage.FromEncodedData(source);
            surface.Canvas.DrawImage(picture, cell.AspectFit(new SKSize(picture.Width, picture.Height)), Shrinking);
            // A name wider than the picture is set smaller: one 432 wide at size 20 gets size 10.
            var size = FontSize * Math.Min(1, PictureWidth / lettering.WidthOf(name, FontSize));
            using var letters = lettering.Typeset(name, size);
            // The baseline lies 20 below the picture, which leaves 10 of the caption's height for
            // descenders.
            surface.Canvas.DrawText(letters, cell.MidX - lettering.WidthOf(name, size) / 2, cell.Bottom + FontSize, ink);
        }
        Snapshot.Write(surface, file);
    }
}
