/*
 * Walks through a normal level's entry without rewarded advertisements: it chooses a booster, buys
 * one that has run out, and plays. The advertisements, the offer feature and the empty bowl are
 * set up before the entry opens.
 */
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelEntryScene : RoadScene
{
    protected override void Build()
    {
        Reach(27);
        Ui.Ads = new NoRewardedAds(Ui);
        App.Plug(new BoosterOfferFeature());
        Game.MyDB.SaveRewardData(RewardTypes.MagicBowl, 0);
        var popup = OpenEntry(27, DifficultyLook.Normal);

        Step("choose the whisk", () => Click(popup.Boosters[1]));
        Step("choose the bomb and rockets, and deselect them", () =>
        {
            Click(popup.Boosters[0]);
            Click(popup.Boosters[0]);
        });
        Step("choose the bowl, of which there is none", () => Click(popup.Boosters[2]));
        // The click on the empty bowl has put the offer on top, so it is the last panel. The cast
        // fails if another panel is there.
        Step("buy some", () => Click(((NotEnoughBooster)Ui.Panels[^1]).BuyButton));
        Step("let them land", () => AdvanceTime(3));
        // Buying only fills the stock. The player still has to choose the bowl, so it is missing
        // from the selection below.
        Expect("there are three, and none is chosen",
            () => Game.MyDB.GetRewardData(RewardTypes.MagicBowl) == 3 && !popup.Boosters[2].IsSelected);
        Step("play", () => Click(popup.PlayButton));
        Expect("the whisk comes along", () => popup.Selection?.Boosters is [(Match3BoosterType.FlyingWhisk, IsFromTimer: false)]);
    }
}
