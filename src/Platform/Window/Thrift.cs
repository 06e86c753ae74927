using System.Runtime.InteropServices;
using SkiaSharp;

namespace Dornapel.Platform.Window;

/// <summary>Keeps small what drawing leaves behind in memory. Left alone, it would grow to several times what the game needs.</summary>
public sealed partial class Thrift
{
    private const int FramesBetweenSweeps = 60;
    private const long KeptForMilliseconds = 1_000;

    // The room for textures: the sheet of small pictures, and so many pictures of the whole window.
    private const long Sheet = 16 << 20;
    private const int Windows = 14;

    private readonly GRContext? skia;
    private int frames;

    /// <summary>One typeface needs less room than is usual.</summary>
    public static GRContextOptions Options => new() { GlyphCacheTextureMaximumBytes = 2 << 20 };

    /// <param name="skia">Null where the processor draws.</param>
    public Thrift(GRContext? skia)
    {
        this.skia = skia;
        if (!HasGlibc) return;
        const int mapsFrom = -3, trimsFrom = -1;
        // Pixels get pages of their own, which go back to the system with them. Between small things they would leave holes.
        // The blocks of 64 KB that a software driver takes in every frame stay just below, and are kept for the next frame.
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
