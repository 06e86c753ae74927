namespace Dornapel.Game.DevTools;

/// <summary>Calculates the size to which a picture is padded for a compression that works in blocks.</summary>
/// <param name="targetDividableRatio">The side of a block, in pixels.</param>
/// <param name="targetCompressionSize">The longer side after the compression, or 0 for the picture's own.</param>
public sealed record SpriteCompressionResolutionConverter(int targetDividableRatio = 4, int targetCompressionSize = 0)
{
    public (int Width, int Height) Convert((int Width, int Height) size) => (RoundUp(size.Width), RoundUp(size.Height));

    public (int Width, int Height) ConvertSpritesAccordingToTargetResolution((int Width, int Height) size)
    {
        if (targetCompressionSize <= 0) return Convert(size);
        var (width, height) = size;
        var smallWidth = targetCompressionSize;
        var smallHeight = targetCompressionSize;
        if (width >= height) smallHeight = Math.Max(1, targetCompressionSize * height / width);
        else smallWidth = Math.Max(1, targetCompressionSize * width / height);

        // Pads each side so that the picture, once scaled down, consists of whole blocks. No side gets shorter.
        var paddedWidth = RoundUp(smallWidth) == smallWidth ? width : Math.Max(width, RoundUp(smallWidth) * height / smallHeight);
        var paddedHeight = RoundUp(smallHeight) == smallHeight ? height : Math.Max(height, width * RoundUp(smallHeight) / smallWidth);
        return (paddedWidth, paddedHeight);
    }

    private int RoundUp(int length) => (length + targetDividableRatio - 1) / targetDividableRatio * targetDividableRatio;
}
