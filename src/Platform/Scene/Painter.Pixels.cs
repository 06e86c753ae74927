using System.Numerics;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

// The part that draws finished pixels onto the canvas.
public sealed partial class Painter
{
    /// <summary>A picture counts as being in its own size if it would be stretched by less than this many pixels.</summary>
    private const float MaxStretch = 1.01f;
    private const int FramesBetweenCleanups = 300;

    private readonly HashSet<Still> stills = [];
    private int frames;

    /// <summary>Releases the pictures of nodes that have not been shown for some seconds, such as the pages of other tabs.</summary>
    internal void ForgetStills()
    {
        frames++;
        if (frames % FramesBetweenCleanups > 0) return;
        foreach (var still in stills)
            if (!still.WasShown) still.Dispose();
        stills.RemoveWhere(still => !still.WasShown);
        foreach (var still in stills) still.WasShown = false;
    }

    internal void DrawPhoto(SKImage photo, Vector2 size)
    {
        var place = Matrix3x2.CreateScale(size.X / photo.Width, size.Y / photo.Height) * state.Matrix;
        DrawImage(photo, place, ImagePaint(), isMoving: !state.IsStill);
    }

    /// <summary>
    /// Returns a copy of this frame as it is up to now, for later frames to show again. Returns null without a graphics processor, so
    /// that <c>./play shot</c> draws every moment anew.
    /// </summary>
    internal SKImage? TakeFrame() => canvas.Context is null ? null : canvas.Surface?.Snapshot();

    internal void DrawFrame(SKImage frame)
    {
        canvas.ResetMatrix();
        var paint = ImagePaint();
        paint.BlendMode = SKBlendMode.Src;
        canvas.DrawImage(frame, 0, 0, Crisp, paint);
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>
    /// Draws a picture so that only the parts between the lines are stretched. The lines are given in pixels of the picture.
    /// </summary>
    /// <param name="scale">The size of a pixel in units.</param>
    internal void DrawCut(SKImage picture, int[] linesX, int[] linesY, Vector2 from, Vector2 to, Vector2 scale)
    {
        var place = Matrix3x2.CreateScale(scale) * state.Matrix;
        var isCrisp = state.IsStill && IsUpright
            && MathF.Abs(place.M11 - 1) * picture.Width < MaxStretch && MathF.Abs(place.M22 - 1) * picture.Height < MaxStretch;
        from = from / scale;
        to = to / scale;
        if (isCrisp)
        {
            from = ToWholePixel(from);
            to = ToWholePixel(to);
            place = Matrix3x2.Identity;
        }
        var filter = isCrisp ? SKFilterMode.Nearest : SKFilterMode.Linear;
        LocalCanvas(place).DrawImageLattice(picture, linesX, linesY, new SKRect(from.X, from.Y, to.X, to.Y), filter, ImagePaint());

        Vector2 ToWholePixel(Vector2 point) => Vector2.Round(Vector2.Transform(point, place));
    }

    /// <summary>Shows the stored picture of a node, after drawing it again if something in the node has changed.</summary>
    internal void DrawStill(Still still, Node node)
    {
        if (!still.IsUpToDate(canvas.Context, node.Size, state.Detail)) Renew(still, node);
        stills.Add(still);
        var picture = still.Show(state.Matrix, canvas.DeviceClipBounds, out var place, out var isSolid);
        var paint = ImagePaint();
        // An opaque picture need not be blended with what lies behind it.
        if (isSolid && paint.Color.Alpha == 255) paint.BlendMode = SKBlendMode.Src;
        DrawImage(picture, place, paint, isMoving: !state.IsStill);
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    private void Renew(Still still, Node node)
    {
        var outerState = state;
        var outerCanvas = canvas;
        var outerOpaqueArea = opaqueArea;
        var missingPicturesBefore = Missing;
        var surface = still.Begin(canvas.Context, node.Size, state.Detail, out var toPixels);
        canvas = surface.Canvas;
        state = new State(toPixels, Opacity: 1, outerState.Detail, IsStill: true, Saved: 0);
        opaqueArea = SKRect.Empty;
        node.DrawContents(this);
        still.Finish(surface, isComplete: Missing == missingPicturesBefore, solid: opaqueArea);
        canvas = outerCanvas;
        state = outerState;
        opaqueArea = outerOpaqueArea;
    }

    private void DrawImage(SKImage picture, Matrix3x2 place, SKPaint paint, bool isMoving)
    {
        // A picture in its own size goes onto whole pixels, even if it is turned by a quarter, so that adjoining pieces leave no seam. Many
        // pieces lie at half pixels, but not quite exactly. Adding 0.51 instead of 0.5 rounds all of them up.
        var rounded = new Matrix3x2(MathF.Round(place.M11), MathF.Round(place.M12), MathF.Round(place.M21), MathF.Round(place.M22),
            MathF.Floor(place.M31 + 0.51f), MathF.Floor(place.M32 + 0.51f));
        var isOwnSize = MathF.Abs(rounded.GetDeterminant()) == 1
            && (MathF.Abs(place.M11 - rounded.M11) + MathF.Abs(place.M12 - rounded.M12)) * picture.Width < MaxStretch
            && (MathF.Abs(place.M21 - rounded.M21) + MathF.Abs(place.M22 - rounded.M22)) * picture.Height < MaxStretch;
        var isExact = isOwnSize && !isMoving;
        if (isExact) place = rounded;

        var isOpaque = picture.AlphaType == SKAlphaType.Opaque && paint.Color.Alpha == 255;
        var isUnturned = rounded is { M11: 1, M22: 1 };
        if (isOpaque && isOwnSize && isUnturned) NoteOpaqueArea(SKRect.Create(place.M31, place.M32, picture.Width, picture.Height));

        canvas.SetMatrix(ToSkia(place));
        if (canvas.Context is not null && sheet?.Find(picture) is { } from)
            canvas.DrawImage(sheet!.Image!, from, new SKRect(0, 0, from.Width, from.Height), isExact ? Crisp : Smooth, paint);
        else if (canvas.Context is not null && place is not { M12: 0, M21: 0 } && IsCutOff(picture, place, out var inSight))
            // Software drivers would distort the turned picture at the edge.
            DrawPart(picture, place, paint, inSight);
        else
            canvas.DrawImage(picture, 0, 0, Sampling(), paint);

        SKSamplingOptions Sampling()
        {
            // Nobody sees how finely a moving picture is shrunk, but everybody would see the time that it takes to make smaller copies.
            if (isMoving) return Smooth;
            if (isOwnSize) return Crisp;
            return ScaleOf(place) < 0.5f ? Shrinking : Smooth;
        }
    }

    private void NoteOpaqueArea(SKRect area)
    {
        if (area.Width * area.Height > opaqueArea.Width * opaqueArea.Height) opaqueArea = area;
    }

    /// <summary>Whether a picture reaches beyond the visible area.</summary>
    private bool IsCutOff(SKImage picture, Matrix3x2 place, out SKRect inSight)
    {
        SKRect seen = canvas.DeviceClipBounds;
        var all = ToSkia(place).MapRect(SKRect.Create(picture.Width, picture.Height));
        inSight = SKRect.Intersect(all, seen);
        return !seen.Contains(all);
    }

    /// <summary>Draws only the visible part of a turned picture.</summary>
    private void DrawPart(SKImage picture, Matrix3x2 place, SKPaint paint, SKRect part)
    {
        using var shader = picture.ToShader(SKShaderTileMode.Decal, SKShaderTileMode.Decal, Smooth, ToSkia(place));
        paint.Shader = shader;
        canvas.ResetMatrix();
        canvas.DrawRect(part, paint);
        paint.Shader = null;
    }

    /// <summary>
    /// A graphics processor needs longer than a frame to prepare each new way of drawing. So all of them are used once before anything
    /// moves, too faintly to be seen.
    /// </summary>
    private void WarmUp(SKImage picture)
    {
        var dot = SKRect.Create(1, 1);
        canvas.SetMatrix(SKMatrix.CreateScale(1f / picture.Width, 1f / picture.Height));
        foreach (var blend in (ReadOnlySpan<SKBlendMode>)[SKBlendMode.SrcOver, SKBlendMode.Plus])
            foreach (var tint in (ReadOnlySpan<Colour>)[Colour.None, Colour.White])
                foreach (var sampling in (ReadOnlySpan<SKSamplingOptions>)[Crisp, Smooth])
                {
                    var paint = ImagePaint(0.005f, tint);
                    paint.BlendMode = blend;
                    canvas.DrawImage(picture, 0, 0, sampling, paint);
                    canvas.DrawImage(picture, dot, SKRect.Create(picture.Width, picture.Height), sampling, paint);
                    paint.BlendMode = SKBlendMode.SrcOver;
                }
    }
}
