/*
 * Types 2 as the character area and sets it, then checks only the end of the status text, so other
 * words may precede it.
 */
namespace Dornapel.Game.DevTools;

public sealed class CheatPanelHomeScene : TesterScene
{
    protected override void Build()
    {
        var panel = OpenCheats(CheatTab.Home);

        Step("type an area", () =>
        {
            Tap("Character area");
            Type("2");
        });
        Step("go there", () => Tap("Set Character area"));
        Expect("the panel says so", () => panel.StatusText.EndsWith("Set Character area to 2", StringComparison.Ordinal));
    }
}
