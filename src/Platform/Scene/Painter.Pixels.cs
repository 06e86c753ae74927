using System.Numerics;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

// How finished pixels get onto the canvas.
public sealed partial class Painter
{
    private const int FramesBetweenLooks = 300;

    private readonly HashSet<Still> stills = [];
    private int frames;

    /// <summary>What has not been shown for some seconds, such as the pages of other tabs, gives its picture back.</summary>
    internal void ForgetStills()
    {
        if (++frames % FramesBetweenLooks > 0) return;
        stills.RemoveWhere(still =>
        {
            if (!still.IsWanted) still.Dispose();
            return !still.IsWanted || (still.IsWanted = false);
        });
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
        from /= scale;
        to /= scale;
        if (isCrisp)
        {
            from = Whole(from);
            to = Whole(to);
            place = Matrix3x2.Identity;
        }
        var filter = isCrisp ? SKFilterMode.Nearest : SKFilterMode.Linear;
        Aim(place).DrawImageLattice(picture, linesX, linesY, new SKRect(from.X, from.Y, to.X, to.Y), filter, Image());

        Vector2 Whole(Vector2 point) => Vector2.Round(Vector2.Transform(point, place));
    }

    /// <summary>Shows what a node has drawn once, after drawing it anew where something in it has changed.</summary>
    internal void DrawStill(Still still, Node node)
    {
        if (!still.IsGood(canvas.Context, node.Size, state.Detail)) Renew(still, node);
        stills.Add(still);
        var picture = still.Show(state.Matrix, canvas.DeviceClipBounds, out var place, out var isSolid);
        var paint = Image();
        // A backdrop that leaves nothing free need not be mixed with what lies below.
        if (isSolid && paint.Color.Alpha == 255) paint.BlendMode = SKBlendMode.Src;
        DrawImage(picture, place, paint, !state.IsStill);
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    private void Renew(Still still, Node node)
    {
        var outer = state;
        var on = canvas;
        var before = covered;
        var missing = Missing;
        var surface = still.Begin(canvas.Context, node.Size, state.Detail, out var inward);
        canvas = surface.Canvas;
        state = new State(inward, 1, outer.Detail, true, 0);
        covered = SKRect.Empty;
        node.DrawContents(this);
        still.Finish(surface, isComplete: Missing == missing, covered);
        canvas = on;
        state = outer;
        covered = before;
    }

    private void DrawImage(SKImage picture, Matrix3x2 place, SKPaint paint, bool isMoving)
    {
        // A picture in its own size goes onto whole pixels, also where it is turned by a quarter: so pieces that meet leave no seam.
        // They often lie at halves, which are never quite exact, and must all go the same way.
        var whole = new Matrix3x2(MathF.Round(place.M11), MathF.Round(place.M12), MathF.Round(place.M21), MathF.Round(place.M22),
            MathF.Floor(place.M31 + 0.51f), MathF.Floor(place.M32 + 0.51f));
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
        else if (canvas.Context is not null && place is not { M12: 0, M21: 0 } && IsCutOff(picture, place, out var inSight))
            DrawPart(picture, place, paint, inSight);
        else
            // Nobody sees how finely a moving picture is shrunk, but everybody would see the time that its smaller copies take.
            canvas.DrawImage(picture, 0, 0, isMoving ? Smooth : isWhole ? Crisp : ScaleOf(place) < 0.5f ? Shrinking : Smooth, paint);
    }

    /// <summary>Whether a picture reaches beyond what can be seen.</summary>
    private bool IsCutOff(SKImage picture, Matrix3x2 place, out SKRect inSight)
    {
        SKRect seen = canvas.DeviceClipBounds;
        var all = ToSkia(place).MapRect(SKRect.Create(picture.Width, picture.Height));
        inSight = SKRect.Intersect(all, seen);
        return !seen.Contains(all);
    }

    /// <summary>
    /// Drivers without a graphics processor bend what is left of a turned picture when they cut it off themselves: great rays would
    /// flicker. So they get only the part in sight.
    /// </summary>
    private void DrawPart(SKImage picture, Matrix3x2 place, SKPaint paint, SKRect part)
    {
        using var shader = picture.ToShader(SKShaderTileMode.Decal, SKShaderTileMode.Decal, Smooth, ToSkia(place));
        paint.Shader = shader;
        canvas.ResetMatrix();
        canvas.DrawRect(part, paint);
        paint.Shader = null;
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
}
