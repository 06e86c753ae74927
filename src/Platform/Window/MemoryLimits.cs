using System.Runtime.InteropServices;
using SkiaSharp;

namespace Dornapel.Platform.Window;

/// <summary>Limits the memory that drawing takes. Without these limits, the game would use several times what it needs.</summary>
public sealed partial class MemoryLimits
{
    private const int FramesBetweenSweeps = 60;
    private const long KeptForMilliseconds = 1_000;

    // The limit for textures: the sheet of small pictures, and this many pictures of the size of the window.
    private const long Sheet = 16 << 20;
    private const int Windows = 14;

    private readonly GRContext? skia;
    private int frames;

    /// <summary>A smaller glyph cache than the default, which is enough for one typeface.</summary>
    public static GRContextOptions Options => new() { GlyphCacheTextureMaximumBytes = 2 << 20 };

    /// <param name="skia">Null if the processor draws.</param>
    public MemoryLimits(GRContext? skia)
    {
        this.skia = skia;
        if (!HasGlibc) return;
        const int mapsFrom = -3, trimsFrom = -1;
        // Large blocks, such as pixels, are mapped separately, so that they return to the system at once and leave no holes. The 64 KB
        // blocks that a software driver allocates in every frame stay just below this size, and are reused.
        _ = SetAllocatorOption(mapsFrom, 72 << 10);
        _ = SetAllocatorOption(trimsFrom, 16 << 20);
    }

    private static bool HasGlibc { get; } = OperatingSystem.IsLinux()
        && NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, "malloc_trim", out _);

    public void AfterFrame(int width, int height)
    {
        if (frames++ % FramesBetweenSweeps > 0) return;
        skia?.SetResourceCacheLimit(Sheet + 4L * Windows * Math.Max(width * height, 540 * 960));
        skia?.PurgeUnusedResources(KeptForMilliseconds);
        if (HasGlibc) Task.Run(() => GiveBack(0));
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetAllocatorOption(int option, int value);

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int GiveBack(nuint keep);
}
