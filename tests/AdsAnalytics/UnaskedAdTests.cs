/*
 * Checks the advertisements that appear without being asked for: the one at the start,
 * interstitials and the banner. Most games here come from WithAllFormats, which supplies ads.json
 * and a remote configuration, and the Network's Trouble makes requests fail in chosen ways.
 * Scripts act as the player, while Clocks.Advance passes the time between interstitials without
 * play. The results are read from ShowsAd, from the answer of TryToShowInterstialShowing and from
 * the space the stage leaves for a banner.
 */
using System.Text.Json.Nodes;
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.AdsAnalytics;

public class UnaskedAdTests
{
    /// <summary>
    /// Sits through an open advertisement and closes it. This takes about five seconds of game
    /// time, which count when the gap to the next interstitial is measured.
    /// </summary>
    private const string Watch = "wait 5; press Close; wait 0.1";

    // By default, interstitials are at least 60 seconds apart.
    private const double LongerThanGap = 70;

    [Fact]
    public void The_shipped_game_shows_no_advertisement_by_itself()
    {
        // No ads.json is supplied here, so the settings that come with the game apply.
        using var game = new DrivenGame { Level = 5, Features = () => AdsGame.OnlyAds() };
        Assert.False(game.Ads.AppOpenShowOnStart.CanWaitLoadingScreen);

        // More than the default gap has passed, so the refusal below can't be put down to an
        // interstitial that isn't due yet.
        game.Drive("home").Game.Clocks.Advance(LongerThanGap);

        Assert.False(game.Ads.Interstitials.TryToShowInterstialShowing());
        // A banner takes its space from the stage's margin, so zero above and below means that
        // there is none.
        var spaceForBanner = game.App.Ui.Stage.Margin;
        Assert.Equal((Above: 0f, Below: 0f), spaceForBanner);
    }

    [Fact]
    public void An_advertisement_delays_the_home_screen_and_another_opens_after_the_game_was_minimised()
    {
        using var game = WithAllFormats();
        // The advertisement opens while the game is loading. Five seconds later the loading screen
        // must still be there, because home waits until the player closes the advertisement.
        game.WaitUntil(() => game.ShowsAd).Drive("wait 5");
        Assert.True(game.App.SceneController.IsLoadingState);
        game.Drive("press Close").WaitUntil(() => game.App.Home.IsInFront, seconds: 2);

        // The player has only switched to another window and back.
        game.Game.Resumed.Raise();
        Assert.False(game.Drive("wait 2").ShowsAd);
        // Only the pair of Minimised and Resumed counts as coming back to the game. Resumed alone,
        // as above, opens nothing.
        game.Game.Minimised.Raise();
        game.Game.Resumed.Raise();
        Assert.True(game.Drive("wait 2").ShowsAd);
    }

    /// <summary>
    /// Each kind of trouble has its own limit in seconds. A network that reports a failure is given
    /// up quickly, one that never answers takes longest.
    /// </summary>
    [Theory]
    [InlineData(NetworkTrouble.Empty, 4)]
    [InlineData(NetworkTrouble.FailsToShow, 4)]
    [InlineData(NetworkTrouble.FailsAfterOpening, 6)]
    [InlineData(NetworkTrouble.NeverOpens, 7)]
    [InlineData(NetworkTrouble.NeverAnswers, 19)]
    public void No_failure_keeps_the_player_on_the_loading_screen(NetworkTrouble trouble, double maxSeconds)
    {
        using var game = WithAllFormats();
        // Set before the game is first driven, so that the advertisement at the start already
        // meets the trouble.
        game.Network.Trouble = trouble;

        // The wait is itself the check: home has to be in front within maxSeconds.
        game.WaitUntil(() => game.App.Home.IsInFront, maxSeconds);
    }

    [Fact]
    public void Interstitials_keep_their_gap_and_a_rewarded_advertisement_widens_it()
    {
        const int gap = 20;
        // With two dollar signs, single braces are plain JSON and {{gap}} inserts the number. The
        // advertisement at the start is switched off because it would disturb the timing.
        using var game = WithAllFormats($$"""{ "OpenAppAdAtGameStartConfig": false, "InterstialConfig": {{gap}} }""");
        var pacing = game.Drive("home").Ads.Interstitials;
        var clocks = game.Game.Clocks;
        // The first gap is counted from zero on the real clock, so what home has already used is
        // subtracted. If the clock shows 6, 14 seconds are left.
        var secondsUntilFirst = gap - clocks.Real.Now;
        // The clock stands at 19.9 here, then at 20.8 and at last at 21.0. The request refused at
        // 19.9 blocks others until 20.9, so the third is the first that can succeed.
        clocks.Advance(secondsUntilFirst - 0.1);
        Assert.False(pacing.TryToShowInterstialShowing());
        // An interstitial is due now, but the request that came too early blocks others for a second.
        clocks.Advance(0.9);
        Assert.False(pacing.TryToShowInterstialShowing());
        clocks.Advance(0.2);

        game.App.SceneController.RestartCurrentActiveScene();
        Assert.True(pacing.TryToShowInterstialShowing());
        game.Drive(Watch);
        // The end of the advertisement is noted although the scene has changed meanwhile.
        Assert.True(game.Game.SPrefs.GetBool(LevelCompleteAds.ShownKey));
        // The gap is counted from the end of the advertisement, not from its start, so nearly all
        // 20 seconds are still to come.
        Assert.InRange(SecondsUntilDue(), gap - 1, gap);

        new AdsGame.Placement(game.App.Ui).WatchAds();
        game.Drive(Watch);
        // The gap of 20 seconds and 30 more, less the few seconds that the rewarded advertisement has taken.
        Assert.InRange(SecondsUntilDue(), 42, 45);
        // 46 is above the upper bound of 45 just checked, so an interstitial is certainly due.
        clocks.Advance(46);
        // Raises the event instead of calling the pacing directly, and so also checks that
        // something listens to it.
        game.App.Ui.InterstitialWanted.Raise();
        Assert.True(game.ShowsAd);

        // The time is negative as long as the interstitial isn't due. Negated, it is the number of
        // seconds left.
        double SecondsUntilDue() => -pacing.GetShowInterstialAdTime();
    }

    [Fact]
    public void Tasks_in_a_room_are_recorded_and_so_is_an_interstitial_after_a_won_level()
    {
        // Features isn't set, because this test needs levels and rooms as well as advertisements.
        // The gap of 5 seconds has run out by the time the level is won.
        using var game = new DrivenGame
        {
            Level = 8,
            Data =
            {
                ["ads.json"] = AdsGame.AllFormats,
                ["remote-configuration.json"] = """{ "OpenAppAdAtGameStartConfig": false, "InterstialConfig": 5 }""",
            },
        };

        game.Drive("home; press Level; press Play; win; press Continue").WaitUntil(() => game.ShowsAd).Drive($"{Watch}; home");
        var areas = game.App.Find<Game.Home.RoomsFeature>()!.Areas;
        // The areas have to be initialised before a task can be played.
        areas.StartInitialization();
        Assert.True(areas.Execution.PlayTask(1, isFree: true));

        var lines = game.Drive("wait 1").Quit().Lines("progress.jsonl");
        Assert.Contains("WatchAds Interstitial AdClosed I_Initial 0", lines);
        // One task leaves two lines: one of its own, and one that reports it as progression under
        // the name Task_0001.
        Assert.Contains("Task 1 Character 1 1", lines);
        Assert.Contains("Progression Started Default Task_0001 1", lines);
    }

    [Fact]
    public void An_interstitial_follows_the_daily_bonus_and_the_first_attempt_to_quit()
    {
        using var game = new DrivenGame
        {
            Level = 60,
            Data =
            {
                ["ads.json"] = AdsGame.AllFormats,
                ["remote-configuration.json"] = """{ "OpenAppAdAtGameStartConfig": false, "InterstialConfig": 5 }""",
            },
        };
        var quits = 0;
        // Seven seconds are longer than the configured gap of 5, so an interstitial is due at each
        // point where one is expected.
        game.Drive("home; wait 7").App.QuitWanted.Listen(() => quits++);

        game.Drive("press Daily bonus; back").WaitUntil(() => game.ShowsAd, seconds: 2).Drive($"{Watch}; wait 7");
        // The first attempt opens an interstitial instead of quitting, so the counter must still
        // be 0 after it has been closed.
        game.App.Home.ExitGame();
        game.Drive($"{Watch}; wait 7");
        Assert.Equal(0, quits);
        // An interstitial would be due again after the wait, but the second attempt quits at once.
        game.App.Home.ExitGame();
        Assert.Equal(1, quits);
    }

    [Fact]
    public void The_banner_takes_space_only_online_and_only_until_the_player_pays_to_remove_it()
    {
        const int fullHeight = 1920;
        // The banner takes 7% of the height.
        const int heightWithBanner = 1786;
        // 7% of 1920 is 134.4, which leaves 1785.6 pixels, rounded to 1786.
        using var game = WithAllFormats("""{ "OpenAppAdAtGameStartConfig": false }""");
        game.Drive("home; wait 3; press Settings; press Close");
        Assert.Equal((HasBanner: true, Height: heightWithBanner), State());

        // The state is read without driving the game any further, so the banner has to go and come
        // back as soon as the connection changes.
        game.Game.InternetConnection.IsInternetOff = true;
        Assert.Equal((HasBanner: false, Height: fullHeight), State());
        game.Game.InternetConnection.IsInternetOff = false;
        Assert.Equal((HasBanner: true, Height: heightWithBanner), State());

        // The purchase is stored first and announced second, so whoever listens already finds the
        // key set.
        game.Game.SPrefs.SetInt(DBKeys.NoAds_PurchasedKey, 1);
        game.Game.GameDelegates.Raise_OnAnyPurchaseSuccess();
        // Lets the default gap pass, so that the refusal below is due to the purchase. Rewarded
        // advertisements stay available, since the player asks for those.
        game.Game.Clocks.Advance(LongerThanGap);
        Assert.Equal((HasBanner: false, Height: fullHeight), State());
        Assert.False(game.Ads.Interstitials.TryToShowInterstialShowing());
        Assert.True(game.Ads.IsRewardedVideoAdReady);

        (bool HasBanner, int Height) State()
        {
            // Converts the stage's height to whole pixels. Without rounding, the height with a
            // banner would not match a whole number.
            var stage = game.App.Ui.Stage;
            var heightInPixels = (int)Math.Round(Stage.Height * stage.PixelsPerUnit);
            return (stage.Marginal.Children.OfType<HouseBanner>().Any(), heightInPixels);
        }
    }

    [Fact]
    public void A_banner_that_failed_to_load_is_requested_again_on_the_next_screen()
    {
        using var game = WithAllFormats("""{ "OpenAppAdAtGameStartConfig": false }""");
        game.Network.Trouble = NetworkTrouble.Empty;
        game.Drive("home; wait 10");
        // Confirms that the first request has really failed. Otherwise the banner seen later might
        // stem from that one.
        Assert.Equal(AdStatus.LoadFailed, game.Ads.Provider!.Banner.Status);

        game.Network.Trouble = NetworkTrouble.None;
        // The network works again by now, but it takes the change of scene to bring the new
        // request.
        game.App.SceneController.Load(MyScenes.LevelScene);
        game.Drive("wait 4");
        Assert.Equal(AdStatus.Show, game.Ads.Provider!.Banner.BannerAdVisiblity);
    }

    [Fact]
    public void Where_consent_is_needed_the_network_starts_after_the_players_answer_and_receives_it()
    {
        using var game = WithAllFormats();
        var settings = JsonNode.Parse(AdsGame.AllFormats)!;
        settings["AsksForConsent"] = true;
        // The data can still be changed here because the game starts with the first Drive.
        game.Data["ads.json"] = settings.ToJsonString();
        // A player who ends the game instead of answering is asked again.
        game.Drive("wait 4").Kill().Drive("wait 4; press Personal ads");
        // Choosing personal ads isn't the answer yet. The network has to wait until Done is
        // pressed.
        Assert.False(game.Ads.IsAdInitDone);

        game.Drive("press Done; wait 1");
        Assert.True(game.Ads.IsAdInitDone && game.Network.HasConsent);

        // The script presses nothing after the restart: the stored answer is enough to start the
        // network, and it is passed on again.
        game.Quit().Drive("wait 1.5");
        Assert.True(game.Ads.IsAdInitDone && game.Network.HasConsent);
    }

    /// <summary>
    /// A game at level 5 with just the advertising features and all formats switched on. An empty
    /// remote configuration leaves the defaults in force: an advertisement at the start, and 60
    /// seconds between interstitials.
    /// </summary>
    private static DrivenGame WithAllFormats(string remote = "{}") => new()
    {
        Level = 5,
        Features = () => AdsGame.OnlyAds(),
        Data = { ["ads.json"] = AdsGame.AllFormats, ["remote-configuration.json"] = remote },
    };
}
