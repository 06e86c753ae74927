/*
 * Implements IAssetLoader over the asset folders: layout.json marks a room as present, and the
 * published configuration sets the counts independently of that.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Home;

/// <summary>The rooms that come with the game, in <c>art/home</c>.</summary>
public sealed class ResourceAssetLoader(AssetFiles assets, RemoteConfiguration published) : IAssetLoader
{
    public static AssetFiles FolderOf(AssetFiles assets, AreaId area) => new(assets.PathOf($"art/home/{area.Folder}"));

    public int GetMaxAreaCount(CharType mode) => mode == CharType.Pet ? published.petMaxAreaCount : published.characterMaxAreaCount;

    public bool CanLoadAsset(AreaId area) => FolderOf(assets, area).Has("layout.json");

    /// <summary>
    /// The callback runs inside this call, so the caller's state must be ready beforehand.
    /// </summary>
    public void LoadAssetAsync(AreaId area, Action<AssetFiles?> then) => then(CanLoadAsset(area) ? FolderOf(assets, area) : null);
}
