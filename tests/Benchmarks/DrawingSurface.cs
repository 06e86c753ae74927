/*
 * Gives the benchmarks one way to draw, whether the processor or the graphics processor does the
 * work. A benchmark draws on Canvas and then calls Finish, which returns only when the frame is
 * really complete.
 */
using Dornapel.Platform.Window;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Dornapel.Benchmarks;

/// <summary>A canvas to draw on, and the call that ends a frame there.</summary>
internal sealed class DrawingSurface(SKSurface surface, Action finish)
{
    public SKCanvas Canvas => surface.Canvas;

    public void Finish() => finish();

    /// <summary>
    /// The processor draws during each call, so nothing is left to finish.
    /// </summary>
    public static DrawingSurface OnProcessor(int width, int height) =>
        new(SKSurface.Create(new SKImageInfo(width, height)), () => { });

    /// <summary>
    /// Returns null if SDL, the window or the graphics context can't be had, so the caller has to
    /// check.
    /// </summary>
    public static unsafe DrawingSurface? OnGraphicsProcessor(int width, int height)
    {
        const int coreProfile = 1;
        const uint glRgba8 = 0x8058;
        const int noVerticalSync = 0;
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) return null;
        // SDL reads these attributes when it creates the window and the context, so they must be
        // set before both.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, coreProfile);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        var window = SDL_CreateWindow("Benchmark", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (window is null || SDL_GL_CreateContext(window) is null) return null;
        // Keeps the display's refresh rate out of the measured times.
        SDL_GL_SetSwapInterval(noVerticalSync);
        if (GlDrawing.TryCreate() is not { } context) return null;
        // Framebuffer 0 is the window's own, and its 8 stencil bits match those requested above.
        var target = new GRBackendRenderTarget(width, height, sampleCount: 0, stencilBits: 8, new GRGlFramebufferInfo(0, glRgba8));
        var surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        var limits = new MemoryLimits(context);
        return new(surface, () =>
        {
            context.Flush();
            // Waits for the graphics processor. Otherwise a measurement would end when the work is
            // merely handed over.
            context.Submit(synchronous: true);
            limits.AfterFrame(width, height);
        });
    }
}
