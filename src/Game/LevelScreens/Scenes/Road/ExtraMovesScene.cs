/*
 * Clicks the advertisement button of the extra moves offer and checks that its callback receives
 * three moves in all.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class ExtraMovesScene : RoadScene
{
    protected override void Build()
    {
        Reach(12);
        var added = 0;
        var popup = Ui.Open(new LevelStartExtraMovePopup(Ui, moves => added += moves));

        Step("watch", () => Click(popup.AdButton));
        Expect("three moves come", () => added == 3 && !popup.IsOpen);
    }
}
