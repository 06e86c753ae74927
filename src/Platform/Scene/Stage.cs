using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Everything that can be seen: one portrait surface, scaled as one piece into any number of pixels. The same drawing goes to a
/// window or to a picture file.
/// </summary>
public sealed class Stage : IDisposable
{
    /// <summary>Of the game's surface. What may also stand on a wide one asks for <see cref="Size"/>.</summary>
    public const float Width = 1080;
    public const float Height = 1920;

    private const double LongestWait = 0.4;

    /// <summary>After so many frames a new size counts as the one that was wanted.</summary>
    private const int FramesToSettle = 6;

    private static readonly SKColor Ground = new(0x2a, 0x0a, 0x30);

    /// <summary>Holds all that is shown. Its units are those of the surface.</summary>
    public Node Root { get; }

    /// <summary>The surface as it is now.</summary>
    public Vector2 Size => Root.Size;

    /// <summary>The surface lies on its side, as tools want it.</summary>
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

    /// <summary>Room above and below the surface, in its units. The surface is drawn smaller for it; nothing on it moves.</summary>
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

    /// <summary>Holds what is seen in the <see cref="Margin"/>, or over the whole surface. It takes no presses.</summary>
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
    } = new("{}", Log.Silent);

    /// <summary>Where whatever stands on the stage says what is wrong.</summary>
    public Log Log { get; init; } = Log.Silent;

    /// <summary>Nobody looks on: nothing waits for pictures, so it makes no difference how fast they would be made.</summary>
    public bool IsUnattended { get; init; }

    /// <summary>Time goes on although the window has lost the focus or is minimised: a robot plays.</summary>
    public bool RunsUnwatched { get; set; }

    /// <summary>Something on the stage wants to be heard, by the name of its sound.</summary>
    public event Action<string>? Sounded;

    /// <summary>How many pixels a unit of the surface has now.</summary>
    public float PixelsPerUnit => Fit(pixels.Width, pixels.Height).M11;

    /// <summary>The stage is drawn into another number of pixels from now on, or has another shape.</summary>
    public event Action? Resized;

    /// <summary>It is blurred: a few pixels show it as well, are there at once, and do for a window of any size.</summary>
    private const float WallpaperDetail = 0.25f;

    private readonly Painter painter = new();
    private readonly Picture wallpaper;
    private (int Width, int Height) pixels = ((int)Width, (int)Height);
    private Matrix3x2 lastSurface;
    private int framesToSettle;

    /// <param name="clocks">What moves on the stage moves by these.</param>
    /// <param name="gallery">The pictures.</param>
    /// <param name="lettering">The typeface.</param>
    /// <param name="wallpaper">The picture that a window of another shape shows beside the surface.</param>
    public Stage(Clocks clocks, Gallery gallery, Lettering lettering, string wallpaper = "backdrops/Wallpaper")
    {
        Clocks = clocks;
        Gallery = gallery;
        Lettering = lettering;
        Root = new Node { Name = "Stage", Size = new(Width, Height), Pivot = Vector2.Zero, Clock = clocks.Real };
        Marginal = new Node { Name = "Margin", Pivot = Vector2.Zero, Clock = clocks.Real };
        this.wallpaper = gallery[wallpaper];
    }

    /// <summary>Pixels that show this surface well.</summary>
    public (int Width, int Height) UsualPixels => IsWide ? (1600, 900) : (540, 960);

    public void Sound(string name) => Sounded?.Invoke(name);

    /// <summary>Draws the stage as it stands now. False while pictures are still being made: another frame will show more.</summary>
    public bool Draw(SKCanvas canvas, int width, int height)
    {
        Clocks.Game.ShowMotions();
        Clocks.Real.ShowMotions();
        if (pixels != (width, height))
        {
            pixels = (width, height);
            Resized?.Invoke();
            if (lastSurface != default) framesToSettle = FramesToSettle;
        }
        painter.IsResizing = framesToSettle > 0 && --framesToSettle > 0;
        canvas.Clear(Ground);
        var surface = Fit(width, height);
        Gallery.Tidy(surface.M11);
        painter.FitSheet(canvas, surface.M11);
        painter.ForgetStills();
        // Only whole pixels: half covered ones would shine through as a line round the surface. So would a last one beside it.
        var right = MathF.Floor(surface.M31 + Size.X * surface.M11);
        var bottom = MathF.Floor(surface.M32 + Size.Y * surface.M22);
        var area = new SKRect(surface.M31, surface.M32, right + 2 > width ? width : right, bottom + 2 > height ? height : bottom);
        var saved = canvas.Save();
        canvas.ClipRect(area);
        painter.Begin(canvas, surface);
        painter.Surface = SKRect.Inflate(area, -2, -2);
        painter.Shade = Colour.None;
        painter.HasSides = area.Width < width;
        painter.VisitsHidden = Gallery.Frame % Gallery.FramesInUse == 0;
        // Once the surface has moved, the picture that a dark keeps of what is behind it no longer fits.
        if (surface == lastSurface) Root.FindCover(Vector2.Zero, Size);
        lastSurface = surface;
        Root.Draw(painter);
        painter.End();
        canvas.RestoreToCount(saved);
        canvas.ResetMatrix();
        var isComplete = painter.Missing == 0 && !painter.IsResizing;
        isComplete &= DrawBeside(canvas, area, width, height);
        return DrawMarginal(canvas, surface) && isComplete;
    }

    /// <summary>
    /// Has the pictures of a node made before it is shown, so that it opens complete. True once all are there: ask again until then.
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

    /// <summary>Has everything paint itself on nothing, and makes no picture. What would go wrong in a frame goes wrong here.</summary>
    public void Rehearse()
    {
        using var nowhere = new SKNoDrawCanvas(pixels.Width, pixels.Height);
        painter.Begin(nowhere, Fit(pixels.Width, pixels.Height));
        painter.IsBlind = true;
        try
        {
            Root.Draw(painter);
        }
        finally
        {
            painter.IsBlind = false;
        }
    }

    /// <summary>For a routine that is about to show a node: waits until its pictures are there, but not for long.</summary>
    public Wait Ready(Node node)
    {
        var latest = Clocks.Real.Now + LongestWait;
        return Wait.Until(() => Prepare(node) || Clocks.Real.Now >= latest);
    }

    /// <summary>From a pixel of the window to the surface.</summary>
    public Vector2 ToSurface(float x, float y, int width, int height)
    {
        var surface = Fit(width, height);
        return new((x - surface.M31) / surface.M11, (y - surface.M32) / surface.M22);
    }

    public void Dispose()
    {
        Root.Remove();
        Marginal.Remove();
        painter.Dispose();
    }

    /// <summary>From the surface to the pixels of a window.</summary>
    internal Matrix3x2 Fit(int width, int height)
    {
        var whole = Fit(Size.X, Size.Y + Margin.Above + Margin.Below, width, height, Math.Min);
        return whole with { M32 = whole.M32 + MathF.Round(Margin.Above * whole.M22) };
    }

    private bool DrawMarginal(SKCanvas canvas, Matrix3x2 surface)
    {
        if (Marginal.Children.Count == 0) return true;
        painter.Begin(canvas, surface);
        Marginal.Draw(painter);
        painter.End();
        canvas.ResetMatrix();
        return painter.Missing == 0;
    }

    private bool DrawBeside(SKCanvas canvas, SKRect area, int width, int height)
    {
        if (area.Width >= width && area.Height >= height) return true;
        var saved = canvas.Save();
        canvas.ClipRect(area, SKClipOperation.Difference);
        var wide = wallpaper.Width;
        var high = wallpaper.Height;
        painter.Begin(canvas, Fit(wide, high, width, height, Math.Max), WallpaperDetail);
        painter.Draw(wallpaper, wide / 2, high / 2, wide, high);
        if (painter.Shade.Alpha > 0) painter.DrawBox(painter.Shade, default, new(wide, high));
        canvas.RestoreToCount(saved);
        canvas.ResetMatrix();
        return painter.Missing == 0;
    }

    // In the middle, on whole pixels, scaled as one piece.
    private static Matrix3x2 Fit(float thingWidth, float thingHeight, int width, int height, Func<float, float, float> choose)
    {
        var scale = choose(width / thingWidth, height / thingHeight);
        return new(scale, 0, 0, scale, MathF.Round((width - thingWidth * scale) / 2), MathF.Round((height - thingHeight * scale) / 2));
    }
}
