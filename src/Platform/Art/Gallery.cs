using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Art;

/// <summary>
/// The game's pictures, by folder and name: <c>gallery["drops/BlueColor"]</c>. Each is drawn once for every size at which it is
/// shown, on other threads, and remembered on disk for the next start.
/// </summary>
public sealed class Gallery : IDisposable
{
    /// <summary>When all pixels together take more bytes than this, pictures that nobody has drawn for a while are dropped.</summary>
    private const long Room = 96 << 20;

    private const double DropsAfter = 20;

    internal double Now { get; private set; }

    private readonly string folder;
    private readonly Log log;
    private readonly RasterCache cache;
    private readonly Dictionary<string, Picture> pictures = [];
    private readonly List<Task> making = [];
    private readonly SemaphoreSlim desks = new(Math.Clamp(Environment.ProcessorCount - 1, 1, 6));
    private double droppedAt;

    /// <param name="folder">Where the SVG files lie.</param>
    /// <param name="cacheFolder">Where finished pictures are kept between runs; null keeps none.</param>
    /// <param name="log">Hears of missing and broken pictures.</param>
    public Gallery(string folder, string? cacheFolder, Log log)
    {
        this.folder = folder;
        this.log = log;
        cache = new RasterCache(cacheFolder, log);
        making.Add(Task.Run(cache.Trim));
    }

    /// <summary>A picture by its name. A missing one is a visible stand-in.</summary>
    public Picture this[string name]
    {
        get
        {
            if (!pictures.TryGetValue(name, out var picture)) pictures[name] = picture = Read(name);
            return picture;
        }
    }

    public bool Has(string name) => pictures.ContainsKey(name) || File.Exists(Path.Combine(folder, name + ".svg"));

    /// <summary>A text that lies beside the pictures, such as where the parts of a thing go.</summary>
    public string ReadText(string file) => File.ReadAllText(Path.Combine(folder, file));

    /// <summary>Waits until every picture that was asked for is there.</summary>
    public void WaitForPictures()
    {
        Task.WaitAll(making);
        making.Clear();
    }

    public void Dispose()
    {
        WaitForPictures();
        foreach (var picture in pictures.Values) picture.DropUnused(double.PositiveInfinity);
        pictures.Clear();
        desks.Dispose();
    }

    /// <summary>Once a frame: lets go of what has not been drawn for long.</summary>
    internal void Tidy(double now)
    {
        Now = now;
        if (now < droppedAt + DropsAfter / 4) return;
        droppedAt = now;
        if (pictures.Values.Sum(picture => picture.Bytes) < Room) return;
        foreach (var picture in pictures.Values) picture.DropUnused(now - DropsAfter);
    }

    internal void Make(Picture picture, Raster raster) => making.Add(Task.Run(async () =>
    {
        await desks.WaitAsync();
        try
        {
            raster.Finish(cache.Fetch(picture, raster.Width, raster.Height));
        }
        finally
        {
            desks.Release();
        }
    }));

    private Picture Read(string name)
    {
        try
        {
            return new Picture(this, name, File.ReadAllText(Path.Combine(folder, name + ".svg")));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or FormatException)
        {
            log.Error($"There is no usable picture {name}.svg, a stand-in takes its place: {fault.Message}");
            return new Picture(this, name, null);
        }
    }
}
