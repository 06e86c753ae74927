using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Dornapel.Platform.Art;

/// <summary>A picture of the gallery. Its pixels are drawn when it is first shown.</summary>
public sealed partial class Picture
{
    public string Name { get; }

    /// <summary>The width in units of the surface.</summary>
    public float Width { get; } = 128;

    public float Height { get; } = 128;

    /// <summary>The rectangle of the object itself, without its shadow and other parts that stick out.</summary>
    public (float X, float Y, float Width, float Height) Body { get; }

    /// <summary>The part of a panel that stretches in width. Null if the whole panel stretches.</summary>
    public (float From, float To)? CutX { get; }

    /// <summary>The part of a panel that stretches in height. Null if the whole panel stretches.</summary>
    public (float From, float To)? CutY { get; }

    /// <summary>Reads the drawing, which is too long to keep in memory. Null for a placeholder.</summary>
    internal Func<string>? ReadSvg { get; }

    /// <summary>Whether the pixels are ready, and none of them is transparent.</summary>
    internal bool IsOpaque => rasters.Exists(raster => raster.Image is { AlphaType: SKAlphaType.Opaque });

    /// <summary>The pattern of a length. Programs that shorten drawings write 1000 as 1e3.</summary>
    private const string LengthPattern = @"\+?[.\d]+(?:[eE][-+]?\d+)?";

    private readonly Gallery gallery;
    private readonly List<Raster> rasters = [];

    internal Picture(Gallery gallery, string name, Func<string>? readSvg)
    {
        this.gallery = gallery;
        Name = name;
        ReadSvg = readSvg;
        Body = (0, 0, Width, Height);
        if (readSvg?.Invoke() is not { } svg) return;

        var tag = FirstTag().Match(svg).Value;
        var box = ViewBox().Match(tag);
        (float Width, float Height)? drawing = box.Success ? (Number(box, 1), Number(box, 2)) : null;
        (float Width, float Height)? page =
            SideOf(tag, "width") is { } width && SideOf(tag, "height") is { } height ? (width, height) : null;
        // If the drawing is measured in millimetres, only the page has a size in pixels. Other pages may be exported at twice their size.
        var isMetric = MetricWidth().IsMatch(tag) || page?.Width / drawing?.Width is > 3.77f and < 3.79f;
        (Width, Height) = (isMetric ? page ?? drawing : drawing ?? page)
            ?? throw new FormatException("its first element needs a size, as in viewBox=\"0 0 128 128\"");
        if (!(Width > 0 && Height > 0)) throw new FormatException("its page is empty");

        var body = BodyBox().Match(svg);
        Body = body.Success ? (Number(body, 1), Number(body, 2), Number(body, 3), Number(body, 4)) : (0, 0, Width, Height);

        var cut = CutLines().Match(svg);
        if (!cut.Success) return;
        if (cut.Groups[1].Success) CutX = (Number(cut, 1), Number(cut, 2));
        if (cut.Groups[3].Success) CutY = (Number(cut, 3), Number(cut, 4));
    }

    /// <summary>
    /// Returns the picture, drawn at this size in pixels. Until that drawing is ready, returns the largest finished one, or null.
    /// </summary>
    internal SKImage? At(int width, int height, out bool isExact)
    {
        Raster? requested = null;
        foreach (var raster in rasters)
        {
            if (raster.Width == width && raster.Height == height)
            {
                raster.LastUsedFrame = gallery.Frame;
                if (raster.Image is { } image)
                {
                    isExact = true;
                    return image;
                }
                requested = raster;
                break;
            }
        }
        isExact = false;
        if (requested is null)
        {
            requested = new Raster(width, height) { LastUsedFrame = gallery.Frame };
            rasters.Add(requested);
            gallery.Make(this, requested);
        }

        SKImage? largest = null;
        foreach (var raster in rasters)
            if (raster.Image is { } image && (largest is null || image.Width > largest.Width)) largest = image;
        return largest;
    }

    internal void Forget(Raster raster) => rasters.Remove(raster);

    private static float Number(Match match, int group) => float.Parse(match.Groups[group].ValueSpan, CultureInfo.InvariantCulture);

    /// <summary>Returns the width or height of the page in pixels, or null if it isn't given, or only as a share such as 100%.</summary>
    private static float? SideOf(string tag, string name)
    {
        var side = Sides().Matches(tag).FirstOrDefault(match => match.Groups[1].Value == name);
        if (side is null) return null;
        const float pixelsPerInch = 96;
        return Number(side, 2) * side.Groups[3].Value switch
        {
            "mm" => pixelsPerInch / 25.4f,
            "cm" => pixelsPerInch / 2.54f,
            "in" => pixelsPerInch,
            "pt" => pixelsPerInch / 72,
            "pc" => pixelsPerInch / 6,
            _ => 1,
        };
    }

    [GeneratedRegex(@"<(?:\w+:)?svg\s[^>]*>")]
    private static partial Regex FirstTag();

    [GeneratedRegex($@"\swidth=.\s*{LengthPattern}(mm|cm|in)\b")]
    private static partial Regex MetricWidth();

    // The width and the height are the last two numbers in viewBox="0 0 180 188".
    [GeneratedRegex($"""\sviewBox=["']\s*-?{LengthPattern}[\s,]+-?{LengthPattern}[\s,]+({LengthPattern})[\s,]+({LengthPattern})\s*["']""")]
    private static partial Regex ViewBox();

    [GeneratedRegex($"""\s(width|height)=["']\s*({LengthPattern})(px|mm|cm|in|pt|pc)?\s*["']""")]
    private static partial Regex Sides();

    // The artist writes the cut lines into the file: "Nine-cut lines: x 56 and 104, y 52 and 100."
    [GeneratedRegex(@"Nine-cut lines:(?: x ([.\d]+) and ([.\d]+),?)?(?: y ([.\d]+) and ([.\d]+))?")]
    private static partial Regex CutLines();

    [GeneratedRegex(@"<!--[^>]*Body ([.\d]+) ([.\d]+) ([.\d]+) ([.\d]+)")]
    private static partial Regex BodyBox();
}
