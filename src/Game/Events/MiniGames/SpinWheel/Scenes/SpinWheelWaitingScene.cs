/*
 * Uses up both spins through the manager, so that no turn has to play, then checks the waiting
 * page and its return to the free wheel.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class SpinWheelWaitingScene : SpinWheelScene
{
    protected override void Build()
    {
        var (view, manager) = OpenWheel();
        // Uses the free spin.
        manager.Spin(manager.Wheel);
        // Reads manager.Wheel again, because the first spin has changed the due form from FREE to
        // WATCHAD.
        Step("use the advertisement's spin", () => manager.Spin(manager.Wheel));
        Expect("there is no spin left", () => view.SpinButton is { IsVisible: true, IsEnabled: false });
        Step("look at the chances", () => Ui.Open(new Vexo_SpinWheelProbabilityInfoView(Ui, view.currentSpinWheelSO)));
        Step("wait", () => Game.Calendar.Jump(manager.EndsAt.LeftAt(Game.Calendar.Now)));
        Expect("the free wheel is back", () => view.currentSpinWheelSO.SpinWheelType == SpinWheelType.FREE);
    }
}
