using System.Text.RegularExpressions;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that the parts of the baker and of the dog exist, and fit together.</summary>
public sealed partial class JointsCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets) => new[] { "Baker", "Dog" }.SelectMany(person =>
    {
        var file = $"art/{Rig.FileOf(person)}";
        var rig = Figures.FromJson<Rig>(assets.ReadIfThere(file), out var fault);
        return (rig is null ? [fault] : FindFaults(assets, $"characters/{person}", rig)).Select(found => $"{file}: {found}");
    });

    private static IEnumerable<string> FindFaults(AssetFiles assets, string folder, Rig rig)
    {
        var names = rig.Parts.Select(part => part.Name).ToList();
        var skins = (rig.Skins ?? []).Values;
        var mentioned = rig.Parts.SelectMany(part => new[] { part.Parent, part.InsteadOf }).OfType<string>()
            .Concat(skins.SelectMany(skin => skin.Keys));
        foreach (var name in mentioned.Distinct().Except(names))
            yield return $"there is no part {name}. Choose from {string.Join(", ", names)}.";
        var pictures = names.Concat(skins.SelectMany(skin => skin.Values)).Distinct();
        foreach (var name in pictures.Where(name => !assets.Has($"art/{folder}/{name}.svg")))
            yield return MissingThing.Picture($"{folder}/{name}");

        foreach (var part in rig.Parts)
        {
            var corner = ViewBoxCorner().Match(assets.ReadIfThere($"art/{folder}/{part.Name}.svg") ?? "");
            if (corner.Success && (float.Parse(corner.Groups[1].Value) != part.At.X || float.Parse(corner.Groups[2].Value) != part.At.Y))
                yield return $"{part.Name}: \"at\" is {part.At.X} {part.At.Y}, but the viewBox of its picture begins at {corner.Groups[1]} "
                    + $"{corner.Groups[2]}. Make both the same.";
            if (part.Pivot.X > 2 * rig.Floor.X || part.Pivot.Y > rig.Floor.Y)
                yield return $"{part.Name}: the pivot lies outside of the figure. Correct its numbers.";
        }
    }

    [GeneratedRegex("""<svg[^>]*\sviewBox=["']\s*([-.\d]+)[\s,]+([-.\d]+)""")]
    private static partial Regex ViewBoxCorner();
}
