/*
 * Draws the window's pictures with Skia through OpenGL. GameWindow calls RequestOpenGl, creates
 * the window and then calls TryCreate; if that returns null, it falls back to MemoryCanvas. For
 * each picture, Begin hands out the canvas and Show brings the result to the screen, so Show needs
 * an earlier Begin.
 */
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Dornapel.Platform.Window;

internal sealed unsafe class GlCanvas : WindowCanvas
{
    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* gl;
    private readonly GRContext skia;
    private readonly MemoryLimits limits;
    private GRBackendRenderTarget? target;
    private SKSurface? surface;

    private GlCanvas(SDL_Window* window, SDL_GLContextState* gl, GRContext skia)
    {
        this.window = window;
        this.gl = gl;
        this.skia = skia;
        limits = new(skia);
    }

    /// <summary>Sets the options for the window's OpenGL context. Call it before creating the window.</summary>
    public static void RequestOpenGl()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
    }

    /// <summary>Returns null and the reason if the system can't draw with OpenGL.</summary>
    public static GlCanvas? TryCreate(SDL_Window* window, out string reason)
    {
        reason = "";
        var gl = SDL_GL_CreateContext(window);
        if (gl == null)
        {
            reason = SDL_GetError() ?? "no context";
            return null;
        }
        if (GlDrawing.TryCreate() is { } skia)
        {
            const int everyRefresh = 1;
            SDL_GL_SetSwapInterval(everyRefresh);
            return new GlCanvas(window, gl, skia);
        }
        reason = "the driver lacks functions that drawing needs";
        // No GlCanvas exists to own the context, so it is destroyed here.
        SDL_GL_DestroyContext(gl);
        return null;
    }

    public override SKCanvas Begin(int width, int height)
    {
        // The surface is reused until the size in pixels changes: going from 800 x 600 to 800 x
        // 601 replaces both objects, an unchanged size neither.
        if (target is null || target.Width != width || target.Height != height)
        {
            surface?.Dispose();
            target?.Dispose();
            const uint framebufferOfWindow = 0, rgba8 = 0x8058;
            var framebuffer = new GRGlFramebufferInfo(framebufferOfWindow, rgba8);
            target = new GRBackendRenderTarget(width, height, sampleCount: 0, stencilBits: 8, framebuffer);
            // OpenGL counts the window's rows from the bottom, so with a top-left origin the
            // picture would be upside down.
            surface = SKSurface.Create(skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }
        return surface!.Canvas;
    }

    public override void Show()
    {
        // Skia queues its drawing. Flush and Submit hand it to OpenGL before the swap, which would
        // otherwise show an unfinished picture.
        surface!.Flush();
        skia.Submit();
        SDL_GL_SwapWindow(window);
        limits.AfterFrame(target!.Width, target.Height);
    }

    public override void Dispose()
    {
        // What was made with the context goes first, the context itself last.
        surface?.Dispose();
        target?.Dispose();
        skia.Dispose();
        SDL_GL_DestroyContext(gl);
    }
}
