using SkiaSharp;

namespace Dornapel.Platform.Art;

/// <summary>The pixels of a picture at one size. <see cref="Image"/> is null until they are drawn.</summary>
internal sealed class Raster(int width, int height) : IDisposable
{
    public int Width => width;

    public int Height => height;

    public SKImage? Image => image;

    public long Bytes => width * height * 4L;

    /// <summary>The number of the latest frame that needed this raster.</summary>
    public long LastUsedFrame { get; set; }

    private volatile SKImage? image;

    public void Finish(SKImage finished) => image = finished;

    public void Dispose() => image?.Dispose();
}
