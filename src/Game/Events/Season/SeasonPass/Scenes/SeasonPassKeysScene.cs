/*
 * Drives the testers' key panel through its own field and buttons, and checks the pass's stored
 * total after twelve keys are added and again after the pass is cleared.
 */
namespace Dornapel.Game.Events.Season;

public sealed class SeasonPassKeysScene : PassScene
{
    protected override void Build()
    {
        ReachStep(0);
        var panel = Ui.Open(new Vexo_VerirEduzCheatInputPanel(Ui, Pass));
        AdvanceTime(0.6);

        Step("add twelve keys", () =>
        {
            panel.keysCount.Text = "12";
            Click(panel.AddButton);
        });
        Expect("the keys are there", () => Pass.seasonPassStateData.totalKeysCollected == 12);
        Step("clear", () => Click(panel.ClearButton));
        Expect("the keys are gone", () => Pass.seasonPassStateData.totalKeysCollected == 0);
    }
}
