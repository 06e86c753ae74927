/*
 * Opens the help from the pass's page, presses anywhere on it, and expects that page alone to be
 * left.
 */
namespace Dornapel.Game.Events.Season;

public sealed class SeasonPassHelpScene : PassScene
{
    protected override void Build()
    {
        ReachStep(7);
        OpenPass().HelpButton.Press();
        AdvanceTime(3);

        Step("press anywhere", () => Click(Ui.Panels[^1]));
        Expect("the pass is in front again", () => Ui.Panels is [Vexo_VerirEduzUIPanel]);
    }
}
