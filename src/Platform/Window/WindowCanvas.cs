using SkiaSharp;

namespace Dornapel.Platform.Window;

/// <summary>What a window is painted on: the graphics processor where there is one, plain memory elsewhere.</summary>
internal abstract class WindowCanvas : IDisposable
{
    /// <summary>A canvas of exactly this many pixels. Its old picture is gone.</summary>
    public abstract SKCanvas Begin(int width, int height);

    /// <summary>Brings the finished picture to the screen.</summary>
    public abstract void Show();

    public abstract void Dispose();
}
