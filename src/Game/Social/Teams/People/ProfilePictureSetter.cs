using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.RemoteAssets;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Art;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>Downloads the pictures of accounts, each once in a run.</summary>
public sealed class ProfilePictureSetter(GameApp app)
{
    /// <summary>The address of the signed-in account's picture, or an empty text if it has none.</summary>
    public string OwnAddress => PlayerText.PictureAddress(app.Game.SPrefs.GetString(DBKeys.GoogleProfileUrl));

    private DownloadImageCacher Downloader => field ??= new(app.Game, app.Ui.Art);

    private readonly Dictionary<string, Picture> ProfileCacheDic = [];

    public Picture? GetCacheSprite(string url) => ProfileCacheDic.GetValueOrDefault(url);

    /// <param name="show">
    /// Called once with the picture, or with null if there is none. Never called after <paramref name="life"/> has ended.
    /// </param>
    public void LoadImageUsingTask(string url, Life life, Action<Picture?> show)
    {
        if (url == "" || HasInCache(url) || app.Game.InternetConnection.IsInternetOff) show(GetCacheSprite(url));
        else Downloader.OnStartDownloadImage(url, OnDownloaded);

        void OnDownloaded(Picture? picture)
        {
            if (picture is not null) StoreCacheSprite(url, picture);
            if (!life.HasEnded) show(picture);
        }
    }

    private bool HasInCache(string url) => ProfileCacheDic.ContainsKey(url);

    private void StoreCacheSprite(string url, Picture picture) => ProfileCacheDic.TryAdd(url, picture);
}
