using Dornapel.Game.Board;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class CandyInfoScene : SmallScene
{
    protected override void Build()
    {
        var popup = new CandyInfoPopup(Stage, new()
        {
            IsSquareGroup = true,
            SquareGroupBlockType = SquareGroupBlockType.HenBlock,
            headerText = "Hen",
            descText = "Special sweets shoo her off!",
        });
        popup.OpenIn(Stage.Root);

        Step("read it", () => Click(popup.OkButton));
        Expect("the level begins", () => popup.Parent is null);
    }
}
