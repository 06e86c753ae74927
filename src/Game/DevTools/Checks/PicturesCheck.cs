using Dornapel.Game.Board;
using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that every picture can be drawn, and that every goal and everything on a board has one.</summary>
public sealed class PicturesCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        var faults = new List<string>();
        using var gallery = new Gallery(assets.PathOf("art"), null, new Log((_, line) => faults.Add($"art: {line}")));
        // Asking for a picture is enough: the gallery logs any that is missing or broken, and the log adds it to the faults.
        foreach (var file in assets.Find("art", ".svg")) _ = gallery[file["art/".Length..^".svg".Length]];
        var pictures = new BoardPictures(gallery);
        foreach (var kind in DropKinds.Everything) _ = pictures.Of(kind.Type);
        foreach (var kind in ObstacleKinds.Everything.Where(kind => kind.Type != ObstacleItemType.ItemBlockPlaceholderEnum))
            _ = pictures.Of(kind.Type);
        foreach (var goal in Enum.GetValues<Match3TargetItemEnum>()) _ = gallery[Match3TargetItemsImages.Of(goal)];
        var bursts = new BurstLibrary(assets.Read("bursts.json"), Log.Silent);
        foreach (var name in bursts.Names)
            foreach (var picture in bursts[name].Pictures.Where(picture => !gallery.Has(picture)))
                faults.Add($"bursts.json: {name}: there is no picture {picture}. Name one of assets/art.");
        return faults;
    }
}
