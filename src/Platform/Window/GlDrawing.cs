using SkiaSharp;
using static SDL.SDL3;

namespace Dornapel.Platform.Window;

/// <summary>Drawing by the graphics processor.</summary>
public static class GlDrawing
{
    /// <summary>For the OpenGL context that is current. Null when its functions are not the ones that drawing needs.</summary>
    public static GRContext? TryCreate()
    {
        using var functions = GRGlInterface.Create(FindFunction);
        return functions is null ? null : GRContext.CreateGl(functions, Thrift.Options);
    }

    /// <summary>
    /// The window knows whose the functions are: left to itself, drawing asks X11, also where the window is Wayland's.
    /// Those of EGL are asked for only to learn of extensions that the game doesn't use, and what X11 hands out for them crashes.
    /// </summary>
    private static nint FindFunction(string name) => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name);
}
