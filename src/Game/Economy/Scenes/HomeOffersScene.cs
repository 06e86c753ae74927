using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>The home screen with the side buttons of all offers and gifts.</summary>
public sealed class HomeOffersScene : EconomyScene
{
    protected override void Build()
    {
        foreach (var feature in EconomyFeatures()) Plug(feature);
        // No offer opens by itself, and neither bag can be opened yet.
        Game.SPrefs.SetInt(DBKeys.LastTimeShowedSpecialOffer, 59);
        Game.SPrefs.SetInt(StarterPackOfferUI.Offer_Purchased_State_Save_Key, 1);
        Game.SPrefs.SetInt(DBKeys.SantaBagTargetLevel, 65);
        Game.SPrefs.SetInt(DBKeys.StarChestAchieved, 14);
        App.Find<SavingsFeature>()!.PiggyBank!.SetPot(3200);
        App.SceneController.Load(MyScenes.LevelScene);
        AdvanceTime(2);

        Step("press the star bag", () => Click(ScrolledTo(StarBagFeature.ButtonName)));
        Expect("it stays closed with too few stars", () => Ui.Panels.Count == 0);
        Step("press the daily gift", () => Click(ScrolledTo(DailyRewardFeature.ButtonName)));
        Expect("its panel opens", () => Ui.Panels is [DailyRewardScript]);

        Node ScrolledTo(string name)
        {
            // Find also starts to scroll to the button.
            var button = App.Home.Find(name)!;
            AdvanceTime(0.4);
            return button;
        }
    }

    /// <summary>Every offer and gift, and nothing else.</summary>
    public static IEnumerable<IFeature> EconomyFeatures() =>
    [
        new ShopFeature(), new FreeCoinsFeature(), new SavingsFeature(), new DailyRewardFeature(), new DailyBonusFeature(),
        new StarBagFeature(), new FestiveBagFeature(), new StarterPackFeature(), new StarterOfferFeature(), new StarterBundlesFeature(),
        new SpecialOfferFeature(), new NoAdsFeature(), new VipPassFeature(), new EndlessTreasureFeature(),
    ];
}
