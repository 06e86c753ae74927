/*
 * Serves rooms from the asset folders. The published configuration gives the room counts while
 * layout.json decides what can be opened, so a count may include rooms that can't be.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Home;

/// <summary>The rooms that come with the game, in <c>art/home</c>.</summary>
public sealed class BuiltInAreas(AssetFiles assets, RemoteConfiguration published) : IAreaSource
{
    public static AssetFiles FolderOf(AssetFiles assets, AreaId area) => new(assets.PathOf($"art/home/{area.Folder}"));

    public int GetMaxAreaCount(CharType mode) => mode == CharType.Pet ? published.PetMaxAreaCount : published.CharacterMaxAreaCount;

    public bool CanLoad(AreaId area) => FolderOf(assets, area).Has("layout.json");

    /// <summary>
    /// Calls back before it returns.
    /// </summary>
    public void Open(AreaId area, Action<AssetFiles?> then) => then(CanLoad(area) ? FolderOf(assets, area) : null);
}
