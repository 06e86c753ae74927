/*
 * Plays one spin on the wheel page, from the button press to the reward chest. OpenWheel sets up
 * the page for this scene and for those that derive from it.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public class SpinWheelScene : EventScene
{
    protected override void Build()
    {
        var (view, _) = OpenWheel();
        Step("spin", () => Click(view.SpinButton));
        Expect("the wheel turns", () => view.spinWheelRotator.isSpinnerRunning);
        Step("let it stop", () => AdvanceTime(6));
        Expect("the chest comes", () => Ui.Panels[^1] is Vexo_RewardChestClaimUI);
    }

    protected (Vexo_SpinWheelView View, Vexo_SpinWheelManager Manager) OpenWheel()
    {
        Reach(EventKeys.SpinWheel);
        // Set before the page opens, because DueType asks the advertisement service whether it is
        // served when it decides which wheel is due.
        Ui.Ads = new InstantAds();
        var feature = App.Plug(new SpinWheelFeature());
        return (Ui.Open(new Vexo_SpinWheelView(Ui, feature.Manager!, feature.Winners!)), feature.Manager!);
    }
}
