/*
 * Fetches texts with so many slots that loads don't queue up behind each other.
 */
using Dornapel.Platform.Storage;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Downloads texts, any number at a time.</summary>
public sealed class DownloadTextCacher(GameRoot game, ClearCacheTime time = ClearCacheTime.DAILY)
    : DownloadCacher<string>(game, "TextCache", time, maxDownloadProcessCount: int.MaxValue)
{
    public void OnStartDownloadText(string textURLPath, Action<string?> callback, string folderName = "") =>
        Start(textURLPath, folderName, callback);

    /// <summary>
    /// An empty file counts as a failure, so it isn't kept.
    /// </summary>
    protected override string? Decode(byte[] bytes) => bytes.Length == 0 ? null : bytes.ToText();
}
