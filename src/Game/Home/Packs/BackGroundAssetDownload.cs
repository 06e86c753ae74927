using Dornapel.Game.RemoteAssets;

namespace Dornapel.Game.Home;

/// <summary>Fetches one room while the player goes on playing: the list, the room's pack, and the episodes' descriptions.</summary>
public sealed class BackGroundAssetDownload(GameRoot game, InitializerManager areas, MyAssetBundleManager packs)
{
    /// <summary>Null while nothing is being fetched.</summary>
    public AreaId? Running { get; private set; }

    /// <summary>It never falls during a download.</summary>
    public int GetDownloaderPercentage { get; private set; }

    public bool IsDownloadRunning => Running is not null;

    /// <summary>The key of a text.</summary>
    public string GetDownloadCaption =>
        !IsDownloadRunning ? "Downloading...." : GetDownloaderPercentage < 100 ? "updating Game Assets..." : "Extracting..";

    private bool isFetchingInfo;

    private bool LacksCharacterInfo => packs.IsOutdated(MyAssetBundleManager.CharacterInfo)
        || areas.CharactersInfoHolder is not { } info
        || info.CharacterAreaCount < areas.AreaManager.GetMaxAreaCount(CharType.Character)
        || info.PetAreaCount < areas.AreaManager.GetMaxAreaCount(CharType.Pet);

    /// <summary>Nothing happens while another one runs.</summary>
    public void StartAreaDownlnload(AreaId area, Action<ResultData> then)
    {
        if (IsDownloadRunning) return;
        Running = area;
        GetDownloaderPercentage = 0;
        // The list is asked for each time: a pack that was published since the start would not match an older one.
        if (!packs.Updates.IsSetUp) End(ResultData.NotPublished);
        else packs.Updates.LoadFromServer(isListed =>
        {
            if (!isListed) End(ResultData.Failed);
            else packs.GetAssetBundle(area.Folder, folder => AssetBundleAssetLoader.FaultsOf(area, folder), Advance, result =>
            {
                if (result == ResultData.Success && LacksCharacterInfo) GetCharacterInfoAssetBundle(() => End(result));
                else End(result);
            });
        });

        void End(ResultData result)
        {
            Running = null;
            if (result == ResultData.Success) game.Vexo_GameDelegates.RaiseOnAnyAreaDownloadedEvent();
            else game.Vexo_GameDelegates.RaiseOnAnyAreaDownloadFailed();
            then(result);
        }
    }

    /// <summary>Downloaded descriptions take the place of the built-in ones.</summary>
    public void LoadCharacterInfo() => areas.CharactersInfoHolder =
        AssetBundleSOAssetLoader.ReadCharacterInfo(packs.GetAssetBundleFromCache(MyAssetBundleManager.CharacterInfo))
        ?? areas.CharactersInfoHolder;

    public void ReplaceCharacterInfo(Action then)
    {
        if (packs.IsOutdated(MyAssetBundleManager.CharacterInfo)) GetCharacterInfoAssetBundle(then);
        else then();
    }

    // Without them a card shows the stand-in description, and the room can be played all the same.
    private void GetCharacterInfoAssetBundle(Action then)
    {
        if (isFetchingInfo)
        {
            then();
            return;
        }
        isFetchingInfo = true;
        packs.GetAssetBundle(MyAssetBundleManager.CharacterInfo, AssetBundleSOAssetLoader.FaultsOf, _ => { }, result =>
        {
            isFetchingInfo = false;
            if (result == ResultData.Success)
            {
                LoadCharacterInfo();
                game.Vexo_GameDelegates.RaiseOnCharacterInfoDownloaded();
            }
            then();
        });
    }

    private void Advance(float share) => GetDownloaderPercentage = Math.Clamp((int)(share * 100), GetDownloaderPercentage, 100);
}
