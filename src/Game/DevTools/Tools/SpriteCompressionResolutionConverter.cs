namespace Dornapel.Game.DevTools;

/// <summary>The size to which a picture is padded, so that a compression that works in blocks can take it.</summary>
/// <param name="targetCompressionSize">The longer side at which it will be compressed; 0: its own.</param>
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
        // Rounding never cuts anything off.
        return (Up(wide) == wide ? width : Math.Max(width, Up(wide) * height / high),
            Up(high) == high ? height : Math.Max(height, width * Up(high) / wide));
    }

    private int Up(int length) => (length + targetDividableRatio - 1) / targetDividableRatio * targetDividableRatio;
}
