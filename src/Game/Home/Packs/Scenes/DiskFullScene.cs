/*
 * Checks that a download is held back on a full disk, and that trying again starts it only once
 * there is room. The free space is simulated, and a counter in the callback records the starts.
 */
using Dornapel.Game.RemoteAssets;
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

public sealed class DiskFullScene : UiScene
{
    protected override void Build()
    {
        const double neededMB = 80;
        // A download must leave some space free.
        const double tooLittleMB = neededMB;
        const double enoughMB = neededMB + 1;
        var disk = new DeviceSpaceFullDetector(Ui, ".") { TestAvailibleSpace = tooLittleMB };
        var starts = 0;
        disk.CheckDeviceSpaceFull(neededMB, () => starts++);
        // Single also checks that exactly one popup has opened.
        var popup = Ui.Panels.OfType<DeviceSpaceFullPopupUI>().Single();

        Step("try again", () => Click(popup.Again));
        Expect("the disk is still full", () => starts == 0);
        Step("make room", () => disk.TestAvailibleSpace = enoughMB);
        Step("try once more", () => Click(popup.Again));
        Expect("the download starts", () => starts == 1);
    }
}
