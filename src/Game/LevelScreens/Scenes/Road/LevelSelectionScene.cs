/*
 * Scripts a check of the level picker: it turns one page, clicks the second item there and
 * compares the number handed to the callback.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelSelectionScene : RoadScene
{
    protected override void Build()
    {
        var picked = 0;
        var popup = Ui.Open(new LevelSelectionPopup(App, number => picked = number));

        Step("go to the next page", () => Click(popup.NextButton));
        Step("pick the second level on it", () => Click(popup.Items[1]));
        Expect("it is level 32, because a page has 30 levels", () => picked == 32);
    }
}
