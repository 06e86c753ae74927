using SkiaSharp;

namespace Dornapel.Platform.Window;

/// <summary>The canvas of a window: OpenGL if it is available, plain memory otherwise.</summary>
internal abstract class WindowCanvas : IDisposable
{
    /// <summary>Returns the canvas for the next picture. The caller must clear it. The size is that of the window in pixels.</summary>
    public abstract SKCanvas Begin(int width, int height);

    /// <summary>Shows the finished picture on the screen.</summary>
    public abstract void Show();

    public abstract void Dispose();
}
