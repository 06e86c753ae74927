using System.Text.RegularExpressions;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that every picture can be drawn, shows something, and needs no other file.</summary>
public sealed partial class PicturesCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        var faults = new List<string>();
        using var gallery = new Gallery(assets.PathOf("art"), null, new Log((_, line) =>
        {
            lock (faults) faults.Add($"art: {line}");
        }));
        var pictures = assets.Find("art", ".svg").Select(file => gallery[file["art/".Length..^".svg".Length]]).ToList();
        // The log has the pictures without a valid size.
        var drawings = pictures.ExceptBy(gallery.Missing, picture => picture.Name).ToList();
        var others = drawings.AsParallel().AsOrdered().SelectMany(picture =>
        {
            var file = $"art/{picture.Name}.svg";
            return FindFaults(gallery, picture, assets.Read(file)).Select(fault => $"{file}: {fault}");
        }).ToList();
        return [.. faults, .. others];
    }

    private static IEnumerable<string> FindFaults(Gallery gallery, Picture picture, string svg)
    {
        var link = LinkToFile().Match(CommentOrPageLink().Replace(svg, ""));
        if (link.Success) yield return $"it shows another file, {link.Groups["file"].Value}, which players don't have. Draw that in here.";
        else if (!gallery.IsVisible(picture)) yield return "there is nothing to see. Draw something, or export it again.";
    }

    [GeneratedRegex(@"<!--.*?-->|<a\s[^>]*>", RegexOptions.Singleline)]
    private static partial Regex CommentOrPageLink();

    // Links within the picture begin with #, and data: holds the linked thing itself.
    [GeneratedRegex("""(?:href\s*=|url\()(?>\s*(?:["']|&quot;)?\s*)(?!#|data:)(?<file>[^"')&]{1,60})""")]
    private static partial Regex LinkToFile();
}
