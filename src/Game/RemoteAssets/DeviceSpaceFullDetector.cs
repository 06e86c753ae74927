using Dornapel.Game.UI;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Looks whether the disk has room for a download, and asks the player to make some if not.</summary>
public sealed class DeviceSpaceFullDetector(Ui ui, string folder)
{
    /// <summary>In MB. Above 0 it stands for what the disk has free.</summary>
    public double TestAvailibleSpace { get; set; }

    /// <summary>A disk that won't say is not full: a write that fails is reported too.</summary>
    public bool IsFull(double neededMB)
    {
        try
        {
            return (TestAvailibleSpace > 0 ? TestAvailibleSpace : new DriveInfo(folder).AvailableFreeSpace >> 20) <= neededMB;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return false;
        }
    }

    /// <param name="then">Runs once there is room; never, if the player gives up.</param>
    public void CheckDeviceSpaceFull(double neededMB, Action then)
    {
        if (!IsFull(neededMB)) then();
        else if (!ui.Panels.OfType<DeviceSpaceFullPopupUI>().Any()) ui.Open(new DeviceSpaceFullPopupUI(ui, this, neededMB, then));
    }
}
