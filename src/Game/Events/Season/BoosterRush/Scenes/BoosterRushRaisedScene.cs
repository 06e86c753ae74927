/*
 * Opens the panel as raised to step 2, so it starts at step 1 and animates. The first press on the
 * cross ends the animation, the second closes the panel.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>A win has raised the step.</summary>
public sealed class BoosterRushRaisedScene : UiScene
{
    protected override void Build()
    {
        var panel = Ui.Open(new Vexo_BoosterRushPanelHandler(Ui, step: 2, isRaised: true));

        Step("press the cross too early", () => Click(panel.Cross!));
        Expect("the show is skipped, and the panel stays", () => panel is { IsOpen: true, CurrentStep: 2, isPlayingAnimation: false });
        Step("close it", () => Click(panel.Cross!));
        Expect("it is closed", () => !panel.IsOpen);
    }
}
