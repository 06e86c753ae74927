/*
 * Opens the panel at rest on step 2, closes it, and opens it again on step 0.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

public sealed class BoosterRushScene : UiScene
{
    protected override void Build()
    {
        var panel = Ui.Open(new Vexo_BoosterRushPanelHandler(Ui, step: 2));

        Step("close it", () => Click(panel.Cross!));
        Step("open it before the first win", () => Ui.Open(new Vexo_BoosterRushPanelHandler(Ui, step: 0)));
    }
}
