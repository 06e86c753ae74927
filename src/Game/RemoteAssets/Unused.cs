using Dornapel.Platform.Scene;

namespace Dornapel.Game.RemoteAssets;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class AreaUpdateManager
{
    public int LatestServerVersion(string name) => AreaGameVersion.GetAreaVersionInfo(name)?.VersionInfo ?? 0;
}

public sealed partial class DownloadImageCacher
{
    /// <summary>Shows the picture in the sprite once it is loaded. After a failure, the sprite stays as it is.</summary>
    public void OnStartLoadImage(string url, Sprite spriteRenderer) =>
        OnStartDownloadImage(url, loadedImage => spriteRenderer.Picture = loadedImage ?? spriteRenderer.Picture);
}
