using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Pictures from the web, one at a time.</summary>
public sealed class DownloadImageCacher(GameRoot game, Gallery gallery, ClearCacheTime time = ClearCacheTime.DAILY)
    : DownloadCacher<Picture>(game, "ImageCache", time, 1)
{
    public void OnStartDownloadImage(string imageURLPath, Action<Picture?> callback, string folderName = "") =>
        Start(imageURLPath, folderName, callback);

    /// <summary>The sprite shows the picture once it is here. A failure changes nothing.</summary>
    public void OnStartLoadImage(string url, Sprite spriteRenderer) =>
        OnStartDownloadImage(url, loadedImage => spriteRenderer.Picture = loadedImage ?? spriteRenderer.Picture);

    protected override Picture? Decode(byte[] bytes) => gallery.Import(bytes);
}
