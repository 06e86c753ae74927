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
        return [.. faults, .. others, .. FindSquashed(gallery, drawings)];
    }

    private static IEnumerable<string> FindSquashed(Gallery gallery, IEnumerable<Picture> drawings)
    {
        var program = ProgramStrings.Read();
        return
            from picture in drawings
            where Math.Abs(picture.Width / picture.Height - 1) > RoomLayoutFaults.MaxDistortion
            where FillsSquare(picture.Name) && gallery.IsVisible(picture)
            select $"art/{picture.Name}.svg: the page is {picture.Width} x {picture.Height}, but the game shows it in a square, "
                + "which squashes the picture. Make the page square.";

        // The program names the effects that it shows in a square. The others are particles, which keep their shape.
        bool FillsSquare(string name) =>
            name.StartsWith("effects/", StringComparison.Ordinal) ? program.Contains(name) : IsOfBoard().IsMatch(name);
    }

    private static IEnumerable<string> FindFaults(Gallery gallery, Picture picture, string svg)
    {
        if (ForeignParts.FindLinkedImages(svg) is [var file, ..])
            yield return $"it shows another file, {file}, which players don't have. Embed it, or draw it in here.";
        if (ForeignParts.HasLettering(svg))
            yield return "it has lettering, which many devices don't show. Turn the letters into paths.";
        else if (!gallery.IsVisible(picture) && !MayBeEmpty().IsMatch(picture.Name))
            yield return "there is nothing to see. Draw something, or export it again.";
    }

    // Ropes are drawn between squares, and cards are shown in panels.
    [GeneratedRegex(@"^(sets/\w+/)?(drops|obstacles|board)/(?!Card|\w*Rope\z)")]
    private static partial Regex IsOfBoard();

    // Nothing may have stood in a room before, and a thing may do without a part, such as its rim, its gleam or its shadow.
    [GeneratedRegex(@"^(board|effects)/|Rim|Shine\z|/Shadow\z|\.(?!New)")]
    private static partial Regex MayBeEmpty();
}
