using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The provider of players in countries where nothing is advertised. It says no, politely.</summary>
public sealed class AlternateAdsProvider
{
    private readonly GameRoot game;
    private readonly PlayEvents events;

    public AlternateAdsProvider(GameRoot game, PlayEvents events)
    {
        this.game = game;
        this.events = events;
        var state = game.GameUtilities;
        state.StartBannerAdStatus = state.BannerAdStatus = state.StartAppOpenAdStatus = AdsMaster.Failed;
    }

    /// <summary>Whether the stored country is one of these, in whatever letters. A player without one is in none.</summary>
    public static bool IsAlternateCountry(GameRoot game, IEnumerable<string> countries) =>
        game.SPrefs.GetString(PlayerData.DBKeys.Country) is not "" and var country
        && countries.Contains(country, StringComparer.OrdinalIgnoreCase);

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
