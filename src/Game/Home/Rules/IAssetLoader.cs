using Dornapel.Platform.Storage;

namespace Dornapel.Game.Home;

/// <summary>Finds and loads rooms. Each has its own folder, with three JSON files and its pictures.</summary>
public interface IAssetLoader
{
    /// <summary>The number of the baker's or the dog's rooms, including those that aren't on this device.</summary>
    int GetMaxAreaCount(CharType mode);

    /// <summary>Whether the room is on this device. This is called often, so it must be fast.</summary>
    bool CanLoadAsset(AreaId area);

    /// <summary>
    /// Calls <paramref name="then"/> exactly once, with the room's folder or null. The call comes on the game's thread, but possibly later.
    /// Pictures are cached by their path, so a new version of a room needs a folder with another name.
    /// </summary>
    void LoadAssetAsync(AreaId area, Action<AssetFiles?> then);
}
