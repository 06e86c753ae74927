/*
 * Opens the entry of a hard level with a booster streak and an unlimited bowl, and starts it by
 * the advertisement button.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelEntryHardScene : RoadScene
{
    protected override void Build()
    {
        Reach(35);
        App.Sockets.BoosterStreaks.Add(new(Step: () => 2));
        const int minutes = 13;
        // Granted before the entry opens, so that the panel finds the bowl's timer running.
        Game.MyDB.Grant(RewardTypes.Unlimited_MagicBowl, minutes);
        var popup = OpenEntry(35, DifficultyLook.Hard);

        Step("press the unlimited bowl", () => Click(popup.Boosters[2]));
        Step("play with an advertisement", () => Click(popup.WatchAdPlayButton!));
        // The first booster may be of any type, since the advertisement chooses it. Only the bowl
        // must come from a timer.
        Expect("the advertisement's booster comes along, and the unlimited bowl too",
            () => popup.Selection?.Boosters is [(_, IsFromTimer: false), (Match3BoosterType.MagicBowl, IsFromTimer: true)]);
    }
}
