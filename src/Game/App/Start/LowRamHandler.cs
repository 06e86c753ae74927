using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Tells the player, once in a run, that the computer is low on memory.</summary>
public sealed class LowRamHandler(Ui ui)
{
    private bool isShowedOnce;

    public void Check()
    {
        if (!isShowedOnce && ui.Game.GameUtilities.CheckIsNotEnoughtMemory()) OnLowMemoryAction();
    }

    public void OnLowMemoryAction()
    {
        if (isShowedOnce) return;
        isShowedOnce = true;
        ui.Open(new Notice(ui, ui.Texts["LowRam/Title"], ui.Texts["LowRam/Text"]) { Name = "LowRamPanel" });
    }
}
