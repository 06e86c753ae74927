using Dornapel.Platform.Scene;

namespace Dornapel.Game.RemoteAssets;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class AreaUpdateManager
{
    public int LatestServerVersion(string name) => AreaGameVersion.GetAreaVersionInfo(name)?.VersionInfo ?? 0;
}

public sealed partial class DownloadImageCacher
{
    /// <summary>The sprite shows the picture once it is here. A failure changes nothing.</summary>
    public void OnStartLoadImage(string url, Sprite spriteRenderer) =>
        OnStartDownloadImage(url, loadedImage => spriteRenderer.Picture = loadedImage ?? spriteRenderer.Picture);
}
