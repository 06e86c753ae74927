using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// A texture atlas: many small pictures on one large one. A graphics processor draws hundreds of them in the time that a handful of
/// separate pictures takes.
/// </summary>
/// <param name="isSmall">Whether half a sheet is enough, because all pictures are small.</param>
internal sealed class Sheet(GRRecordingContext context, bool isSmall) : IDisposable
{
    private const int Side = 2048;
    private const int MaxPictureSide = 320;
    private const int Gap = 2;
    private const int MinFramesBetweenClears = 600;

    public GRRecordingContext Context => context;

    public bool IsSmall => isSmall;

    public SKImage? Image { get; private set; }

    private readonly int height = isSmall ? Side / 2 : Side;
    private readonly Dictionary<SKImage, SKRect> places = [];
    private readonly HashSet<SKImage> newcomers = [];
    private SKSurface? surface;
    /// <summary>The place for the next picture.</summary>
    private int x;
    private int y;
    private int rowHeight;
    private int framesSinceCleared = MinFramesBetweenClears;

    /// <summary>Returns the place of a picture on the sheet. A small picture that is missing is added after this frame.</summary>
    public SKRect? Find(SKImage picture)
    {
        if (places.TryGetValue(picture, out var place)) return place;
        if (picture.Width <= MaxPictureSide && picture.Height <= MaxPictureSide) newcomers.Add(picture);
        return null;
    }

    /// <summary>Adds the missing pictures. Called at the end of each frame.</summary>
    public void TakeIn()
    {
        framesSinceCleared++;
        // A picture may have been disposed of since it was requested.
        newcomers.RemoveWhere(picture => picture.Handle == IntPtr.Zero);
        if (newcomers.Count == 0) return;
        surface ??= SKSurface.Create(context, budgeted: true, new SKImageInfo(Side, height));
        if (surface is null) return;
        // Release the last snapshot first, or changing the surface would copy all of it.
        Image?.Dispose();
        surface.Canvas.ResetMatrix();
        foreach (var picture in newcomers)
            if (!TryPlace(picture)) break;
        newcomers.Clear();
        Image = surface.Snapshot();
    }

    public void Dispose()
    {
        Image?.Dispose();
        surface?.Dispose();
    }

    /// <summary>Adds a picture to the present row, or to a new one. Returns false if the sheet is full.</summary>
    private bool TryPlace(SKImage picture)
    {
        if (x + picture.Width > Side)
        {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (y + picture.Height > height)
        {
            // The sheet is full. If it was cleared only recently, there are too many pictures, and the rest are drawn one by one.
            if (framesSinceCleared < MinFramesBetweenClears) return false;
            // Clears the sheet. The next frames add the pictures that are still in use.
            x = 0;
            y = 0;
            rowHeight = 0;
            framesSinceCleared = 0;
            places.Clear();
            surface!.Canvas.Clear(SKColors.Transparent);
            return false;
        }
        surface!.Canvas.DrawImage(picture, x, y, SKSamplingOptions.Default);
        places[picture] = SKRect.Create(x, y, picture.Width, picture.Height);
        // The gaps keep pictures from bleeding into their neighbours.
        x += picture.Width + Gap;
        rowHeight = Math.Max(rowHeight, picture.Height + Gap);
        return true;
    }
}
