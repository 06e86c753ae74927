using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Small pictures side by side on one large one. A graphics processor draws hundreds of things from one sheet in the time that a
/// handful of separate pictures takes.
/// </summary>
/// <param name="isSmall">Half a sheet will do, because all pictures are small.</param>
internal sealed class Sheet(GRRecordingContext context, bool isSmall) : IDisposable
{
    private const int Side = 2048;
    private const int Largest = 320;
    private const int FramesBetweenClears = 600;

    public GRRecordingContext Context => context;

    public bool IsSmall => isSmall;

    public SKImage? Image { get; private set; }

    private readonly int height = isSmall ? Side / 2 : Side;
    private readonly Dictionary<SKImage, SKRect> places = [];
    private readonly HashSet<SKImage> newcomers = [];
    private SKSurface? surface;
    private int x;
    private int y;
    private int rowHeight;
    private int framesSinceCleared = FramesBetweenClears;

    /// <summary>Where a picture lies on the sheet. One that may lie there but doesn't yet is taken in after this frame.</summary>
    public SKRect? Find(SKImage picture)
    {
        if (places.TryGetValue(picture, out var place)) return place;
        if (picture.Width <= Largest && picture.Height <= Largest) newcomers.Add(picture);
        return null;
    }

    /// <summary>At the end of each frame: takes in what was found missing.</summary>
    public void TakeIn()
    {
        framesSinceCleared++;
        // One that was drawn after the last frame's end may have been thrown away since, as when the size changes.
        newcomers.RemoveWhere(picture => picture.Handle == IntPtr.Zero);
        if (newcomers.Count == 0) return;
        surface ??= SKSurface.Create(context, budgeted: true, new SKImageInfo(Side, height));
        if (surface is null) return;
        // While somebody holds its last picture, the whole sheet would be copied before it changes.
        Image?.Dispose();
        surface.Canvas.ResetMatrix();
        foreach (var picture in newcomers)
            if (!Place(picture)) break;
        newcomers.Clear();
        Image = surface.Snapshot();
    }

    public void Dispose()
    {
        Image?.Dispose();
        surface?.Dispose();
    }

    // Pictures stand in rows, with room between them so that none bleeds into its neighbour.
    private bool Place(SKImage picture)
    {
        if (x + picture.Width > Side)
        {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (y + picture.Height > height)
        {
            // What is still in use comes back with the next frame. When even that is too much, the rest is drawn piece by piece.
            if (framesSinceCleared < FramesBetweenClears) return false;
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
        x += picture.Width + 2;
        rowHeight = Math.Max(rowHeight, picture.Height + 2);
        return true;
    }
}
