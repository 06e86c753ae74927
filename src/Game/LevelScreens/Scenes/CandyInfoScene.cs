/*
 * Opens the panel that presents a new item, here a hen, and checks that its OK button takes the
 * panel off the screen.
 */
using Dornapel.Game.Board;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class CandyInfoScene : UiScene
{
    protected override void Build()
    {
        // IsSquareGroup goes together with SquareGroupBlockType, which names the block to present.
        var popup = new CandyInfoPopup(Ui, new()
        {
            IsSquareGroup = true,
            SquareGroupBlockType = SquareGroupBlockType.HenBlock,
            headerText = "Hen",
            descText = "Special sweets shoo her off!",
        });
        Ui.Open(popup);

        Step("read it", () => Click(popup.m_okButton));
        Expect("the panel has closed", () => popup.Parent is null);
    }
}
