using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Hides a node while a purchase is being shown, and for a moment after.</summary>
internal sealed class IAPAnimationListner
{
    private const double Delay = 2;

    private readonly Node processObject;

    public IAPAnimationListner(Ui ui, Node processObject)
    {
        this.processObject = processObject;
        ui.Game.GameDelegates.onShopIapRewardAnimationEnd.Listen(
            () => ui.Stage.Clocks.Real.After(Delay, () => processObject.IsVisible = true, processObject.Life), processObject.Life);
    }

    public void OnShopIapRewardAnimationStart() => processObject.IsVisible = false;
}
