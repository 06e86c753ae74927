using Dornapel.Game.RemoteAssets;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>Decides which room is downloaded next, and tells the player if that fails.</summary>
public sealed class AutoDownloadHandler(
    Ui ui, RoomsFeature rooms, AssetBundleAssetLoader assetBundleLoader, BackGroundAssetDownload download, DeviceSpaceFullDetector disk)
    : IEpisodeDownloads
{
    private const int TasksLeftWhenDownloadStarts = 10;
    private const double NeededMB = (PackFile.MaxSize + PackFile.MaxUnpackedSize) >> 20;
    private static readonly CharType[] Modes = [CharType.Character, CharType.Pet];

    public AreaId? Running => download.Running;
    public int GetDownloaderPercentage => download.GetDownloaderPercentage;
    public string GetDownloadCaption => download.GetDownloadCaption;

    /// <summary>The text on the progress bar. Before the first bytes have arrived, there is nothing to count.</summary>
    public Words GetDownloadSize => GetDownloaderPercentage == 0 ? ui.Texts["Waiting.."] : $"{GetDownloaderPercentage} %";

    /// <summary>The first room that can be downloaded: one of the current rooms, or else one of the next.</summary>
    public AreaId? Wanted => FirstToFetch([.. Current, .. Current.Select(area => area with { Number = area.Number + 1 })]);

    public bool IsButtonShown => IsOnline && (download.IsDownloadRunning || FirstToFetch(Current) is not null);

    /// <summary>All rooms of both modes.</summary>
    public IEnumerable<AreaId> All =>
        Modes.SelectMany(mode => Enumerable.Range(1, assetBundleLoader.GetMaxAreaCount(mode)).Select(number => new AreaId(mode, number)));

    private IEnumerable<AreaId> Current => Modes.Select(rooms.Areas.Save.GetCurrentAreaIdByMode);

    private bool IsOnline => !ui.Game.InternetConnection.IsInternetOff;

    public void CheckAndStartAutoDownloadArea()
    {
        if (rooms.Areas.TaskManager.RemainingCurrentAreaTasks <= TasksLeftWhenDownloadStarts) FetchAutomatically(Wanted);
    }

    /// <summary>Replaces the first outdated room on this device. Each successful download calls this again, until none is left.</summary>
    public void ReplaceOutdated() => FetchAutomatically(FirstToFetch(All.Where(assetBundleLoader.CanLoadAsset)));

    public int GetTotalPendingDownloadsAreaCount() => All.Count(area => area != Running && !assetBundleLoader.CanLoadAsset(area));

    public bool IsAreaUpdateAvalible(AreaId area) => assetBundleLoader.IsAreaUpdateAvalible(area);

    public void CheckAndStartSpecificAreaDownloadArea(AreaId area)
    {
        if (Running == area) return;
        if (!IsOnline) ui.Toast(ToastMessage.Offline);
        else if (!assetBundleLoader.CanDownload(area)) ui.Toast("Packs/Missing");
        else if (download.IsDownloadRunning) ui.Toast("Packs/Busy");
        else CheckForDiskSpaceAndStartDownload(area);
    }

    public void OpenBackGroundDownloadPopUp()
    {
        if (IsOnline) ui.Open(new BackGroundDownloadPopup(ui, this));
        else ui.ShowNoInternet();
    }

    private AreaId? FirstToFetch(IEnumerable<AreaId> areas) => areas.Where(assetBundleLoader.CanDownload).Cast<AreaId?>().FirstOrDefault();

    private void CheckForDiskSpaceAndStartDownload(AreaId area) => disk.CheckDeviceSpaceFull(NeededMB, () => DownloadArea(area));

    // A full disk is only reported when the player asks for a room, not in the middle of a task.
    private void FetchAutomatically(AreaId? area)
    {
        if (area is { } wanted && IsOnline && !disk.IsFull(NeededMB)) DownloadArea(wanted);
    }

    private void DownloadArea(AreaId area) => download.StartAreaDownlnload(area, result =>
    {
        if (result == ResultData.Success) AfterCompleteDownload(area);
        else ui.Toast(result switch
        {
            ResultData.NotPublished => "Packs/Missing",
            ResultData.Damaged => "Packs/Damaged",
            ResultData.NotWritten => "Packs/NotWritten",
            _ => ToastMessage.Offline,
        });
    });

    private void AfterCompleteDownload(AreaId area)
    {
        if (area == rooms.Areas.Save.CurrentAreaId)
        {
            ui.Game.Vexo_GameDelegates.RaiseOnActiveAreaDownloadedEvent();
            rooms.ShowCurrentArea();
        }
        ReplaceOutdated();
    }
}
