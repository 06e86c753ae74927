using SkiaSharp;

namespace Dornapel.Platform.Art;

/// <summary>Enlarges the canvas of a PNG without changing its pixels.</summary>
public static class PngCanvas
{
    /// <summary>Keeps the picture in the lower left corner. New space is transparent.</summary>
    /// <param name="resize">Returns the new size for the old one. No side may become shorter.</param>
    /// <returns>Null if the size stays the same.</returns>
    /// <exception cref="FormatException">The bytes are not a picture.</exception>
    public static byte[]? Pad(byte[] png, Func<(int Width, int Height), (int Width, int Height)> resize)
    {
        using var picture = (png.Length > 0 ? SKImage.FromEncodedData(png) : null) ?? throw new FormatException("It is no picture.");
        var (width, height) = resize((picture.Width, picture.Height));
        if ((width, height) == (picture.Width, picture.Height)) return null;
        using var old = SKBitmap.Decode(png, new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var padded = new SKBitmap(old.Info.WithSize(width, height));
        padded.Erase(SKColors.Empty);
        for (var rowFromBottom = 1; rowFromBottom <= old.Height; rowFromBottom++)
        {
            var row = old.GetPixelSpan().Slice((old.Height - rowFromBottom) * old.RowBytes, old.RowBytes);
            row.CopyTo(padded.GetPixelSpan()[((height - rowFromBottom) * padded.RowBytes)..]);
        }
        using var encoded = padded.Encode(SKEncodedImageFormat.Png, 100);
        return encoded.ToArray();
    }
}
