/*
 * Sets the coins to 5000 through the player tab and compares the whole status text, then turns to
 * the More tab without a check.
 */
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
        Expect("the player has that many coins", () => panel.StatusText == "Coins are now 5000");
        Step("look at the features' own actions", () => Tap("More"));
    }
}
