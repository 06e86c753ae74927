using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class SpinWheelWaitingScene : SpinWheelScene
{
    protected override void Build()
    {
        var (view, manager) = OpenWheel();
        manager.Spin(manager.Wheel);
        Step("use the advertisement's spin", () => manager.Spin(manager.Wheel));
        Expect("it waits", () => view.SpinButton is { IsVisible: true, IsEnabled: false });
        Step("look at the chances", () => Ui.Open(new Vexo_SpinWheelProbabilityInfoView(Ui, view.Shown)));
        Step("midnight", () => Game.Calendar.Jump(Game.Days.UntilTomorrow));
        Expect("the free wheel is back", () => view.Shown.SpinWheelType == SpinWheelType.FREE);
    }
}
