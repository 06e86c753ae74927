using System.Text.RegularExpressions;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>
/// Checks that every picture can be drawn, shows something, needs no other file and no typeface, and isn't squashed by the board.
/// </summary>
public sealed partial class PicturesCheck : IAssetCheck
{
    public IEnumerable<Fault> FindFaults(AssetFiles assets)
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
        if (ForeignParts.FindLinkedImages(svg) is [var file, ..])
            yield return $"it shows another file, {file}, which players don't have. Embed it, or draw it in here.";
        if (ForeignParts.HasLettering(svg))
            yield return "it has lettering, which many devices don't show. Turn the letters into paths.";
        else if (!gallery.IsVisible(picture))
        {
            if (!MayBeEmpty().IsMatch(picture.Name)) yield return "there is nothing to see. Draw something, or export it again.";
        }
        else if (FillsSquare().IsMatch(picture.Name) && Math.Abs(picture.Width / picture.Height - 1) > RoomLayoutFaults.MaxDistortion)
            yield return $"the page is {picture.Width} x {picture.Height}, but the game shows it in a square, which squashes the picture. "
                + "Make the page square.";
    }

    // Ropes are drawn between squares, and cards are shown in panels.
    [GeneratedRegex(@"^(sets/\w+/)?(drops|obstacles|board)/(?!Card|\w*Rope\z)|/Ladybug\z")]
    private static partial Regex FillsSquare();

    // Nothing may have stood in a room before, and a thing may do without a part, such as its rim, its gleam or its shadow.
    [GeneratedRegex(@"^(board|effects)/|Rim|Shine\z|/Shadow\z|\.(?!New)")]
    private static partial Regex MayBeEmpty();
}
