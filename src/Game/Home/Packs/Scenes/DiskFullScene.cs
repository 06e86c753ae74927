using Dornapel.Game.RemoteAssets;
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

public sealed class DiskFullScene : UiScene
{
    protected override void Build()
    {
        var disk = new DeviceSpaceFullDetector(Ui, ".") { TestAvailibleSpace = 80 };
        var starts = 0;
        disk.CheckDeviceSpaceFull(80, () => starts++);
        var popup = Ui.Panels.OfType<DeviceSpaceFullPopupUI>().Single();

        Step("try again", () => Click(popup.Again));
        Expect("the disk is still full", () => starts == 0);
        Step("make room", () => disk.TestAvailibleSpace = 81);
        Step("try once more", () => Click(popup.Again));
        Expect("the download starts", () => starts == 1);
    }
}
