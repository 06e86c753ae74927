using SkiaSharp;
using static SDL.SDL3;

namespace Dornapel.Platform.Window;

/// <summary>Sets up Skia to draw with OpenGL.</summary>
public static class GlDrawing
{
    /// <summary>Uses the current OpenGL context. Returns null if it lacks functions that Skia needs.</summary>
    public static GRContext? TryCreate()
    {
        using var functions = GRGlInterface.Create(FindFunction);
        return functions is null ? null : GRContext.CreateGl(functions, MemoryLimits.Options);
    }

    /// <summary>
    /// Finds OpenGL functions through the window. By default Skia would ask X11, even under Wayland. It also asks for EGL functions, to
    /// look for extensions that the game doesn't use. These functions are reported as missing, because they crash under X11.
    /// </summary>
    private static nint FindFunction(string name) => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name);
}
