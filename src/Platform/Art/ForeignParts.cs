using System.Xml;
using ShimSkiaSharp;
using Svg;
using Svg.Skia;

namespace Dornapel.Platform.Art;

/// <summary>Finds the parts of a drawing for which other devices lack a file or a typeface.</summary>
public static class ForeignParts
{
    /// <summary>The usual width of a letter, as a share of its height.</summary>
    private const float LetterWidth = 0.6f;

    /// <summary>Returns the visible images that are files of their own, by their addresses.</summary>
    public static IReadOnlyList<string> FindLinkedImages(string svg) =>
    [
        .. VisibleElements(svg, "<image").OfType<SvgImage>().Select(image => image.Href)
            .Where(address => !string.IsNullOrEmpty(address) && !address.StartsWith("data:", StringComparison.Ordinal)),
    ];

    /// <summary>Whether a drawing has words that were not turned into paths.</summary>
    public static bool HasLettering(string svg) =>
        VisibleElements(svg, "<text").OfType<SvgTextBase>().Any(text => !string.IsNullOrWhiteSpace(text.Text));

    /// <param name="tag">Only a drawing with this text is worth parsing.</param>
    private static IReadOnlyList<SvgElement> VisibleElements(string svg, string tag)
    {
        if (!svg.Contains(tag)) return [];
        try
        {
            using var drawing = new SKSvg();
            return drawing.FromSvg(svg) is null ? [] : [.. WithVisibleChildren(drawing.SourceDocument!, drawing)];
        }
        // Whoever draws the picture finds out that it is broken.
        catch (XmlException)
        {
            return [];
        }
    }

    private static IEnumerable<SvgElement> WithVisibleChildren(SvgElement element, SKSvg drawing) =>
        element.Display == "none" || element.Visibility == "hidden" || element.Opacity == 0 || element is SvgDefinitionList
            || IsBesidePage(element, drawing)
            ? []
            : element.Children.SelectMany(child => WithVisibleChildren(child, drawing)).Prepend(element);

    /// <summary>Whether a text or an image lies outside the page, like the artist's notes and sketches.</summary>
    private static bool IsBesidePage(SvgElement element, SKSvg drawing)
    {
        if (element is not (SvgText or SvgImage) || !drawing.TryGetRetainedSceneNode(element, out var node)) return false;
        var box = element is SvgText text ? BoxOf(text, node!.GeometryBounds) : node!.GeometryBounds;
        // The size is unknown. An image, for instance, may have that of its file, which is missing here.
        if (box.Width == 0) return false;
        box = node.TotalTransform.MapRect(box);
        var page = drawing.Model!.CullRect;
        return box.Right <= page.Left || box.Left >= page.Right || box.Bottom <= page.Top || box.Top >= page.Bottom;
    }

    /// <summary>Estimates the box of a text, because the renderer knows only where it begins. Returns an empty one if it can't.</summary>
    private static SKRect BoxOf(SvgText text, SKRect start)
    {
        const float usualSize = 16;
        var lines = text.Descendants().OfType<SvgTextBase>().Append(text).ToList();
        if (lines.Exists(line => line is SvgTextPath || line.FontSize.Type is not (SvgUnitType.User or SvgUnitType.Pixel))) return default;
        var size = lines.Max(line => line.FontSize.Value) is > 0 and var given ? given : usualSize;
        var width = lines.Max(line => line.Text?.Length ?? 0) * size * LetterWidth;
        var left = start.Left - lines.Max(line => line.TextAnchor) switch
        {
            SvgTextAnchor.End => width,
            SvgTextAnchor.Middle => width / 2,
            _ => 0,
        };
        return SKRect.Union(start, new(left, start.Top - size, left + width, start.Bottom));
    }
}
