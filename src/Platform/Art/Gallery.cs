using Dornapel.Platform.Logging;
using SkiaSharp;

namespace Dornapel.Platform.Art;

/// <summary>
/// The game's pictures, by folder and name: <c>gallery["drops/BlueColor"]</c>. Each is drawn once for every size at which it is shown, on
/// other threads, and cached on disk for the next start.
/// </summary>
public sealed class Gallery : IDisposable
{
    /// <summary>
    /// The memory for pictures that are not being shown, in bytes. When it is full, the pictures that were shown longest ago are dropped,
    /// and drawn again when they are needed. A window larger than 540 x 960 gets more memory, because its pictures are larger.
    /// </summary>
    public long MaxSpareBytes { get; set; } = 4 << 20;

    /// <summary>The memory that all pictures take.</summary>
    public long Bytes { get; private set; }

    /// <summary>A picture counts as being shown for this many frames after it was last drawn.</summary>
    internal const int FramesInUse = 6;

    internal long Frame { get; private set; }

    /// <summary>The names that were asked for, but have no usable picture.</summary>
    public IEnumerable<string> Missing => pictures.Where(entry => entry.Value.ReadSvg is null).Select(entry => entry.Key);

    private readonly string folder;
    private readonly Log log;
    private readonly RasterCache cache;
    private readonly Dictionary<string, Picture> pictures = [];
    private readonly List<(Picture Picture, Raster Raster)> rasters = [];
    private readonly List<Task> tasks = [];
    private readonly SemaphoreSlim freeThreads = new(Math.Clamp(Environment.ProcessorCount - 1, 1, 6));

    /// <param name="folder">The folder of the SVG files.</param>
    /// <param name="cacheFolder">The folder for finished pictures. Null if they are not kept between runs.</param>
    /// <param name="log">Receives an error for each missing or broken picture.</param>
    public Gallery(string folder, string? cacheFolder, Log log)
    {
        this.folder = folder;
        this.log = log;
        cache = new RasterCache(cacheFolder, log);
        tasks.Add(Task.Run(cache.Trim));
    }

    /// <summary>
    /// A picture by its name, or by its full path without the ending. A missing picture is replaced by a visible placeholder.
    /// </summary>
    public Picture this[string name]
    {
        get
        {
            if (pictures.TryGetValue(name, out var picture)) return picture;
            picture = Read(name);
            pictures[name] = picture;
            return picture;
        }
    }

    /// <summary>Whether the picture exists. False for a missing picture, also while its placeholder is shown.</summary>
    public bool Has(string name) => pictures.TryGetValue(name, out var picture)
        ? picture.ReadSvg is not null
        : File.Exists(Path.Combine(folder, name + ".svg"));

    /// <summary>
    /// Draws a picture once, small, and returns whether there is anything to see. The log receives its faults. Thread-safe.
    /// </summary>
    public bool IsVisible(Picture picture)
    {
        const int side = 32;
        using var image = cache.Fetch(picture, side, side);
        using var pixels = image.PeekPixels();
        return pixels.GetPixelSpan().ContainsAnyExcept((byte)0);
    }

    /// <summary>
    /// Reads a PNG, JPEG or WebP picture from outside, and crops it to a square. Returns null for anything else, or a huge one.
    /// </summary>
    public Picture? Import(byte[] file)
    {
        const int maxSide = 2048;
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null || codec.Info.Width > maxSide || codec.Info.Height > maxSide) return null;

        // The SVG says PNG for every format, because the renderer recognises the true one by itself.
        return new(this, "Imported", () => $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 128 128">
            <clipPath id="a"><rect width="128" height="128" rx="26"/></clipPath>
            <g clip-path="url(#a)"><image width="128" height="128" preserveAspectRatio="xMidYMid slice"
            href="data:image/png;base64,{Convert.ToBase64String(file)}"/></g></svg>
            """);
    }

    /// <summary>Reads a text file beside the pictures, such as the positions of an object's parts.</summary>
    public string ReadText(string file) => File.ReadAllText(Path.Combine(folder, file));

    /// <summary>Waits until every requested picture is drawn.</summary>
    public void WaitForPictures()
    {
        Task.WaitAll(tasks);
        tasks.Clear();
    }

    public void Dispose()
    {
        WaitForPictures();
        foreach (var (picture, raster) in rasters) Free(picture, raster);
        rasters.Clear();
        pictures.Clear();
        freeThreads.Dispose();
    }

    /// <summary>Frees memory. Called before each frame.</summary>
    /// <param name="detail">The pixels for one unit of the surface.</param>
    internal void Tidy(float detail)
    {
        Frame++;
        tasks.RemoveAll(task => task.IsCompletedSuccessfully);

        // A window of 540 x 960 has a detail of 0.5.
        var maxSpareBytes = (long)(MaxSpareBytes * Math.Max(1, 4 * detail * detail));
        if (Bytes <= maxSpareBytes) return;
        var excess = rasters.Sum(entry => IsSpare(entry.Raster) ? entry.Raster.Bytes : 0) - maxSpareBytes;
        if (excess <= 0) return;
        var spare = rasters.Where(entry => IsSpare(entry.Raster)).OrderBy(entry => entry.Raster.LastUsedFrame).ToList();
        foreach (var (picture, raster) in spare)
        {
            rasters.Remove((picture, raster));
            Free(picture, raster);
            excess -= raster.Bytes;
            if (excess <= 0) return;
        }

        bool IsSpare(Raster raster) => raster.LastUsedFrame < Frame - FramesInUse && raster.Image is not null;
    }

    /// <summary>Draws a picture on another thread.</summary>
    internal void Make(Picture picture, Raster raster)
    {
        rasters.Add((picture, raster));
        Bytes += raster.Bytes;
        tasks.Add(Task.Run(async () =>
        {
            await freeThreads.WaitAsync();
            try
            {
                raster.Finish(cache.Fetch(picture, raster.Width, raster.Height));
            }
            finally
            {
                freeThreads.Release();
            }
        }));
    }

    private void Free(Picture picture, Raster raster)
    {
        Bytes -= raster.Bytes;
        picture.Forget(raster);
        raster.Dispose();
    }

    private Picture Read(string name)
    {
        try
        {
            return new Picture(this, name, () => ReadText(name + ".svg"));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or FormatException)
        {
            log.Error($"There is no usable picture {name}.svg, a stand-in takes its place: {fault.Message}");
            return new Picture(this, name, null);
        }
    }
}
