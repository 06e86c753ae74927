using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Checks that a downloaded drawing only draws, and does so quickly.</summary>
internal static partial class PlainDrawing
{
    private const int MaxBytes = 4 << 20;
    private const int MaxShapes = 50_000;
    private const int MaxDepth = 64;

    private static readonly (long Shapes, int Depth) TooMuch = (MaxShapes + 1, 0);

    public static bool Is(byte[] svg)
    {
        try
        {
            if (svg.Length > MaxBytes || !IsSelfContained(svg)) return false;
            var root = XDocument.Load(new MemoryStream(svg)).Root!;
            var partsById = root.DescendantsAndSelf().Where(part => part.Attribute("id") is not null)
                .ToLookup(part => part.Attribute("id")!.Value);
            return Measure(root, partsById, [], MaxDepth).Shapes <= MaxShapes;
        }
        catch (XmlException)
        {
            return false;
        }
    }

    // A drawing could run scripts, or make its reader open other files and addresses.
    private static bool IsSelfContained(byte[] svg)
    {
        using var xml = XmlReader.Create(new MemoryStream(svg));
        while (xml.Read())
        {
            if (xml.NodeType == XmlNodeType.ProcessingInstruction || xml.Depth > MaxDepth) return false;
            if (xml.NodeType != XmlNodeType.Element) continue;
            if (xml.LocalName is "script" or "style" or "image" or "feImage" or "foreignObject") return false;
            while (xml.MoveToNextAttribute())
            {
                var leadsOutside = xml.LocalName == "href" ? !PartOfDrawing().IsMatch(xml.Value) : LeadsOutside().IsMatch(xml.Value);
                if (leadsOutside) return false;
            }
        }
        return true;
    }

    /// <summary>
    /// Counts the shapes that are drawn. Each reference to a named part draws it once more, so a few lines with nested references can
    /// give millions of shapes, and a circle of references never ends.
    /// </summary>
    private static (long Shapes, int Depth) Measure(
        XElement part, ILookup<string, XElement> partsById, Dictionary<XElement, (long, int)> known, int levelsLeft)
    {
        if (levelsLeft < 0) return TooMuch;
        if (known.TryGetValue(part, out var size)) return size;
        // Until the part is measured, a reference back to it counts as too much.
        known[part] = TooMuch;
        var shapes = 1L;
        var depth = 0;
        var references = part.Attributes().SelectMany(attribute => Names().Matches(attribute.Value))
            .SelectMany(name => partsById[name.Groups[1].Value]);
        foreach (var inner in part.Elements().Concat(references))
        {
            var (innerShapes, innerDepth) = Measure(inner, partsById, known, levelsLeft - 1);
            shapes = Math.Min(shapes + innerShapes, TooMuch.Shapes);
            depth = Math.Max(depth, innerDepth + 1);
        }
        // levelsLeft doesn't count the levels inside parts that were measured before, so the depth is checked too.
        known[part] = depth > MaxDepth ? TooMuch : (shapes, depth);
        return known[part];
    }

    [GeneratedRegex(@"^#[\w.:-]+\z")]
    private static partial Regex PartOfDrawing();

    // A backslash could hide the word "url" in a style.
    [GeneratedRegex(@"\\|url\s*\((?!#[\w.:-]+\))", RegexOptions.IgnoreCase)]
    private static partial Regex LeadsOutside();

    [GeneratedRegex(@"#([\w.:-]+)")]
    private static partial Regex Names();
}
