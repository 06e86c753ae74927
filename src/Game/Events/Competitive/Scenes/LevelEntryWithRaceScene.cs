using Dornapel.Game.LevelScreens;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class LevelEntryWithRaceScene : RivalScene
{
    protected override void Build()
    {
        Join(Race(), 18, 10);
        Ui.Open(new LevelEnterPopup(App, 57, DifficultyLook.Normal, [], false));
    }
}
