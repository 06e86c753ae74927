using System.Xml;
using Svg;

namespace Dornapel.Platform.Art;

/// <summary>Finds the parts of a drawing for which other devices lack a file or a typeface.</summary>
public static class ForeignParts
{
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
    private static IEnumerable<SvgElement> VisibleElements(string svg, string tag)
    {
        try
        {
            return svg.Contains(tag) ? WithVisibleChildren(SvgDocument.FromSvg<SvgDocument>(svg)) : [];
        }
        // Whoever draws the picture finds out that it is broken.
        catch (XmlException)
        {
            return [];
        }
    }

    private static IEnumerable<SvgElement> WithVisibleChildren(SvgElement element) =>
        element.Display == "none" || element.Visibility == "hidden" || element.Opacity == 0 || element is SvgDefinitionList
            ? []
            : element.Children.SelectMany(WithVisibleChildren).Prepend(element);
}
