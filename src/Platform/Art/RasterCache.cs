using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Dornapel.Platform.Logging;
using SkiaSharp;
using Svg.Skia;

namespace Dornapel.Platform.Art;

/// <summary>Draws pictures, and caches the pixels on disk for the next start.</summary>
internal sealed class RasterCache(string? folder, Log log)
{
    /// <summary>A file begins with <see cref="Magic"/> (4 bytes) and a number that is 1 for an opaque picture (8 bytes).</summary>
    private const int HeaderSize = 12;
    /// <summary>
    /// Load ignores a file that begins with another number, so changing this number discards the
    /// files saved before.
    /// </summary>
    private const int Magic = 0x31585044;
    private const long MaxFolderBytes = 256 << 20;
    private const long BytesBetweenTrims = 32 << 20;

    // The renderer's version is part of the file name, because a newer renderer may draw a picture better.
    private static readonly string Renderer = $"{typeof(SKSvg).Assembly.GetName().Version} {SkiaSharpVersion.Native}";

    /// <summary>
    /// Set at the first failed save and not reset, so this cache stops writing but still loads
    /// existing files.
    /// </summary>
    private volatile bool hasSavingFailed;
    /// <summary>
    /// Counts pixel bytes saved by all threads, without the headers.
    /// </summary>
    private long bytesSinceTrim;

    /// <summary>Returns the pixels of a picture at this size, from the disk or newly drawn. Thread-safe.</summary>
    public SKImage Fetch(Picture picture, int width, int height)
    {
        if (Read(picture) is not { } svg) return StandIn(width, height);
        if (folder is null) return Draw(picture, svg, width, height);
        // An edited drawing gets another hash and so another file; the outdated one stays until
        // Trim removes it. The six bytes give 12 hex digits, as in BlueColor-64x64- followed by
        // those digits.
        var hash = SHA256.HashData(Encoding.UTF8.GetBytes(Renderer + svg));
        var file = Path.Combine(folder, $"{Path.GetFileName(picture.Name)}-{width}x{height}-{Convert.ToHexString(hash, 0, 6)}");
        if (Load(file, width, height) is { } known) return known;
        var image = Draw(picture, svg, width, height);
        Save(file, image);
        return image;
    }

    /// <summary>When the folder has grown too large, deletes the files that have not been read for the longest time.</summary>
    public void Trim()
    {
        if (folder is null || !Directory.Exists(folder)) return;
        try
        {
            // Files are visited from the most recently read. Once the sum passes the limit,
            // bytesLeft stays negative, so all older files go too.
            var bytesLeft = MaxFolderBytes;
            foreach (var file in new DirectoryInfo(folder).EnumerateFiles().OrderByDescending(file => file.LastAccessTimeUtc).ToList())
            {
                bytesLeft -= file.Length;
                if (bytesLeft < 0) file.Delete();
            }
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            log.Debug($"Old pictures in {folder} can't be deleted: {fault.Message}");
        }
    }

    private string? Read(Picture picture)
    {
        try
        {
            return picture.ReadSvg?.Invoke();
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            log.Error($"The picture {picture.Name}.svg has gone, a stand-in takes its place: {fault.Message}");
            return null;
        }
    }

    private SKImage Draw(Picture picture, string text, int width, int height)
    {
        try
        {
            using var svg = new SKSvg();
            if (svg.FromSvg(text) is not { } drawing) throw new FormatException("it can't be read");
            var box = drawing.CullRect;
            return Paint(width, height, canvas =>
            {
                // The translation acts on the drawing first, then the scale. For a box from 10 to
                // 110 and a width of 200, x = 10 lands on 0 and x = 110 on 200.
                canvas.Scale(width / box.Width, height / box.Height);
                canvas.Translate(-box.Left, -box.Top);
                canvas.DrawPicture(drawing);
            });
        }
        catch (Exception fault) when (fault is not OutOfMemoryException)
        {
            log.Error($"The picture {picture.Name}.svg is broken, a stand-in takes its place: {fault.Message}");
            return StandIn(width, height);
        }
    }

    /// <summary>A white cross on magenta, which nobody can overlook.</summary>
    private static SKImage StandIn(int width, int height) => Paint(width, height, canvas =>
    {
        canvas.Scale(width / 8f, height / 8f);
        using var paint = new SKPaint { Color = new SKColor(0xff, 0x2d, 0xd1), IsAntialias = true };
        canvas.DrawRoundRect(0.5f, 0.5f, 7, 7, 1, 1, paint);
        paint.Color = SKColors.White;
        paint.StrokeWidth = 1;
        canvas.DrawLine(2, 2, 6, 6, paint);
        canvas.DrawLine(6, 2, 2, 6, paint);
    });

    /// <summary>
    /// Draws on a surface with transparency, then copies the pixels into an image that outlives it
    /// and is marked opaque if no pixel is transparent.
    /// </summary>
    private static SKImage Paint(int width, int height, Action<SKCanvas> paint)
    {
        using var surface = SKSurface.Create(Info(width, height, isOpaque: false))
            ?? throw new OutOfMemoryException($"There is no memory for a picture of {width} x {height} pixels.");
        paint(surface.Canvas);
        using var pixels = surface.PeekPixels();
        return Image(pixels.GetPixelSpan(), width, height, IsOpaque(pixels.GetPixelSpan()));
    }

    /// <summary>
    /// Null means that the caller has to draw the picture: the file is absent, unreadable, or of
    /// another size or format.
    /// </summary>
    private SKImage? Load(string file, int width, int height)
    {
        try
        {
            if (!File.Exists(file)) return null;
            using var stream = File.OpenRead(file);
            // A 64 x 64 picture needs 12 + 16384 = 16396 bytes. A file cut short fails here.
            if (stream.Length != HeaderSize + width * height * 4) return null;
            Span<byte> header = stackalloc byte[HeaderSize];
            stream.ReadExactly(header);
            if (BitConverter.ToInt32(header) != Magic) return null;
            // Read directly into the bitmap, because an array of this size would stay in memory for a long time.
            using var pixels = new SKBitmap(Info(width, height, isOpaque: header[4] == 1));
            stream.ReadExactly(pixels.GetPixelSpan());
            // Skia can share the pixels of an immutable bitmap with the image instead of copying
            // them.
            pixels.SetImmutable();
            return SKImage.FromBitmap(pixels);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private void Save(string file, SKImage image)
    {
        if (hasSavingFailed) return;
        // The unique name keeps threads that save the same picture apart. The file gets its final
        // name only when complete, so Load doesn't meet a partial one.
        var unfinished = $"{file}.{Guid.NewGuid():n}";
        try
        {
            Directory.CreateDirectory(folder!);
            using var pixels = image.PeekPixels();
            using (var stream = File.Create(unfinished))
            {
                stream.Write(BitConverter.GetBytes(Magic));
                // Written as a long to fill the 8 bytes that HeaderSize counts; Load looks only at
                // the first of them.
                stream.Write(BitConverter.GetBytes((long)(image.AlphaType == SKAlphaType.Opaque ? 1 : 0)));
                stream.Write(pixels.GetPixelSpan());
            }
            File.Move(unfinished, file, overwrite: true);
            // At 16384 bytes each, 2048 pictures of 64 x 64 reach the 32 MiB that start a trim.
            if (Interlocked.Add(ref bytesSinceTrim, pixels.BytesSize) < BytesBetweenTrims) return;
            bytesSinceTrim = 0;
            Trim();
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            hasSavingFailed = true;
            log.Info($"No more pictures are kept for the next start: {fault.Message}");
            TryDelete(unfinished);
        }
    }

    // A half-written file would only take up space on the disk, which may be full.
    private static void TryDelete(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
        }
    }

    private static SKImage Image(ReadOnlySpan<byte> pixels, int width, int height, bool isOpaque) =>
        SKImage.FromPixelCopy(Info(width, height, isOpaque), pixels);

    private static SKImageInfo Info(int width, int height, bool isOpaque) =>
        new(width, height, SKImageInfo.PlatformColorType, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);

    private static bool IsOpaque(ReadOnlySpan<byte> pixels)
    {
        // Alpha is the top byte of each pixel: 0x80ffffff >> 24 is 128, so that picture is not
        // opaque.
        foreach (var pixel in MemoryMarshal.Cast<byte, uint>(pixels))
            if (pixel >> 24 != 255) return false;
        return true;
    }
}
