namespace Dornapel.Game.DevTools;

public sealed class CheatPanelScene : TesterScene
{
    protected override void Build()
    {
        var panel = OpenCheats(CheatTab.Player);

        Step("type a sum", () =>
        {
            Tap("Coins");
            Type("5000");
        });
        Step("set it", () => Tap("Set Coins"));
        Expect("it is the player's", () => panel.StatusText == "Coins are now 5000");
        Step("see what the features have brought", () => Tap("More"));
    }
}
