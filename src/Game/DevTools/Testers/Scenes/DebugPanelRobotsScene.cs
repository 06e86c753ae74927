/*
 * Opens level 27 on the robots' tab, where one tap doubles the time scale, then starts an analysis
 * whose progress must begin at 1/10.
 */
namespace Dornapel.Game.DevTools;

public sealed class DebugPanelRobotsScene : TesterScene
{
    protected override void Build()
    {
        OpenLevel(DebugTab.Robots);

        Step("play faster", () => Tap("Faster"));
        Expect("the robots play at double speed", () => Tools.Harness.TimeScale == 2);
        Step("analyse the level", () => Tap("Analyse"));
        Expect("the first play begins", () => Tools.Analysis.Progress == "1/10");
    }
}
