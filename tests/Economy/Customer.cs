using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Tests.Economy;

/// <summary>A game with all offers and gifts and their calendar, in which no offer opens by itself.</summary>
internal static class Customer
{
    public const int CoinsAtStart = 500;

    public static readonly DateTime Morning = new(2027, 3, 1, 10, 0, 0, DateTimeKind.Utc);

    public static DrivenGame At(int level = 57, Action<GameRoot>? player = null) => new()
    {
        Level = level,
        Now = Morning,
        Features = () => [.. HomeOffersScene.EconomyFeatures(), new EventsFeature()],
        Player = root =>
        {
            // The special offer isn't due before level 1000. The starter offer is due at every fifth level from 19 on, and has been shown
            // at all levels before this one.
            root.SPrefs.SetInt(DBKeys.LastTimeShowedSpecialOffer, 1000);
            for (var offerLevel = 19; offerLevel < level; offerLevel += 5)
                root.SPrefs.SetInt($"{StarterPackOfferUI.Offer_Showed_Save_Key}{offerLevel}", 1);
            player?.Invoke(root);
        },
    };

    extension(DrivenGame game)
    {
        public int Coins => game.Game.MyDB.GetRewardData(RewardTypes.Coin);

        public T Feature<T>() where T : class, IFeature => game.App.Find<T>()!;

        public bool Shows(string sideButton) => game.App.Home.Find(sideButton) is not null;

        /// <summary>Returns to the home as after a level.</summary>
        public DrivenGame ComeHomeAgain()
        {
            game.App.SceneController.Load(MyScenes.LevelScene);
            return game.WaitUntil(() => !game.App.SceneController.IsLoadingState).Drive("wait 1");
        }
    }
}
