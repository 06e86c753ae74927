using Dornapel.Game.RemoteAssets;

namespace Dornapel.Game.Home;

/// <summary>Downloads a room in the background: the list of packs, the room's pack, and the descriptions of the episodes.</summary>
public sealed class BackGroundAssetDownload(GameRoot game, InitializerManager areas, MyAssetBundleManager packs)
{
    /// <summary>The room that is being downloaded, or null.</summary>
    public AreaId? Running { get; private set; }

    /// <summary>The progress, which never falls during a download.</summary>
    public int GetDownloaderPercentage { get; private set; }

    public bool IsDownloadRunning => Running is not null;

    /// <summary>The key of the text for the current step. "Downloading...." is the text before a download starts.</summary>
    public string GetDownloadCaption => !IsDownloadRunning ? "Downloading...."
        : GetDownloaderPercentage < 100 ? "updating Game Assets..."
        : "Extracting..";

    private bool isFetchingInfo;

    private bool LacksCharacterInfo => packs.IsOutdated(MyAssetBundleManager.CharacterInfo)
        || areas.CharactersInfoHolder is not { } info
        || info.CharacterAreaCount < areas.AreaManager.GetMaxAreaCount(CharType.Character)
        || info.PetAreaCount < areas.AreaManager.GetMaxAreaCount(CharType.Pet);

    /// <summary>Does nothing while another download runs.</summary>
    public void StartAreaDownlnload(AreaId area, Action<ResultData> then)
    {
        if (IsDownloadRunning) return;
        Running = area;
        GetDownloaderPercentage = 0;
        if (!packs.Updates.IsSetUp) End(ResultData.NotPublished);
        // Reads the list of packs again, because an old one wouldn't match a newly published pack.
        else packs.Updates.LoadFromServer(GetRoom);

        void GetRoom(ResultData list)
        {
            if (list != ResultData.Success) End(list);
            else packs.GetAssetBundle(area.Folder, folder => AssetBundleAssetLoader.FaultsOf(area, folder), Advance, GetInfo);
        }

        void GetInfo(ResultData result)
        {
            if (result == ResultData.Success && LacksCharacterInfo) GetCharacterInfoAssetBundle(() => End(result));
            else End(result);
        }

        void End(ResultData result)
        {
            Running = null;
            if (result == ResultData.Success) game.Vexo_GameDelegates.RaiseOnAnyAreaDownloadedEvent();
            else game.Vexo_GameDelegates.RaiseOnAnyAreaDownloadFailed();
            then(result);
        }
    }

    /// <summary>Replaces the built-in descriptions with downloaded ones, if there are any.</summary>
    public void LoadCharacterInfo() => areas.CharactersInfoHolder =
        AssetBundleSOAssetLoader.ReadCharacterInfo(packs.GetAssetBundleFromCache(MyAssetBundleManager.CharacterInfo))
        ?? areas.CharactersInfoHolder;

    public void ReplaceCharacterInfo(Action then)
    {
        if (packs.IsOutdated(MyAssetBundleManager.CharacterInfo)) GetCharacterInfoAssetBundle(then);
        else then();
    }

    // A failure is ignored: the room's card then shows a default description, and the room can still be played.
    private void GetCharacterInfoAssetBundle(Action then)
    {
        if (isFetchingInfo)
        {
            then();
            return;
        }
        isFetchingInfo = true;
        packs.GetAssetBundle(MyAssetBundleManager.CharacterInfo, AssetBundleSOAssetLoader.FaultsOf, progress: _ => { }, result =>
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
