using System.Numerics;
using Dornapel.Platform.Art;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Draws one frame. <see cref="Node.Paint"/> gets it with the node's own units in force: (0, 0) is the node's upper left corner.
/// </summary>
public sealed class Painter : IDisposable
{
    private const float LargeBox = 64;

    private static readonly SKSamplingOptions Crisp = new(SKFilterMode.Nearest);
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    private static readonly SKSamplingOptions Shrinking = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    /// <summary>Pictures that are missing in this frame, or blurred, because they are still being made.</summary>
    internal int Missing { get; private set; }

    /// <summary>True while nothing is really drawn: only the pictures are asked for.</summary>
    internal bool IsRehearsing => canvas is SKNoDrawCanvas;

    /// <summary>Not even the pictures are asked for.</summary>
    internal bool IsBlind { get; set; }

    /// <summary>Now and then what a page hides goes through the motions, so that its pictures are there when the page goes.</summary>
    internal bool VisitsHidden { get; set; }

    /// <summary>How many layers are open. A node that opens one counts it here; it ends after the node's children.</summary>
    internal int Layers
    {
        get;
        set
        {
            if (value < field) canvas.Restore();
            field = value;
        }
    }

    private bool IsUpright => state.Matrix is { M12: 0, M21: 0 };

    private readonly SKPaint image = new();
    private readonly SKPaint ink = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    private readonly Dictionary<Colour, SKColorFilter> tints = [];
    private SKCanvas canvas = null!;
    private Sheet? sheet;
    private State state;
    private SKRect covered;

    /// <summary>Draws a picture into a rectangle, given by its middle; the rest happens about that middle.</summary>
    /// <param name="turn">Degrees, counter-clockwise.</param>
    /// <param name="tint">Laid over the picture as strongly as it is opaque: white lets it flash.</param>
    /// <param name="isMoving">Lets it glide between whole pixels. At rest it is crisp, and quicker to draw.</param>
    /// <param name="isLight">Brightens what lies below instead of covering it.</param>
    public void Draw(
        Picture picture, float x, float y, float width, float height,
        float stretchX = 1, float stretchY = 1, float turn = 0, float opacity = 1, Colour tint = default, bool isMoving = false,
        bool isLight = false)
    {
        if (opacity <= 0 || Find(picture, width, height) is not { } found) return;
        var (sin, cos) = turn == 0 ? (0, 1) : MathF.SinCos(-turn * MathF.PI / 180);
        var (scaleX, scaleY) = (stretchX * width / found.Width, stretchY * height / found.Height);
        var place = new Matrix3x2(scaleX * cos, scaleX * sin, -scaleY * sin, scaleY * cos, x, y);
        place.Translation -= Vector2.TransformNormal(new(found.Width / 2f, found.Height / 2f), place);
        var paint = Image(opacity, tint);
        if (isLight) paint.BlendMode = SKBlendMode.Plus;
        DrawImage(found, place * state.Matrix, paint, isMoving || !state.IsStill);
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>Draws a picture that is cut in nine into a rectangle, given by its upper left corner.</summary>
    public void DrawPanel(Picture picture, Vector2 corner, Vector2 size)
    {
        var outer = state;
        state = state with { Matrix = Matrix3x2.CreateTranslation(corner) * state.Matrix };
        Panel.Draw(this, picture, size);
        state = outer;
    }

    public void DrawBox(Colour colour, Vector2 corner, Vector2 size, float round = 0)
    {
        // Soft edges cost every pixel of a box its share, and nobody sees them on a large one that stands upright.
        ink.IsAntialias = round > 0 || !IsUpright || Math.Min(size.X, size.Y) * state.Detail < LargeBox;
        Aim().DrawRoundRect(corner.X, corner.Y, size.X, size.Y, round, round, Fill(colour));
        ink.IsAntialias = true;
    }

    public void DrawLine(Colour colour, Vector2 from, Vector2 to, float width) =>
        Aim().DrawLine(from.X, from.Y, to.X, to.Y, Line(colour, width));

    /// <summary>Has a picture ready that may be shown at any moment, so that it does not come late.</summary>
    public void Keep(Picture picture, float width, float height)
    {
        if (IsBlind) return;
        if (picture.At(PixelsOf(width), PixelsOf(height), out var isExact) is { } found && isExact) sheet?.Find(found);
    }

    /// <summary>Draws nothing outside a rectangle until <see cref="EndClip"/>.</summary>
    public void BeginClip(float left, float top, float width, float height)
    {
        canvas.Save();
        Aim().ClipRect(new SKRect(left, top, left + width, top + height));
    }

    public void EndClip() => canvas.Restore();

    public void Dispose()
    {
        sheet?.Dispose();
        image.Dispose();
        ink.Dispose();
        foreach (var tint in tints.Values) tint.Dispose();
    }

    /// <param name="on">Where to draw.</param>
    /// <param name="surface">From surface units to pixels.</param>
    internal void Begin(SKCanvas on, Matrix3x2 surface)
    {
        (canvas, Missing) = (on, 0);
        state = new State(surface, 1, ScaleOf(surface), true, 0);
    }

    /// <summary>Before a frame of a stage that has so many pixels a unit.</summary>
    internal void FitSheet(SKCanvas on, float detail)
    {
        var isSmall = detail < 0.6f;
        if (on.Context is not { } context || (context == sheet?.Context && isSmall == sheet.IsSmall)) return;
        sheet?.Dispose();
        sheet = new Sheet(context, isSmall);
    }

    internal void End()
    {
        if (canvas.Context is null || sheet is null) return;
        var isFirst = sheet.Image is null;
        sheet.TakeIn();
        if (isFirst && sheet.Image is { } first) WarmUp(first);
    }

    /// <summary>
    /// A graphics processor needs longer than a frame to get ready for each new way of drawing. So all of them are used once before
    /// anything moves, too faintly to be seen.
    /// </summary>
    private void WarmUp(SKImage picture)
    {
        var dot = SKRect.Create(1, 1);
        canvas.SetMatrix(SKMatrix.CreateScale(1f / picture.Width, 1f / picture.Height));
        foreach (var blend in (ReadOnlySpan<SKBlendMode>)[SKBlendMode.SrcOver, SKBlendMode.Plus])
            foreach (var tint in (ReadOnlySpan<Colour>)[Colour.None, Colour.White])
                foreach (var sampling in (ReadOnlySpan<SKSamplingOptions>)[Crisp, Smooth])
                {
                    var paint = Image(0.005f, tint);
                    paint.BlendMode = blend;
                    canvas.DrawImage(picture, 0, 0, sampling, paint);
                    canvas.DrawImage(picture, dot, SKRect.Create(picture.Width, picture.Height), sampling, paint);
                    paint.BlendMode = SKBlendMode.SrcOver;
                }
    }

    /// <param name="place">From the node's units to its parent's.</param>
    /// <param name="opacity">The node's own.</param>
    /// <param name="drawn">How it was drawn in the frame before.</param>
    internal State Enter(Matrix3x2 place, float opacity, ref Drawn drawn)
    {
        var outer = state with { Saved = canvas.SaveCount };
        var matrix = place * state.Matrix;
        var (isStill, scale) = (matrix == drawn.At, ScaleOf(matrix));
        // Pictures are made for the size at which they come to rest, never for each step of a growing panel. What has no size only
        // waits to appear, and what has grown up from a small one may never rest again.
        if (isStill && scale > 0) drawn.Detail = Math.Max(scale, state.Detail / 8);
        else if (drawn.Detail == 0 || (drawn.Detail < state.Detail * 0.75f && scale > state.Detail * 0.9f)) drawn.Detail = state.Detail;
        drawn.At = matrix;
        state = new State(matrix, state.Opacity * opacity, drawn.Detail, isStill, outer.Saved);
        return outer;
    }

    internal void Leave(State outer)
    {
        if (canvas.SaveCount > outer.Saved) canvas.RestoreToCount(outer.Saved);
        state = outer;
    }

    internal void Clip(Vector2 size, float corner)
    {
        canvas.Save();
        Aim();
        if (corner > 0) canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, size.X, size.Y), corner), antialias: true);
        else canvas.ClipRect(new SKRect(0, 0, size.X, size.Y), antialias: !IsUpright);
    }

    internal void DrawPhoto(SKImage photo, Vector2 size) =>
        DrawImage(photo, Matrix3x2.CreateScale(size.X / photo.Width, size.Y / photo.Height) * state.Matrix, Image(), !state.IsStill);

    /// <summary>All that this frame shows so far. Null where the processor draws: there each picture is of its very moment.</summary>
    internal SKImage? TakeFrame() => canvas.Context is null ? null : canvas.Surface?.Snapshot();

    internal void DrawFrame(SKImage frame)
    {
        canvas.ResetMatrix();
        var paint = Image();
        paint.BlendMode = SKBlendMode.Src;
        canvas.DrawImage(frame, 0, 0, Crisp, paint);
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>Draws a picture so that only what lies between the lines, given in its pixels, is stretched.</summary>
    /// <param name="scale">The units that one of its pixels takes.</param>
    internal void DrawCut(SKImage picture, int[] linesX, int[] linesY, Vector2 from, Vector2 to, Vector2 scale)
    {
        var place = Matrix3x2.CreateScale(scale) * state.Matrix;
        var isCrisp = state.IsStill && IsUpright
            && MathF.Abs(place.M11 - 1) * picture.Width < 1.01f && MathF.Abs(place.M22 - 1) * picture.Height < 1.01f;
        (from, to) = (from / scale, to / scale);
        if (isCrisp) (from, to, place) = (Whole(from), Whole(to), Matrix3x2.Identity);
        var filter = isCrisp ? SKFilterMode.Nearest : SKFilterMode.Linear;
        Aim(place).DrawImageLattice(picture, linesX, linesY, new SKRect(from.X, from.Y, to.X, to.Y), filter, Image());

        Vector2 Whole(Vector2 point) => Vector2.Round(Vector2.Transform(point, place));
    }

    /// <summary>Shows what a node has drawn once, after drawing it anew where something in it has changed.</summary>
    internal void DrawStill(Still still, Node node)
    {
        if (!still.IsGood(canvas.Context, node.Size, state.Detail)) Renew(still, node);
        var picture = still.Show(state.Matrix, canvas.DeviceClipBounds, out var place, out var isSolid);
        var paint = Image();
        // A backdrop that leaves nothing free need not be mixed with what lies below.
        if (isSolid && paint.Color.Alpha == 255) paint.BlendMode = SKBlendMode.Src;
        DrawImage(picture, place, paint, !state.IsStill);
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>The picture with as many pixels as a rectangle of so many units covers.</summary>
    internal SKImage? Find(Picture picture, float width, float height)
    {
        if (IsBlind) return null;
        var found = picture.At(PixelsOf(width), PixelsOf(height), out var isExact);
        if (!isExact) Missing++;
        return found;
    }

    /// <summary>The canvas with this node's units in force.</summary>
    internal SKCanvas Aim() => Aim(state.Matrix);

    internal SKPaint Fill(Colour colour)
    {
        ink.Color = colour.Fade(state.Opacity).ToSkia();
        ink.Style = SKPaintStyle.Fill;
        return ink;
    }

    internal SKPaint Line(Colour colour, float width)
    {
        Fill(colour);
        ink.Style = SKPaintStyle.Stroke;
        ink.StrokeWidth = width;
        return ink;
    }

    internal SKPaint Image(float opacity = 1, Colour tint = default)
    {
        image.Color = SKColors.White.WithAlpha((byte)(Math.Clamp(state.Opacity * opacity, 0, 1) * 255 + 0.5f));
        image.ColorFilter = tint.Alpha == 0 ? null : Tint(tint);
        return image;
    }

    private void Renew(Still still, Node node)
    {
        var (outer, on, before, missing) = (state, canvas, covered, Missing);
        var surface = still.Begin(canvas.Context, node.Size, state.Detail, out var inward);
        canvas = surface.Canvas;
        state = new State(inward, 1, outer.Detail, true, 0);
        covered = SKRect.Empty;
        node.DrawContents(this);
        still.Finish(surface, isComplete: Missing == missing, covered);
        (canvas, state, covered) = (on, outer, before);
    }

    private void DrawImage(SKImage picture, Matrix3x2 place, SKPaint paint, bool isMoving)
    {
        // A picture in its own size goes onto whole pixels, also where it is turned by a quarter: so pieces that meet leave no seam.
        var whole = new Matrix3x2(MathF.Round(place.M11), MathF.Round(place.M12), MathF.Round(place.M21), MathF.Round(place.M22),
            MathF.Floor(place.M31 + 0.5f), MathF.Floor(place.M32 + 0.5f));
        var isWhole = MathF.Abs(whole.GetDeterminant()) == 1
            && (MathF.Abs(place.M11 - whole.M11) + MathF.Abs(place.M12 - whole.M12)) * picture.Width < 1.01f
            && (MathF.Abs(place.M21 - whole.M21) + MathF.Abs(place.M22 - whole.M22)) * picture.Height < 1.01f;
        if (isWhole && !isMoving) place = whole;
        if (picture.AlphaType == SKAlphaType.Opaque && isWhole && whole is { M11: 1, M22: 1 } && paint.Color.Alpha == 255)
        {
            var area = SKRect.Create(place.M31, place.M32, picture.Width, picture.Height);
            if (area.Width * area.Height > covered.Width * covered.Height) covered = area;
        }
        Aim(place);
        if (canvas.Context is not null && sheet?.Find(picture) is { } from)
            canvas.DrawImage(sheet!.Image!, from, new SKRect(0, 0, from.Width, from.Height), isWhole && !isMoving ? Crisp : Smooth, paint);
        else
            // Nobody sees how finely a moving picture is shrunk, but everybody would see the time that its smaller copies take.
            canvas.DrawImage(picture, 0, 0, isMoving ? Smooth : isWhole ? Crisp : ScaleOf(place) < 0.5f ? Shrinking : Smooth, paint);
    }

    // Rounded up, so that pictures that meet leave no gap between them.
    private int PixelsOf(float units) => Math.Max(1, (int)MathF.Ceiling(MathF.Abs(units) * state.Detail - 0.01f));

    private SKCanvas Aim(Matrix3x2 place)
    {
        canvas.SetMatrix(new SKMatrix(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1));
        return canvas;
    }

    private SKColorFilter Tint(Colour colour)
    {
        // A flash that fades passes through a few steps, not through a filter of its own for each frame.
        var step = colour with { Alpha = (byte)(colour.Alpha | 15) };
        if (!tints.TryGetValue(step, out var tint)) tints[step] = tint = SKColorFilter.CreateBlendMode(step.ToSkia(), SKBlendMode.SrcATop);
        return tint;
    }

    private static float ScaleOf(Matrix3x2 matrix) => MathF.Sqrt(MathF.Abs(matrix.GetDeterminant()));

    /// <param name="Matrix">From the units in force to pixels.</param>
    /// <param name="Opacity">Of all that is drawn.</param>
    /// <param name="Detail">The pixels a unit for which pictures are made.</param>
    /// <param name="IsStill">Whether the node stands where it stood in the frame before.</param>
    /// <param name="Saved">How many clips are in force.</param>
    internal readonly record struct State(Matrix3x2 Matrix, float Opacity, float Detail, bool IsStill, int Saved);

    /// <summary>What a node remembers of the last frame.</summary>
    internal struct Drawn
    {
        public Matrix3x2 At;
        public float Detail;
    }
}
