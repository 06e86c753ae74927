using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Asks the player to free disk space. It stays open until there is enough, or the player gives up.</summary>
public sealed class DeviceSpaceFullPopupUI : Dialog
{
    public Button Again { get; }

    public DeviceSpaceFullPopupUI(Ui ui, DeviceSpaceFullDetector detector) : base(ui, ui.Texts["Packs/NoSpace/Title"], Theme.Orange)
    {
        Again = ui.MainButton(Texts["Packs/NoSpace/Again"], OnButtonClick_Ok);
        // The disk needs more free space than the download takes.
        var minFreeMB = (int)detector.DownloadSpaceNeededInMB + 1;
        var words = Texts["Packs/NoSpace/Text", ("size", minFreeMB)];
        Content.Put(ui.Showpiece("story/Download", 260), ui.Text(words), Again);

        void OnButtonClick_Ok() => detector.ReCheckDeviceSpaceFull(isFull =>
        {
            if (isFull) ui.Toast("Packs/NoSpace/Title");
            else Close();
        });
    }
}
