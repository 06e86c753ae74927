using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The provider in countries without advertisements. It refuses every request with a message to the player.</summary>
public sealed class AlternateAdsProvider
{
    private readonly GameRoot game;
    private readonly PlayEvents events;

    public AlternateAdsProvider(GameRoot game, PlayEvents events)
    {
        this.game = game;
        this.events = events;
        var state = game.GameUtilities;
        state.StartAppOpenAdStatus = AdsMaster.Failed;
        state.StartBannerAdStatus = AdsMaster.Failed;
        state.BannerAdStatus = AdsMaster.Failed;
    }

    /// <summary>Whether the list contains the player's stored country, ignoring case. False if no country is stored.</summary>
    public static bool IsAlternateCountry(GameRoot game, IEnumerable<string> countries)
    {
        var country = game.SPrefs.GetString(PlayerData.DBKeys.Country);
        return country != "" && countries.Contains(country, StringComparer.OrdinalIgnoreCase);
    }

    public void WatchAdToGetReward(Action<bool>? shown, WatchAdTypes placement)
    {
        var isOffline = game.InternetConnection.IsInternetOff;
        Report(AdResultType.AdButtonClick);
        Report(isOffline ? AdResultType.AdFailedShow : AdResultType.ShowFailed);
        game.Vexo_GameDelegates.ShowToastMessage.Raise(isOffline ? ToastMessage.Offline : ToastMessage.AdsNotReady);
        shown?.Invoke(false);

        void Report(AdResultType result) => events.WatchAdEvent(
            [new("AdType", $"{AdType.RewardedVideo}"), new("AdResult", $"{result}"), new("AdButtonName", $"{placement}")]);
    }
}
