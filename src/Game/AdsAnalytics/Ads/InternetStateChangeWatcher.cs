/*
 * Turns the cloud's online event into calls for the banner and the cloud start-up, and stays
 * subscribed until the life given to Start ends.
 */
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Hides the banner while offline. A new connection brings it back and restarts the online services.</summary>
public sealed class InternetStateChangeWatcher(GameRoot game, AdsMaster ads)
{
    private bool wasOnline = game.Cloud.IsOnline;

    public void Start(Life life)
    {
        game.Cloud.OnlineChanged += OnConnectionChanged;
        life.AtEnd(() => game.Cloud.OnlineChanged -= OnConnectionChanged);
    }

    private void OnConnectionChanged()
    {
        var isOnline = game.Cloud.IsOnline;
        // The known state dates from construction, then from the last accepted event. An event
        // that repeats it stops here, so the banner isn't requested again and CloudInit isn't run
        // again.
        if (isOnline == wasOnline) return;
        wasOnline = isOnline;
        if (isOnline) OnConnected();
        else OnDisconnected();
    }

    private void OnConnected()
    {
        game.Log.Debug("internetWatcher : onConnected");
        ads.ShowBannerAD(BannerAdPoss.Bottom, BannedAdPopupTypes.InternetWatcher);
        game.CloudInit.Init();
    }

    private void OnDisconnected()
    {
        game.Log.Debug("internetWatcher : onDisconnected");
        ads.HideStartBannerAD();
    }
}
