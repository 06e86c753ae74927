using Dornapel.Game.UI;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Looks whether the disk has room for a download, and asks the player to make some if not.</summary>
public sealed class DeviceSpaceFullDetector(Ui ui, string folder)
{
    public const double TestDownloadSpace = 100;

    /// <summary>In MB. Above 0 it stands for what the disk has free.</summary>
    public double TestAvailibleSpace { get; set; }

    /// <summary>What the last check has asked for.</summary>
    public double DownloadSpaceNeededInMB { get; private set; }

    private double CurrentAvailableFreeSpaceInMB =>
        TestAvailibleSpace > 0 ? TestAvailibleSpace : ui.Game.Options.ReadFreeSpace(folder) >> 20;

    private Action? actionToCallOnFinalResultOver;

    /// <summary>A disk that won't say is not full: a write that fails is reported too.</summary>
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

    /// <param name="then">Runs once there is room; never, if the player gives up.</param>
    public void CheckDeviceSpaceFull(double neededMB, Action? then)
    {
        DownloadSpaceNeededInMB = neededMB;
        actionToCallOnFinalResultOver = then;
        ReCheckDeviceSpaceFull(OnDeviceSpaceFullResult);
    }

    /// <summary>The last check once more. What waits for it runs if there is room now.</summary>
    /// <param name="actionToCallOnCheckOver">Hears first whether the disk is full.</param>
    public void ReCheckDeviceSpaceFull(Action<bool> actionToCallOnCheckOver)
    {
        var isFull = IsFull(DownloadSpaceNeededInMB);
        actionToCallOnCheckOver(isFull);
        if (isFull || actionToCallOnFinalResultOver is not { } then) return;
        actionToCallOnFinalResultOver = null;
        then();
    }

    /// <summary>For testers: a check for which nothing waits.</summary>
    public void CheckTest() => CheckDeviceSpaceFull(TestDownloadSpace, null);

    private void OnDeviceSpaceFullResult(bool isFull)
    {
        if (isFull && !ui.Panels.OfType<DeviceSpaceFullPopupUI>().Any()) ui.Open(new DeviceSpaceFullPopupUI(ui, this));
    }
}
