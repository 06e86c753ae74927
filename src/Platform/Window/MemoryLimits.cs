using System.Runtime.InteropServices;
using SkiaSharp;

namespace Dornapel.Platform.Window;

/// <summary>Limits the memory that drawing takes. Without these limits, the game would use several times what it needs.</summary>
public sealed partial class MemoryLimits
{
    private const int FramesBetweenSweeps = 60;
    private const long KeptForMilliseconds = 1_000;

    // The limit for textures is the sheet of small pictures plus some pictures as large as the window.
    private const long SheetBytes = 16 << 20;
    private const int WindowSizedPictures = 14;
    private const long BytesPerPixel = 4;
    private const int MinWindowPixels = 540 * 960;

    private readonly GRContext? skia;
    private int frames;

    /// <summary>The options for Skia. One typeface needs a smaller glyph cache than the default.</summary>
    public static GRContextOptions Options => new() { GlyphCacheTextureMaximumBytes = 2 << 20 };

    /// <param name="skia">Null if the processor draws.</param>
    public MemoryLimits(GRContext? skia)
    {
        this.skia = skia;
        if (!HasGlibc) return;
        // The numbers of these options in the system's library.
        const int mapThreshold = -3, trimThreshold = -1;
        // Large blocks, such as pixels, are mapped separately, so that they return to the system at once and leave no holes. The 64 KB
        // blocks that a software driver allocates in every frame stay just below this size, and are reused.
        _ = SetAllocatorOption(mapThreshold, 72 << 10);
        _ = SetAllocatorOption(trimThreshold, 16 << 20);
    }

    private static bool HasGlibc { get; } = OperatingSystem.IsLinux()
        && NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, "malloc_trim", out _);

    public void AfterFrame(int width, int height)
    {
        var isSweepDue = frames % FramesBetweenSweeps == 0;
        frames++;
        if (!isSweepDue) return;
        var pictureBytes = BytesPerPixel * Math.Max(width * height, MinWindowPixels);
        skia?.SetResourceCacheLimit(SheetBytes + WindowSizedPictures * pictureBytes);
        skia?.PurgeUnusedResources(KeptForMilliseconds);
        if (HasGlibc) Task.Run(() => GiveBack(keep: 0));
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetAllocatorOption(int option, int value);

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int GiveBack(nuint keep);
}
