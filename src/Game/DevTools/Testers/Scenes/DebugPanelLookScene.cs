namespace Dornapel.Game.DevTools;

public sealed class DebugPanelLookScene : TesterScene
{
    protected override void Build()
    {
        Tools.Debug.ToggleCandySquareDebuging();
        OpenLevel(DebugTab.Look);

        Step("print the weights", () => Tap("Weights"));
        Step("show the scores", () => Tap("Scores"));
        Expect("they take the place of the states", () =>
            Tools.Debug is { enablePropellerTargetDebug: true, enableCandySquareDebug: false });
        Step("look at the other tools", () => Tap("More"));
    }
}
