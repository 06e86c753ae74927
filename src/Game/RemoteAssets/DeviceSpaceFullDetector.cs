using Dornapel.Game.UI;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Checks whether the disk has room for a download. If not, asks the player to free some space.</summary>
public sealed class DeviceSpaceFullDetector(Ui ui, string folder)
{
    public const double TestDownloadSpace = 100;

    /// <summary>For testers: the free space in MB. With 0, the real free space counts.</summary>
    public double TestAvailibleSpace { get; set; }

    /// <summary>The space that the last check asked for.</summary>
    public double DownloadSpaceNeededInMB { get; private set; }

    private double CurrentAvailableFreeSpaceInMB =>
        TestAvailibleSpace > 0 ? TestAvailibleSpace : ui.Game.Options.ReadFreeSpace(folder) >> 20;

    private Action? actionToCallOnFinalResultOver;

    /// <summary>
    /// Whether the disk has too little space. False if the free space is unknown, because a failed write is reported later anyway.
    /// </summary>
    public bool IsFull(double neededMB)
    {
        try
        {
            var free = CurrentAvailableFreeSpaceInMB;
            var isFull = free <= neededMB;
            ui.Game.Log.Debug($"OP 1 : {free} OP 2 : {neededMB}\nResult : {isFull}");
            return isFull;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            ui.Game.Log.Warn($"Error getting available memory: {e.Message}");
            return false;
        }
    }

    /// <param name="then">Called once there is enough space; never if the player gives up.</param>
    public void CheckDeviceSpaceFull(double neededMB, Action? then)
    {
        DownloadSpaceNeededInMB = neededMB;
        actionToCallOnFinalResultOver = then;
        ReCheckDeviceSpaceFull(OnDeviceSpaceFullResult);
    }

    /// <summary>Repeats the last check. If there is enough space now, its callback runs.</summary>
    /// <param name="actionToCallOnCheckOver">Called first, with whether the disk is full.</param>
    public void ReCheckDeviceSpaceFull(Action<bool> actionToCallOnCheckOver)
    {
        var isFull = IsFull(DownloadSpaceNeededInMB);
        actionToCallOnCheckOver(isFull);
        if (isFull || actionToCallOnFinalResultOver is not { } then) return;
        actionToCallOnFinalResultOver = null;
        then();
    }

    /// <summary>For testers: a check without a callback.</summary>
    public void CheckTest() => CheckDeviceSpaceFull(TestDownloadSpace, null);

    private void OnDeviceSpaceFullResult(bool isFull)
    {
        if (isFull && !ui.Panels.OfType<DeviceSpaceFullPopupUI>().Any()) ui.Open(new DeviceSpaceFullPopupUI(ui, this));
    }
}
