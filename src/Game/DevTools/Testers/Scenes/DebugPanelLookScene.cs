/*
 * Switches on the squares' states before level 27 loads, then prints the weights and shows the
 * scores. The check reads both flags, because showing the scores must also end the states.
 */
namespace Dornapel.Game.DevTools;

public sealed class DebugPanelLookScene : TesterScene
{
    protected override void Build()
    {
        // Shows the state of each square, such as its locks.
        Tools.Debug.ToggleCandySquareDebuging();
        OpenLevel(DebugTab.Look);

        Step("print the weights", () => Tap("Weights"));
        Step("show the scores", () => Tap("Scores"));
        Expect("the scores on the squares replace the states", () =>
            Tools.Debug is { enablePropellerTargetDebug: true, enableCandySquareDebug: false });
        Step("look at the other tools", () => Tap("More"));
    }
}
