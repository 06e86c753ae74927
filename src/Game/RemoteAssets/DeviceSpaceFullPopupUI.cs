using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Stays until the disk has room, or the player gives up.</summary>
public sealed class DeviceSpaceFullPopupUI : Dialog
{
    public Button Again { get; }

    public DeviceSpaceFullPopupUI(Ui ui, DeviceSpaceFullDetector detector, double neededMB, Action then)
        : base(ui, ui.Texts["Packs/NoSpace/Title"], Theme.Orange)
    {
        Again = ui.MainButton(Texts["Packs/NoSpace/Again"], OnButtonClick_Ok);
        Content.Put(ui.Showpiece("story/Download", 260), ui.Text(Texts["Packs/NoSpace/Text", ("size", (int)neededMB + 1)]), Again);

        void OnButtonClick_Ok()
        {
            if (detector.IsFull(neededMB)) ui.Toast("Packs/NoSpace/Title");
            else
            {
                Close();
                then();
            }
        }
    }
}
