/*
 * Plays a house advertisement from opening to closing, with a check that it counts as watched only
 * after its time, and then opens the second card.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.AdsAnalytics.Scenes;

public sealed class HouseAdScene : UiScene
{
    protected override void Build()
    {
        var ad = Ui.Open(new HouseAd(Ui, HouseCard.All[0]));

        LetTimePass("look at it");
        Expect("it can't be closed yet", () => !ad.IsWatched);
        Step("watch it to its end", () => AdvanceTime(HouseAd.Seconds));
        Expect("the cross is there", () => ad.IsWatched);
        Step("close it", () => Click(ad.CloseButton));
        Expect("it has closed", () => Ui.Panels.Count == 0);
        Step("the other card", () => Ui.Open(new HouseAd(Ui, HouseCard.All[1])));
    }
}
