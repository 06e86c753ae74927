using System.Numerics;
using Dornapel.Platform.Art;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Draws one frame. In <see cref="Node.Paint"/> it uses the node's own units: (0, 0) is the node's upper left corner.
/// </summary>
public sealed partial class Painter : IDisposable
{
    /// <summary>The size in pixels from which a box is drawn without soft edges.</summary>
    private const float LargeBox = 64;

    /// <summary>The share of the surface's width over which light fades at each side.</summary>
    private const float SideShare = 0.16f;

    private static readonly SKColor[] SideColours = [SKColors.Transparent, SKColors.White, SKColors.White, SKColors.Transparent];
    private static readonly SKSamplingOptions Crisp = new(SKFilterMode.Nearest);
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    private static readonly SKSamplingOptions Shrinking = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    /// <summary>The number of pictures that are missing or blurred in this frame, because they are still being made.</summary>
    internal int Missing { get; private set; }

    /// <summary>Whether nothing is drawn, and pictures are only requested.</summary>
    internal bool IsRehearsing => canvas is SKNoDrawCanvas;

    /// <summary>Whether not even pictures are requested.</summary>
    internal bool IsBlind { get; set; }

    /// <summary>The pictures that a blind painter has found squashed, because they have no cut lines.</summary>
    internal HashSet<Picture> Distorted { get; } = [];

    /// <summary>Whether this frame also prepares what a page hides, so that its pictures are ready when the page closes.</summary>
    internal bool PreparesHiddenNodes { get; set; }

    /// <summary>Whether the player is resizing the window. Pictures then stretch, and none are made for the sizes in between.</summary>
    internal bool IsResizing { get; set; }

    /// <summary>The combined colour of the boxes that darken the whole surface. It also darkens what lies beside the surface.</summary>
    internal Colour Shade { get; set; }

    /// <summary>
    /// The surface in pixels, without a thin edge: a node counts as covering the surface even if rounding makes it a little smaller.
    /// </summary>
    internal SKRect Surface { get; set; }

    /// <summary>Whether the window shows something else beside the surface.</summary>
    internal bool HasSides { get; set; }

    /// <summary>
    /// The number of open layers. A node that opens one adds 1. After its children, the old number is set again, which closes the layer.
    /// </summary>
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

    private readonly SKPaint imagePaint = new();
    private readonly SKPaint ink = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    private readonly Dictionary<Colour, SKColorFilter> tints = [];
    private SKCanvas canvas = null!;
    private Sheet? sheet;
    private State state;
    /// <summary>The largest rectangle that a single picture without transparent pixels has filled up to now.</summary>
    private SKRect opaqueArea;

    /// <summary>Draws a picture into a rectangle, given by its middle. Stretching and turning leave the middle in place.</summary>
    /// <param name="turn">In degrees, counter-clockwise.</param>
    /// <param name="tint">A colour that is laid over the picture. White makes it flash.</param>
    /// <param name="isMoving">Allows places between whole pixels, for a smooth motion. At rest a picture is sharper, and faster to
    /// draw.</param>
    /// <param name="isLight">Brightens what lies behind it instead of covering it.</param>
    public void Draw(
        Picture picture, float x, float y, float width, float height,
        float stretchX = 1, float stretchY = 1, float turn = 0, float opacity = 1, Colour tint = default, bool isMoving = false,
        bool isLight = false)
    {
        if (opacity <= 0 || Find(picture, width, height) is not { } found) return;
        var (sin, cos) = turn == 0 ? (0, 1) : MathF.SinCos(-turn * MathF.PI / 180);
        var scaleX = stretchX * width / found.Width;
        var scaleY = stretchY * height / found.Height;
        var place = new Matrix3x2(scaleX * cos, scaleX * sin, -scaleY * sin, scaleY * cos, x, y);
        var pictureMiddle = new Vector2(found.Width / 2f, found.Height / 2f);
        place.Translation -= Vector2.TransformNormal(pictureMiddle, place);
        var paint = ImagePaint(opacity, tint);
        if (isLight) paint.BlendMode = SKBlendMode.Plus;
        DrawImage(found, place * state.Matrix, paint, isMoving || !state.IsStill);
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>Draws a picture in the way of a <see cref="Panel"/>, with the upper left corner at <paramref name="corner"/>.</summary>
    public void DrawPanel(Picture picture, Vector2 corner, Vector2 size)
    {
        var outer = state;
        state = state with { Matrix = Matrix3x2.CreateTranslation(corner) * state.Matrix };
        Panel.Draw(this, picture, size);
        state = outer;
    }

    public void DrawBox(Colour colour, Vector2 corner, Vector2 size, float round = 0)
    {
        // Soft edges cost time for every pixel of a box, and nobody sees them on a large one that isn't turned.
        ink.IsAntialias = round > 0 || !IsUpright || Math.Min(size.X, size.Y) * state.Detail < LargeBox;
        LocalCanvas().DrawRoundRect(corner.X, corner.Y, size.X, size.Y, round, round, FillPaint(colour));
        ink.IsAntialias = true;
    }

    /// <summary>Extends the dark colour of a box to the whole window, if the box spans the whole surface.</summary>
    internal void DarkenSurroundings(Colour colour, Vector2 size)
    {
        var visible = canvas.DeviceClipBounds;
        if (visible.Width < Surface.Width || visible.Height < Surface.Height) return;
        var box = ToSkia(state.Matrix).MapRect(SKRect.Create(size.X, size.Y));
        if (box.Contains(Surface)) Shade = colour.Fade(state.Opacity).Over(Shade);
    }

    public void DrawLine(Colour colour, Vector2 from, Vector2 to, float width) =>
        LocalCanvas().DrawLine(from.X, from.Y, to.X, to.Y, LinePaint(colour, width));

    /// <summary>
    /// Begins a layer that fades out towards the sides of the surface. Returns false if none is needed, for instance because a box
    /// of this size doesn't reach the sides.
    /// </summary>
    internal bool BeginSides(Vector2 size)
    {
        if (!HasSides || IsRehearsing) return false;
        var box = SKRect.Intersect(ToSkia(state.Matrix).MapRect(SKRect.Create(size.X, size.Y)), canvas.DeviceClipBounds);
        if (box.Left > Surface.Left && box.Right < Surface.Right) return false;
        canvas.ResetMatrix();
        canvas.SaveLayer(box, null);
        return true;
    }

    internal void EndSides()
    {
        canvas.ResetMatrix();
        using var sides = SKShader.CreateLinearGradient(
            new(Surface.Left, 0), new(Surface.Right, 0), SideColours, [0, SideShare, 1 - SideShare, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { BlendMode = SKBlendMode.DstIn, Shader = sides };
        canvas.DrawPaint(paint);
        canvas.Restore();
    }

    /// <summary>Prepares a picture that may be shown at any moment, so that it doesn't appear late.</summary>
    public void Prepare(Picture picture, float width, float height)
    {
        if (IsBlind) return;
        var found = picture.At(PixelsOf(width), PixelsOf(height), out var isExact);
        // Looking for a picture on the sheet adds it there.
        if (found is not null && isExact) sheet?.Find(found);
    }

    /// <summary>Draws nothing outside a rectangle until <see cref="EndClip"/>.</summary>
    public void BeginClip(float left, float top, float width, float height)
    {
        canvas.Save();
        LocalCanvas().ClipRect(new SKRect(left, top, left + width, top + height));
    }

    public void EndClip() => canvas.Restore();

    public void Dispose()
    {
        sheet?.Dispose();
        imagePaint.Dispose();
        ink.Dispose();
        foreach (var tint in tints.Values) tint.Dispose();
    }

    /// <param name="surface">Maps surface units to pixels.</param>
    /// <param name="detail">The pixels per unit for which pictures are made. By default the scale of <paramref name="surface"/>.</param>
    internal void Begin(SKCanvas on, Matrix3x2 surface, float? detail = null)
    {
        canvas = on;
        Missing = 0;
        state = new State(surface, Opacity: 1, detail ?? ScaleOf(surface), IsStill: true, Saved: 0);
    }

    /// <summary>Makes a new sheet if the old one doesn't fit a stage with this many pixels per unit. Called before each frame.</summary>
    internal void FitSheet(SKCanvas on, float detail)
    {
        if (on.Context is not { } context) return;
        var isSmall = detail < 0.6f;
        if (sheet is not null && sheet.Context == context && sheet.IsSmall == isSmall) return;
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

    /// <summary>Starts drawing in a node's units. Returns the state to which <see cref="Leave"/> goes back.</summary>
    /// <param name="place">Maps the node's units to those of its parent.</param>
    /// <param name="opacity">The opacity of the node itself.</param>
    /// <param name="drawn">The node's values from the previous frame.</param>
    internal State Enter(Matrix3x2 place, float opacity, ref Drawn drawn)
    {
        var outer = state with { Saved = canvas.SaveCount };
        var matrix = place * state.Matrix;
        var isStill = matrix == drawn.Matrix;
        var scale = ScaleOf(matrix);
        var minDetail = state.Detail / 8;
        // A node gets its pictures for the scale at which it rests, not for each step of its growth.
        var isAtRest = isStill && scale > 0 && !IsResizing;
        // A node that never rests gets them for its parent's scale, once it has almost grown to it.
        var hasGrown = drawn.Detail < state.Detail * 0.75f && scale > state.Detail * 0.9f;
        var isNew = drawn.Detail == 0;
        if (isAtRest) drawn.Detail = Math.Max(scale, minDetail);
        else if (isNew || hasGrown) drawn.Detail = state.Detail;

        drawn.Matrix = matrix;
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
        canvas.SetMatrix(ToSkia(state.Matrix));
        if (corner == 0) canvas.ClipRect(new SKRect(0, 0, size.X, size.Y), antialias: !IsUpright);
        else if (!IsUpright) canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, size.X, size.Y), corner), antialias: true);
        else ClipEvenly(ToSkia(state.Matrix).MapRect(new SKRect(0, 0, size.X, size.Y)), corner * ScaleOf(state.Matrix));
    }

    /// <summary>
    /// Clips to a rectangle whose corners are quarter circles, even while a panel is squeezed, and never form a whole circle. All round
    /// clips are then of one kind, so the graphics processor needs fewer programs. A software driver keeps a megabyte for each program.
    /// </summary>
    private void ClipEvenly(SKRect pixels, float corner)
    {
        canvas.ResetMatrix();
        using var shape = new SKRoundRect(pixels, Math.Min(corner, Math.Min(pixels.Width, pixels.Height) * 0.499f));
        canvas.ClipRoundRect(shape, antialias: true);
    }

    /// <summary>
    /// Returns the picture, drawn for a rectangle of this size. Until that drawing is ready, returns one for another size, or null.
    /// </summary>
    internal SKImage? Find(Picture picture, float width, float height)
    {
        if (IsBlind) return null;
        var found = picture.At(PixelsOf(width), PixelsOf(height), out var isExact);
        if (!isExact) Missing++;
        return found;
    }

    /// <summary>Returns the canvas, set to the units of the current node.</summary>
    internal SKCanvas LocalCanvas() => LocalCanvas(state.Matrix);

    internal SKPaint FillPaint(Colour colour)
    {
        ink.Color = colour.Fade(state.Opacity).ToSkia();
        ink.Style = SKPaintStyle.Fill;
        return ink;
    }

    internal SKPaint LinePaint(Colour colour, float width)
    {
        FillPaint(colour);
        ink.Style = SKPaintStyle.Stroke;
        ink.StrokeWidth = width;
        return ink;
    }

    internal SKPaint ImagePaint(float opacity = 1, Colour tint = default)
    {
        imagePaint.Color = SKColors.White.WithAlpha((byte)(Math.Clamp(state.Opacity * opacity, 0, 1) * 255 + 0.5f));
        imagePaint.ColorFilter = tint.Alpha == 0 ? null : Tint(tint);
        return imagePaint;
    }

    // Rounded up, so that adjoining pictures leave no gap between them.
    private int PixelsOf(float units)
    {
        const float maxRoundingError = 0.01f;
        return Math.Max(1, (int)MathF.Ceiling(MathF.Abs(units) * state.Detail - maxRoundingError));
    }

    private SKCanvas LocalCanvas(Matrix3x2 place)
    {
        canvas.SetMatrix(ToSkia(place));
        return canvas;
    }

    private static SKMatrix ToSkia(Matrix3x2 place) => new(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1);

    private SKColorFilter Tint(Colour colour)
    {
        // Rounds the opacity, so that a fading flash needs only a few filters.
        var step = colour with { Alpha = (byte)(colour.Alpha | 15) };
        if (tints.TryGetValue(step, out var tint)) return tint;
        tint = SKColorFilter.CreateBlendMode(step.ToSkia(), SKBlendMode.SrcATop);
        tints[step] = tint;
        return tint;
    }

    private static float ScaleOf(Matrix3x2 matrix) => MathF.Sqrt(MathF.Abs(matrix.GetDeterminant()));

    /// <param name="Matrix">Maps the current units to pixels.</param>
    /// <param name="Opacity">The opacity of everything that is drawn.</param>
    /// <param name="Detail">The pixels per unit for which pictures are made.</param>
    /// <param name="IsStill">Whether the node is where it was in the previous frame.</param>
    /// <param name="Saved">The number of saved states of the canvas when the node was entered.</param>
    internal readonly record struct State(Matrix3x2 Matrix, float Opacity, float Detail, bool IsStill, int Saved);

    /// <summary>The values that a node keeps from the previous frame.</summary>
    internal struct Drawn
    {
        public Matrix3x2 Matrix;
        public float Detail;
    }
}
