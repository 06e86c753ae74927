namespace Dornapel.Game.DevTools;

/// <summary>Calculates the size to which a picture is padded for a compression that works in blocks.</summary>
/// <param name="targetCompressionSize">The longer side after the compression, or 0 for the picture's own.</param>
public sealed record SpriteCompressionResolutionConverter(int targetDividableRatio = 4, int targetCompressionSize = 0)
{
    public (int Width, int Height) Convert((int Width, int Height) size) => (Up(size.Width), Up(size.Height));

    public (int Width, int Height) ConvertSpritesAccordingToTargetResolution((int Width, int Height) size)
    {
        if (targetCompressionSize <= 0) return Convert(size);
        var (width, height) = size;
        var (wide, high) = width >= height
            ? (targetCompressionSize, Math.Max(1, targetCompressionSize * height / width))
            : (Math.Max(1, targetCompressionSize * width / height), targetCompressionSize);
        // Rounding must never cut off a part of the picture.
        return (Up(wide) == wide ? width : Math.Max(width, Up(wide) * height / high),
            Up(high) == high ? height : Math.Max(height, width * Up(high) / wide));
    }

    private int Up(int length) => (length + targetDividableRatio - 1) / targetDividableRatio * targetDividableRatio;
}
