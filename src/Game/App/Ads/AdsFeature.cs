/*
 * Builds the advertising side of the game in one pass: it creates the ads instance with its
 * network, then sets up consent, the advertisement at the start, banners, interstitials and
 * bubbles on top of it. From then on events drive it: closed panels, emptied chests and finished
 * area tasks can ask for interstitials, and each arrival in a scene loads a rewarded
 * advertisement, asks for a banner and, in the level scene, starts the bubbles.
 */
using Dornapel.Game.AdsAnalytics;

namespace Dornapel.Game.App;

/// <summary>Connects the game's advertisements to a network, and starts them.</summary>
/// <param name="makeNetwork">Creates the network. Null for the bakery's own network.</param>
public sealed class AdsFeature(Func<GameApp, IAdNetwork>? makeNetwork = null) : IFeature
{
    /// <summary>
    /// Null until PlugInto has run, although the type doesn't say so.
    /// </summary>
    public AdsConsentController Consent { get; private set; } = null!;

    public void PlugInto(GameApp app)
    {
        var figures = app.Game.Figures.Read<AdsData>() ?? new();
        var ui = app.Ui;
        var ads = app.Ads;
        var life = app.Life;
        ads.MakeInstance(figures, makeNetwork?.Invoke(app) ?? new BakeryAdNetwork(ui, figures.Formats));
        Consent = new(ui, ads, app.Analytics, app.Links.PrivaryPolicyLink is { } policy ? () => app.Links.Open(policy) : null);
        app.Sockets.SettingsTiles.Add(
            new("Privacy", "Settings/Privacy", "shell/Privacy", () => Consent.ShowPrivacyOptionsForm()), SettingsOrder.Terms);
        // The pattern also fails while there is no home screen, so the question waits for one that
        // is in front and takes input.
        Consent.Start(canAsk: () => app.Home is { IsInFront: true, Screen.CanInteractWithUi: true }, life);

        ads.AppOpenShowOnStart.Start(life);
        // The advertisement may take StartAdsWaitTime to load, and as long again until it is closed. One second is to spare.
        var maxSecondsToWait = 2 * app.Game.RemoteConfiguration.StartAdsWaitTime + 1;
        // With a StartAdsWaitTime of 4, the limit is 2 * 4 + 1 = 9 seconds. It is worked out once,
        // so a configuration that arrives later doesn't change these waits.
        foreach (var firstScene in (MyScenes[])[MyScenes.LevelScene, MyScenes.Match3Scene])
            app.Sockets.SceneWaits.Add(new(firstScene, "an advertisement", IsOver: CheckAppOpenStart, maxSecondsToWait));
        new AppOpenAdShow(ui, ads).Start(life);
        new InternetStateChangeWatcher(app.Game, ads).Start(life);
        new BannerAdMarginSpace(ui, ads).Start(life);
        ads.BannerAdDisplayAfterDelay(BannedAdPopupTypes.Initial, app.Game.Clocks.Real, life);

        ads.Interstitials.Start();
        ui.InterstitialWanted.Listen(AfterPanel, life);
        ui.Rewards.ChestEmptied.Listen(ads.Interstitials.TryToShowInterstial, life);
        app.Game.Vexo_GameDelegates.onAreaTaskDone.Listen(ads.Interstitials.TryToShowInterstial, life);

        var bubbles = new BubbleAdController(app, figures.adBubbles);
        app.Sockets.PlayOverlays.Add(play => new MovesWatchAdd(ui, play));
        AdsTesting.PlugInto(app, Consent, bubbles);
        app.SceneController.Arrived.Listen(Arrived, life);

        void AfterPanel()
        {
            // The signal is ignored outside the level scene, so it can't bring up an interstitial
            // during a match.
            if (app.Scene.Kind == MyScenes.LevelScene && ads.interstitialshowonpopup) ads.Interstitials.TryToShowInterstial();
        }

        void Arrived(MyScenes scene)
        {
            ads.AppOpenShowOnStart.AfterLoadingComplete();
            ads.LoadRewardedAd("Initial");
            ads.AskForBanner(BannedAdPopupTypes.Initial);
            // The bubbles get the life of the scene, not of the app, so each arrival starts them
            // anew.
            if (scene == MyScenes.LevelScene) bubbles.StartBubble(app.SceneController.Life);
        }

        bool CheckAppOpenStart() => !ads.AppOpenShowOnStart.CanWaitLoadingScreen;
    }
}
