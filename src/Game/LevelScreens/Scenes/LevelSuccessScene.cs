/*
 * Opens the panel of a won level and checks that two clicks on Continue let the player go on just
 * once.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelSuccessScene : UiScene
{
    protected override void Build()
    {
        // A count and not a flag, so that a second Continued event would show.
        var continued = 0;
        // The rewards are in the player's data before the panel opens.
        Game.Rewards.Grant([new(RewardTypes.Coin, 45), new(RewardTypes.Star, 11)]);
        var popup = new LevelSuccessPopup(Ui, level: 27, coins: 45, stars: 3);
        popup.Continued += () => continued++;
        Ui.Open(popup);

        Step("press Continue too soon", () => Click(popup.ContinueButton));
        Step("press Continue", () => Click(popup.ContinueButton));
        Step("wait until everything has landed", () => PassTime(1.5));
        Expect("the way is free, once", () => continued == 1 && popup.Parent is null);
    }
}
