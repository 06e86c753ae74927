using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>
/// The base of the small scenes for offers and gifts. All offers and gifts are unlocked, and advertisements take no time.
/// </summary>
public abstract class EconomyScene : AppScene
{
    private const int LevelWithAllOffers = 57;

    /// <summary>The player's coins. A new player has 500.</summary>
    protected int Coins => Game.MyDB.GetRewardData(RewardTypes.Coin);

    protected T Plug<T>(T feature) where T : IFeature
    {
        var isNewPlayer = Game.MyDB.CurrentLevel == 1;
        if (isNewPlayer) Game.SPrefs.SetInt(DBKeys.Level, LevelWithAllOffers);
        App.Plug(feature);
        Ui.Ads = new InstantAds();
        return feature;
    }

    protected T Front<T>() where T : Popup => (T)Ui.Panels[^1];

    /// <summary>Presses the side button of this name.</summary>
    protected T OpenFromSide<T>(string name) where T : Popup
    {
        App.Sockets.SideButtons.All.First(button => button.Name == name).Open();
        return Front<T>();
    }

    /// <summary>Presses until the chest or the cart in front is gone.</summary>
    protected void SkipShows()
    {
        for (var presses = 0; presses < 20 && Ui.Panels is [.., RewardShow show]; presses++)
        {
            show.HandlePress();
            AdvanceTime(0.4);
        }
    }
}
