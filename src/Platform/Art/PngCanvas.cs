using SkiaSharp;

namespace Dornapel.Platform.Art;

/// <summary>Changes the room around a PNG, and none of its pixels.</summary>
public static class PngCanvas
{
    /// <summary>The picture stays in the lower left corner; what is added is clear.</summary>
    /// <param name="resize">Gives the new size for the old.</param>
    /// <returns>Null when the size stays.</returns>
    /// <exception cref="FormatException">It is no picture.</exception>
    public static byte[]? Pad(byte[] png, Func<(int Width, int Height), (int Width, int Height)> resize)
    {
        using var picture = (png.Length > 0 ? SKImage.FromEncodedData(png) : null) ?? throw new FormatException("It is no picture.");
        var (width, height) = resize((picture.Width, picture.Height));
        if ((width, height) == (picture.Width, picture.Height)) return null;
        using var old = SKBitmap.Decode(png, new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var padded = new SKBitmap(old.Info.WithSize(width, height));
        padded.Erase(SKColors.Empty);
        for (var row = 1; row <= old.Height; row++)
            old.GetPixelSpan().Slice((old.Height - row) * old.RowBytes, old.RowBytes)
                .CopyTo(padded.GetPixelSpan()[((height - row) * padded.RowBytes)..]);
        using var encoded = padded.Encode(SKEncodedImageFormat.Png, 100);
        return encoded.ToArray();
    }
}
