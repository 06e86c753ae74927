using System.Text.RegularExpressions;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Finds texts and pictures that the files of figures name, but that don't exist.</summary>
public sealed partial class NamedThingsCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        var texts = new Translation(assets.Read("texts/English.json")).KeyValueList;
        var shop = new Figures(name => assets.ReadIfThere($"data/{name}"), Log.Silent).Read<ShopData>();
        var untitled = (shop?.Bundles ?? []).Select(bundle => bundle.Title).Where(title => !texts.ContainsKey(title))
            .Select(title => $"data/{ShopData.File}: a bundle has no title. Write it under {title} into texts/English.json.");
        return untitled.Concat(
            from file in assets.Find("data", ".json")
            from name in TextOrPicture().Matches(assets.Read(file)).Select(match => match.Value).Distinct()
            where !texts.ContainsKey(name) && !assets.Has($"art/{name}.svg")
            select $"{file}: {name} is neither a text in texts/English.json nor a picture in assets/art. Add it, or name another.");
    }

    [GeneratedRegex("""(?<=")[A-Za-z]\w*/[\w./]+(?=")""")]
    private static partial Regex TextOrPicture();
}
