/*
 * Shows a level's panel while the player is 18 minutes into a race with 10 points.
 */
using Dornapel.Game.LevelScreens;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class LevelEntryWithRaceScene : RivalScene
{
    protected override void Build()
    {
        Join(Race(), minutesAgo: 18, points: 10);
        Ui.Open(new LevelEnterPopup(App, level: 57, DifficultyLook.Normal, randomBoosters: []));
    }
}
