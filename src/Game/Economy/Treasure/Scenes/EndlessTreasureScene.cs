using Dornapel.Platform.Interface;

namespace Dornapel.Game.Economy;

public sealed class EndlessTreasureScene : EconomyScene
{
    protected override void Build()
    {
        var treasure = Plug(new EndlessTreasureFeature()).Treasure!;
        treasure.CheckEventStatus();
        Game.Calendar.Jump(TimeSpan.FromMinutes(35));
        var window = OpenFromSide<Vexo_InfinityTreasureController>(EndlessTreasureFeature.ButtonName);
        var chain = window.Current.Controller;

        Step("press a locked card", () => Click(chain.Cards[3].OfferButton));
        Expect("nothing is paid", () => Coins == 500);
        Step("claim the first", () => Click(chain.Cards[0].OfferButton));
        Step("take the chest", SkipShows);
        Step("try to leave", () => Click(window.Cross));
        Expect("it is paid, and the window stays while the cards move", () => Coins == 530 && window.IsOpen);
        Step("let them move up", () => PassTime(1));
        Expect("the second is first, and the seventh has come", () =>
            !chain.Cards[0].IsLocked && chain.Cards[5].Deal == treasure.OfferAt(default, 5));
        Step("open the coins' chain", () => Click(window.Tabs[1]));
        Step("watch its advertisement", () => Click(window.Current.Controller.Cards[0].OfferButton));
        Expect("that pays", () => Coins == 555);
    }
}
