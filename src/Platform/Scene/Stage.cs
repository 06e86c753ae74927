using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>Everything that is visible: a portrait surface that is scaled as a whole to the size of a window or a picture file.</summary>
public sealed class Stage : IDisposable
{
    /// <summary>The size of the game's surface. Nodes that may also be on a wide surface use <see cref="Size"/> instead.</summary>
    public const float Width = 1080;
    public const float Height = 1920;

    private const double MaxSecondsForPictures = 0.4;

    /// <summary>After this many frames without a change, the size of the window counts as final.</summary>
    private const int FramesToSettle = 6;

    private static readonly SKColor Ground = new(0x2a, 0x0a, 0x30);

    /// <summary>The root of all visible nodes.</summary>
    public Node Root { get; }

    /// <summary>The present size of the surface.</summary>
    public Vector2 Size => Root.Size;

    /// <summary>Whether the surface is in landscape format, as for tools.</summary>
    public bool IsWide
    {
        get => Size.X > Size.Y;
        set
        {
            if (value == IsWide) return;
            Root.Size = new(Size.Y, Size.X);
            Resized?.Invoke();
        }
    }

    /// <summary>Space above and below the surface, in its units. The surface is scaled down to make room for it.</summary>
    public (float Above, float Below) Margin
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Resized?.Invoke();
        }
    }

    /// <summary>The root of the nodes in the <see cref="Margin"/> or in front of <see cref="Root"/>. They take no presses.</summary>
    public Node Marginal { get; }

    public Clocks Clocks { get; }

    public Gallery Gallery { get; }

    public Lettering Lettering { get; }

    public Texts Texts
    {
        get;
        init
        {
            field = value;
            value.Changed += () => Label.Reword(Root!);
            value.Changed += () => Label.Reword(Marginal!);
        }
    } = new(json: "{}", Log.Silent);

    /// <summary>The log for nodes on the stage.</summary>
    public Log Log { get; init; } = Log.Silent;

    /// <summary>Whether nobody is watching. Then nothing waits for pictures, so that the speed of drawing makes no difference.</summary>
    public bool IsUnattended { get; init; }

    /// <summary>Whether the game keeps running while the window is minimised or has lost the focus, because a robot plays.</summary>
    public bool RunsUnwatched { get; set; }

    /// <summary>Raised with the name of a sound when a node wants to play it.</summary>
    public event Action<string>? Sounded;

    /// <summary>The present number of pixels for one unit of the surface.</summary>
    public float PixelsPerUnit => Fit(pixels.Width, pixels.Height).M11;

    /// <summary>Raised when the size in pixels or the shape of the surface has changed.</summary>
    public event Action? Resized;

    /// <summary>The wallpaper is blurred, so a few pixels are enough for any window.</summary>
    private const float WallpaperDetail = 0.25f;

    private readonly Painter painter = new();
    private readonly Picture wallpaper;
    private (int Width, int Height) pixels = ((int)Width, (int)Height);
    private Matrix3x2 lastToPixels;
    private int framesUntilSettled;

    /// <param name="wallpaper">The picture beside the surface, for windows of another shape.</param>
    public Stage(Clocks clocks, Gallery gallery, Lettering lettering, string wallpaper = "backdrops/Wallpaper")
    {
        Clocks = clocks;
        Gallery = gallery;
        Lettering = lettering;
        Root = new Node { Name = "Stage", Size = new(Width, Height), Pivot = Node.TopLeft, Clock = clocks.Real };
        Marginal = new Node { Name = "Margin", Pivot = Node.TopLeft, Clock = clocks.Real };
        this.wallpaper = gallery[wallpaper];
    }

    /// <summary>A size in pixels at which this surface looks good.</summary>
    public (int Width, int Height) UsualPixels => IsWide ? (1600, 900) : (540, 960);

    public void Sound(string name) => Sounded?.Invoke(name);

    /// <summary>
    /// Draws the stage as it is now. Returns false while pictures are still being drawn, so that another frame will show more.
    /// </summary>
    public bool Draw(SKCanvas canvas, int width, int height)
    {
        Clocks.Game.ShowMotions();
        Clocks.Real.ShowMotions();
        if (pixels != (width, height))
        {
            pixels = (width, height);
            Resized?.Invoke();
            var isFirstFrame = lastToPixels == default;
            if (!isFirstFrame) framesUntilSettled = FramesToSettle;
        }
        if (framesUntilSettled > 0) framesUntilSettled--;
        painter.IsResizing = framesUntilSettled > 0;
        canvas.Clear(Ground);
        var toPixels = Fit(width, height);
        Gallery.Tidy(toPixels.M11);
        painter.FitSheet(canvas, toPixels.M11);
        painter.ForgetStills();

        // Use whole pixels, or a thin line would shine through around the surface.
        var right = MathF.Floor(toPixels.M31 + Size.X * toPixels.M11);
        var bottom = MathF.Floor(toPixels.M32 + Size.Y * toPixels.M22);
        // A single column or row of pixels beside the surface would look like a line too, so the surface takes it in.
        if (right + 2 > width) right = width;
        if (bottom + 2 > height) bottom = height;
        var area = new SKRect(toPixels.M31, toPixels.M32, right, bottom);

        var saved = canvas.Save();
        canvas.ClipRect(area);
        painter.Begin(canvas, toPixels);
        // A node counts as covering the surface even if rounding keeps it off the outermost pixels.
        const float tolerance = 2;
        painter.Surface = SKRect.Inflate(area, -tolerance, -tolerance);
        painter.Shade = Colour.None;
        painter.HasSides = area.Width < width;
        // Pictures are kept for FramesInUse frames, so hidden nodes need theirs prepared only once in that time.
        painter.PreparesHiddenNodes = Gallery.Frame % Gallery.FramesInUse == 0;
        // Finds what needn't be drawn. If the surface has just moved, everything is drawn, because the frame that a Dim has stored no
        // longer fits.
        if (toPixels == lastToPixels) Root.FindCover(Vector2.Zero, Size);
        lastToPixels = toPixels;
        Root.Draw(painter);
        painter.End();
        canvas.RestoreToCount(saved);
        canvas.ResetMatrix();
        var isSurfaceComplete = painter.Missing == 0 && !painter.IsResizing;
        var isWallpaperComplete = DrawBeside(canvas, area, width, height);
        var isMarginComplete = DrawMarginal(canvas, toPixels);
        return isSurfaceComplete && isWallpaperComplete && isMarginComplete;
    }

    /// <summary>
    /// Prepares the pictures of a node, so that it appears complete. Returns true when all are ready; call it again until then.
    /// </summary>
    public bool Prepare(Node node)
    {
        if (IsUnattended) return true;
        using var nowhere = new SKNoDrawCanvas(pixels.Width, pixels.Height);
        painter.Begin(nowhere, (node.Parent?.MatrixToSurface() ?? Matrix3x2.Identity) * Fit(pixels.Width, pixels.Height));
        var isVisible = node.IsVisible;
        var opacity = node.Opacity;
        node.IsVisible = true;
        node.Opacity = 1;
        node.Draw(painter);
        node.IsVisible = isVisible;
        node.Opacity = opacity;
        return painter.Missing == 0;
    }

    /// <summary>Runs all drawing code without drawing anything, to find errors that a frame would have.</summary>
    /// <returns>The pictures that are squashed, because they are stretched but have no cut lines.</returns>
    public IReadOnlyCollection<Picture> Rehearse()
    {
        painter.Distorted.Clear();
        using var nowhere = new SKNoDrawCanvas(pixels.Width, pixels.Height);
        painter.Begin(nowhere, Fit(pixels.Width, pixels.Height));
        painter.IsBlind = true;
        try
        {
            Root.Draw(painter);
            return painter.Distorted;
        }
        finally
        {
            painter.IsBlind = false;
        }
    }

    /// <summary>Returns a wait until the pictures of a node are ready, or have taken too long.</summary>
    public Wait Ready(Node node)
    {
        var latest = Clocks.Real.Now + MaxSecondsForPictures;
        return Wait.Until(() => Prepare(node) || Clocks.Real.Now >= latest);
    }

    /// <summary>Converts a pixel of the window to surface units.</summary>
    public Vector2 ToSurface(float x, float y, int width, int height)
    {
        var toPixels = Fit(width, height);
        return new((x - toPixels.M31) / toPixels.M11, (y - toPixels.M32) / toPixels.M22);
    }

    public void Dispose()
    {
        Root.Remove();
        Marginal.Remove();
        painter.Dispose();
    }

    /// <summary>Converts surface units to pixels of the window.</summary>
    internal Matrix3x2 Fit(int width, int height)
    {
        var whole = Fit(Size.X, Size.Y + Margin.Above + Margin.Below, width, height, Math.Min);
        return whole with { M32 = whole.M32 + MathF.Round(Margin.Above * whole.M22) };
    }

    private bool DrawMarginal(SKCanvas canvas, Matrix3x2 toPixels)
    {
        if (Marginal.Children.Count == 0) return true;
        painter.Begin(canvas, toPixels);
        Marginal.Draw(painter);
        painter.End();
        canvas.ResetMatrix();
        return painter.Missing == 0;
    }

    /// <summary>Draws the wallpaper around the surface.</summary>
    private bool DrawBeside(SKCanvas canvas, SKRect area, int width, int height)
    {
        if (area.Width >= width && area.Height >= height) return true;
        var saved = canvas.Save();
        canvas.ClipRect(area, SKClipOperation.Difference);
        var wide = wallpaper.Width;
        var high = wallpaper.Height;
        painter.Begin(canvas, Fit(wide, high, width, height, Math.Max), WallpaperDetail);
        painter.Draw(wallpaper, wide / 2, high / 2, wide, high);
        // If a Dim has darkened the whole surface, the wallpaper gets the same shade.
        if (painter.Shade.Alpha > 0) painter.DrawBox(painter.Shade, default, new(wide, high));
        canvas.RestoreToCount(saved);
        canvas.ResetMatrix();
        return painter.Missing == 0;
    }

    /// <summary>Scales a thing to the window without distortion, and centres it on whole pixels.</summary>
    /// <param name="choose">Math.Min to show the whole thing, or Math.Max to fill the window.</param>
    private static Matrix3x2 Fit(float thingWidth, float thingHeight, int width, int height, Func<float, float, float> choose)
    {
        var scale = choose(width / thingWidth, height / thingHeight);
        return new(scale, 0, 0, scale, MathF.Round((width - thingWidth * scale) / 2), MathF.Round((height - thingHeight * scale) / 2));
    }
}
