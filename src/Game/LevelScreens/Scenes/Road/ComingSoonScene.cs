/*
 * Puts the player one level past the last playable one and checks that the level door shows only
 * the panel about levels to come.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class ComingSoonScene : RoadScene
{
    protected override void Build()
    {
        Reach(Globalvariables.MaxPlayableLevel + 1);
        App.Plug(new LevelRoadFeature());
        App.Doors.Open(Door.Level);

        Step("look", () => AdvanceTime(1));
        Expect("there is no level to enter", () => Ui.Panels is [ComingSoonLevelPopup]);
    }
}
