/*
 * Reads the rig of each character and checks it in two steps: the names that its parts and skins
 * refer to must be parts of the same rig, and each part and each skin's replacement needs a
 * picture in the character's folder. A rig that can't be read gives one fault, and the other is
 * still checked.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that the parts of the baker and of the dog exist.</summary>
public sealed class JointsCheck : IAssetCheck
{
    public IEnumerable<Fault> FindFaults(AssetFiles assets) => new[] { "Baker", "Dog" }.SelectMany(person =>
    {
        var file = $"art/{Rig.FileOf(person)}";
        var rig = Figures.FromJson<Rig>(assets.ReadIfThere(file), out var fault);
        return rig is null ? [$"{file}: {fault}"] : FindFaults(assets, file, $"characters/{person}", rig);
    });

    private static IEnumerable<Fault> FindFaults(AssetFiles assets, string file, string folder, Rig rig)
    {
        var names = rig.Parts.Select(part => part.Name).ToList();
        var skins = (rig.Skins ?? []).Values;
        // A part may have no parent and replace nothing, so OfType drops the nulls. The keys of a
        // skin name parts, while its values name pictures.
        var mentioned = rig.Parts.SelectMany(part => new[] { part.Parent, part.InsteadOf }).OfType<string>()
            .Concat(skins.SelectMany(skin => skin.Keys));
        foreach (var name in mentioned.Distinct().Except(names))
            yield return $"{file}: there is no part {name}. Choose from {string.Join(", ", names)}.";
        var pictures = names.Concat(skins.SelectMany(skin => skin.Values)).Distinct();
        foreach (var name in pictures.Where(name => !assets.Has($"art/{folder}/{name}.svg")))
            yield return Fault.MissingPicture(file, $"{folder}/{name}");
    }
}
