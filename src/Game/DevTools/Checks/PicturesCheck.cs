using Dornapel.Game.Board;
using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Every picture can be drawn, and whatever lies on a board or is a goal has one.</summary>
public sealed class PicturesCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        var faults = new List<string>();
        using var gallery = new Gallery(assets.PathOf("art"), null, new Log((_, line) => faults.Add($"art: {line}")));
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
