using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class CandyInfoScene : SmallScene
{
    protected override void Build()
    {
        var texts = new Texts(null, Log.Silent);
        var popup = new CandyInfoPopup(Stage, texts, new()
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
