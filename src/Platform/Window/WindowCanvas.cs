using SkiaSharp;

namespace Dornapel.Platform.Window;

/// <summary>The canvas of a window: OpenGL if it is available, plain memory otherwise.</summary>
internal abstract class WindowCanvas : IDisposable
{
    /// <summary>Returns an empty canvas of exactly this size in pixels.</summary>
    public abstract SKCanvas Begin(int width, int height);

    /// <summary>Shows the finished picture on the screen.</summary>
    public abstract void Show();

    public abstract void Dispose();
}
