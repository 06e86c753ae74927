using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Dornapel.Platform.Window;

/// <summary>Draws by processor into the memory of the window, where OpenGL is missing.</summary>
internal sealed unsafe class MemoryCanvas(SDL_Window* window) : WindowCanvas
{
    private readonly MemoryLimits limits = new(skia: null);
    private SKSurface? surface;
    private (nint Pixels, int Width, int Height, int Pitch) drawnMemory;

    public override SKCanvas Begin(int width, int height)
    {
        var memory = SDL_GetWindowSurface(window);
        if (memory == null) throw new InvalidOperationException($"The window has no picture to draw on: {SDL_GetError()}");
        // A window of another size has other memory, which may begin at the same address.
        var current = (memory->pixels, memory->w, memory->h, memory->pitch);
        if (surface is null || drawnMemory != current)
        {
            surface?.Dispose();
            drawnMemory = current;
            var format = new SKImageInfo(memory->w, memory->h, SKColorType.Bgra8888, SKAlphaType.Opaque);
            surface = SKSurface.Create(format, memory->pixels, memory->pitch);
        }
        return surface.Canvas;
    }

    public override void Show()
    {
        surface!.Flush();
        SDL_UpdateWindowSurface(window);
        limits.AfterFrame(surface.Canvas.DeviceClipBounds.Width, surface.Canvas.DeviceClipBounds.Height);
    }

    public override void Dispose() => surface?.Dispose();
}
