/*
 * Fetches pictures through a single slot, so each load waits for the one before it; bytes for
 * which the gallery returns null are not kept.
 */
using Dornapel.Platform.Art;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Downloads pictures, one at a time.</summary>
public sealed partial class DownloadImageCacher(GameRoot game, Gallery gallery, ClearCacheTime time = ClearCacheTime.DAILY)
    : DownloadCacher<Picture>(game, "ImageCache", time, maxDownloadProcessCount: 1)
{
    public void OnStartDownloadImage(string imageURLPath, Action<Picture?> callback, string folderName = "") =>
        Start(imageURLPath, folderName, callback);

    protected override Picture? Decode(byte[] bytes) => gallery.Import(bytes);
}
