using Dornapel.Platform.Storage;

namespace Dornapel.Game.Home;

/// <summary>Where rooms come from. All that belongs to one lies in one folder: three JSON files and its pictures.</summary>
public interface IAssetLoader
{
    /// <summary>How many rooms of a mode there are, here or not.</summary>
    int GetMaxAreaCount(CharType mode);

    /// <summary>Whether the room is on this machine. Asked often, so it only looks.</summary>
    bool CanLoadAsset(AreaId area);

    /// <summary>
    /// Answers once, on the game's thread, at once or later: the room's folder, or null. Pictures are remembered by their path, so
    /// a new version of a room needs a folder of another name.
    /// </summary>
    void LoadAssetAsync(AreaId area, Action<AssetFiles?> then);
}
