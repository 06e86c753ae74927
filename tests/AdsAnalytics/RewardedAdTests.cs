/*
 * Plays through rewarded advertisements in a driven game and compares the coins before and after,
 * so that a missing or a double payment shows as a wrong sum. Trouble comes either from the game's
 * own network, through its Trouble property, or from ScriptedNetwork, which sends just the notices
 * that a test chooses. What is loaded when a button is pressed depends on the order of the steps:
 * the network's state is set first, then time passes, then the test presses.
 */
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.AdsAnalytics;

public class RewardedAdTests
{
    /// <summary>
    /// Five seconds are enough to earn the reward, and the press on Close then lets it be paid.
    /// Leaving after 4.5 seconds is too early, as a row below shows.
    /// </summary>
    private const string Watch = "wait 5; press Close; wait 0.1";
    private const string NotReady = "No ad is ready. Please try again.";

    /// <summary>
    /// The third value is what the game answers at the press, not how the showing ends. So
    /// NeverOpens and FailsToShow have true there but pay 0: an advertisement was loaded, and the
    /// trouble came only afterwards.
    /// </summary>
    [Theory]
    [InlineData(NetworkTrouble.None, Watch, true, 100, null)]
    [InlineData(NetworkTrouble.AnswersTwice, Watch, true, 100, null)]
    [InlineData(NetworkTrouble.None, "wait 4.5; back; wait 0.3", true, 0, "Watch the whole ad to get your reward.")]
    [InlineData(NetworkTrouble.Empty, "wait 0.5", false, 0, NotReady)]
    [InlineData(NetworkTrouble.Slow, "wait 0.5", false, 0, NotReady)]
    [InlineData(NetworkTrouble.NeverAnswers, "wait 0.5", false, 0, NotReady)]
    [InlineData(NetworkTrouble.NeverOpens, "wait 3.5", true, 0, NotReady)]
    [InlineData(NetworkTrouble.FailsToShow, "wait 0.5", true, 0, NotReady)]
    [InlineData(NetworkTrouble.FailsAfterOpening, "wait 2.7", true, 0, NotReady)]
    public void Whatever_the_network_does_the_player_is_paid_once_or_told_why_not_and_can_play_on(
        NetworkTrouble trouble, string steps, bool isReady, int paid, string? toast)
    {
        using var game = new DrivenGame { Level = 5, Features = () => AdsGame.OnlyAds() };
        // Set before the way home, so that the trouble is already there while the game loads its
        // first advertisement.
        game.Network.Trouble = trouble;
        var before = game.Drive("home; wait 1").Coins;
        var placement = new AdsGame.Placement(game.App.Ui);

        // The second press of a double press is ignored.
        placement.WatchAds();
        placement.WatchAds();
        // Whatever happened, no panel may stay open and nothing may stay blocked. A null toast
        // means that the texts aren't checked.
        game.Drive(steps).Expect(look => look.Open.Count == 0 && look.Blocked.Count == 0 && (toast == null || look.Texts.Contains(toast)));

        // One entry for two presses: the ignored press must not even get an answer.
        Assert.Equal([isReady], placement.WasReady);
        // Two more seconds give a second payment time to arrive, so AnswersTwice would show 200
        // instead of 100 here.
        Assert.Equal(before + paid, game.Drive("wait 2").Coins);

        // As soon as the network works again, so does the button.
        game.Network.Trouble = NetworkTrouble.None;
        // Asks for a load directly, so the test doesn't depend on when the game would try again by
        // itself.
        game.Ads.LoadRewardedAd("Initial");
        game.WaitUntil(() => game.Ads.IsRewardedVideoAdReady, seconds: 20);
        placement.WatchAds();
        // The sum includes the first round: a row that paid 100 must now be at 200 above the
        // start, a row that paid nothing at 100.
        Assert.Equal(before + paid + 100, game.Drive(Watch).Coins);
    }

    [Fact]
    public void A_request_without_a_ready_advertisement_loads_one()
    {
        using var game = new DrivenGame { Level = 5, Features = () => AdsGame.OnlyAds() };
        game.Network.Trouble = NetworkTrouble.Empty;
        // The network stays empty for these ten seconds, so the panel opens with no advertisement
        // loaded.
        game.Drive("home; wait 10").App.Ui.Open(new FreePackController(game.App, coins: 100));
        game.Network.Trouble = NetworkTrouble.None;

        // This press is refused, but it must also start a load, which the second press relies on a
        // second later.
        game.Drive("press Watch Ad").Expect(look => look.Texts.Contains(NotReady));
        // Read after the refused press, so the 100 coins can only come from the second one.
        var coins = game.Coins;
        Assert.Equal(coins + 100, game.Drive($"wait 1; press Watch Ad; {Watch}").Coins);
    }

    [Fact]
    public void A_button_that_offers_an_advertisement_loads_it()
    {
        using var game = new DrivenGame { Level = 5, Features = () => AdsGame.OnlyAds() };
        game.Network.Trouble = NetworkTrouble.Empty;
        game.Drive("home; wait 10");
        game.Network.Trouble = NetworkTrouble.None;

        // Nothing is pressed in this test. Creating the button must be enough to start a load, and
        // the button shows itself once the advertisement is there.
        var button = game.App.Ui.AdButton("Watch", new AdsGame.Placement(game.App.Ui));
        game.WaitUntil(() => button.IsVisible);
    }

    /// <summary>
    /// The advertisement is still open in the first two rows. Six seconds are longer than Watch
    /// needs, so the second row shows that watching without closing pays nothing if the game is
    /// killed.
    /// </summary>
    [Theory]
    [InlineData("wait 3", 0)]
    [InlineData("wait 6", 0)]
    [InlineData(Watch, 100)]
    public void A_killed_game_pays_once_for_a_closed_advertisement_and_nothing_for_an_open_one(string steps, int paid)
    {
        using var game = new DrivenGame { Level = 5, Features = () => AdsGame.OnlyAds() };
        var before = game.Drive("home; wait 1").Coins;
        new AdsGame.Placement(game.App.Ui).WatchAds();

        Assert.Equal(before + paid, game.Drive(steps).Kill().Drive("home; wait 2").Coins);
        // The count must agree with the coins after the restart: one for a paid advertisement,
        // none for an unpaid one.
        Assert.Equal(paid > 0 ? 1 : 0, game.App.Analytics.Usage.globalAnalyticsData.Watch_Ads);
    }

    [Theory]
    [InlineData(3.9, 0)]
    [InlineData(4.1, 100)]
    public void A_reward_that_is_reported_too_soon_is_not_paid(double seconds, int paid)
    {
        var network = new ScriptedNetwork(AdNotice.Loaded);
        using var game = new DrivenGame { Level = 5, Features = () => AdsGame.OnlyAds(_ => network) };
        var before = game.Drive("home; wait 1").Coins;
        new AdsGame.Placement(game.App.Ui).WatchAds();
        network.Tell(AdNotice.Opened);
        game.Game.Clocks.Advance(seconds);

        // Closed comes before Earned here, so the game must still accept a reward that is reported
        // after the end.
        network.Tell(AdNotice.Closed);
        network.Tell(AdNotice.Earned);

        // In the first row this second brings the time to 4.9 seconds. That must not make up for a
        // reward that was reported at 3.9.
        Assert.Equal(before + paid, game.Drive("wait 1").Coins);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 100)]
    public void An_advertisement_that_never_closes_releases_the_player_and_pays_if_it_was_watched(bool isWatched, int paid)
    {
        // This network reports only that its advertisement has opened. The game's own network also reports that it was watched.
        var silent = new ScriptedNetwork(AdNotice.Loaded);
        // Null selects the game's own network, which sends its notices without the test's help.
        using var game = new DrivenGame { Level = 5, Features = () => AdsGame.OnlyAds(isWatched ? null : _ => silent) };
        var before = game.Drive("home; wait 1").Coins;
        new AdsGame.Placement(game.App.Ui).WatchAds();
        if (!isWatched) silent.Tell(AdNotice.Opened);

        // An advertisement that doesn't report its end counts as closed after three minutes.
        game.Game.Clocks.Advance(3 * 60 + 2);

        game.Expect(look => look.Open.Count == 0 && look.Blocked.Count == 0);
        Assert.Equal(before + paid, game.Coins);
    }

    // After the three rounds, the first remote unit is requested once more.
    [Theory]
    [InlineData(false, "one two one two one two one")]
    [InlineData(true, "test-reward test-reward test-reward")]
    public void Remote_units_that_fail_are_tried_in_turn_for_three_rounds_but_never_by_a_tester(bool isTester, string expected)
    {
        // Each load fails at once, from within the call. Two units in three rounds make six
        // requests, and the seventh starts again with "one". A tester gets the same remote units,
        // but only the test unit may be requested, three times.
        var network = new ScriptedNetwork(AdNotice.FailedToLoad);
        using var game = new DrivenGame
        {
            Level = 5,
            IsTester = isTester,
            Features = () => AdsGame.OnlyAds(_ => network),
            Data = { ["remote-configuration.json"] = """{ "adidflowenable": true, "rewardid": { "a": "one", "b": "two" } }""" },
        };

        game.Drive("wait 5");

        Assert.Equal(expected, string.Join(" ", network.RequestedUnits));
    }

    [Fact]
    public void Offline_a_loaded_advertisement_is_shown_and_the_next_waits_for_the_connection()
    {
        using var game = new DrivenGame { Level = 5, Features = () => AdsGame.OnlyAds() };
        var before = game.Drive("home; wait 1").Coins;
        var placement = new AdsGame.Placement(game.App.Ui);
        // Cut only after the first second at home, when an advertisement is already loaded.
        game.Game.InternetConnection.IsInternetOff = true;

        placement.WatchAds();
        Assert.Equal(before + 100, game.Drive(Watch).Coins);
        // The first advertisement is used up and the next couldn't be loaded, so this press must
        // name the connection as the reason, not the usual lack of an advertisement.
        placement.WatchAds();
        game.Drive("wait 0.5").Expect(look => look.Texts.Contains("Please check your internet connection!"));

        game.Game.InternetConnection.IsInternetOff = false;
        // Nobody presses or asks for a load here: the game must notice the connection by itself
        // within six seconds.
        game.WaitUntil(() => game.Ads.IsRewardedVideoAdReady, seconds: 6);
    }

    /// <summary>
    /// With 8000 MB in total, 100 free are too few and 105 are enough. Zero of zero means that the
    /// device doesn't tell its memory, which must not prevent loading.
    /// </summary>
    [Theory]
    [InlineData(100, 8000, false)]
    [InlineData(105, 8000, true)]
    [InlineData(0, 0, true)]
    public void Nothing_is_loaded_while_memory_is_known_to_be_short(long freeMB, long totalMB, bool isLoaded)
    {
        using var game = new DrivenGame
        {
            Level = 5,
            Features = () => AdsGame.OnlyAds(),
            Options = options => options with { ReadDevice = () => new Machine("", "", freeMB << 20, totalMB << 20) },
        };

        Assert.Equal(isLoaded, game.Drive("home; wait 10").Ads.IsRewardedVideoAdReady);
    }

    [Fact]
    public void A_player_in_a_listed_country_is_politely_refused()
    {
        // The player's country is "India" and the list has "india", so the comparison must ignore
        // case.
        using var game = new DrivenGame
        {
            Level = 5,
            Features = () => AdsGame.OnlyAds(),
            Player = root => root.SPrefs.SetString(DBKeys.Country, "India"),
            Data = { ["ads.json"] = AdsGame.AllFormats.Replace("\"adBubbles\"", "\"AlternateCountries\": [\"india\"], \"adBubbles\"") },
        };
        var placement = new AdsGame.Placement(game.Drive("home; wait 10").App.Ui);

        placement.WatchAds();

        // The text is the same as for a missing advertisement, so the player isn't told that the
        // country is the reason.
        game.Drive("wait 0.5").Expect(look => look.Texts.Contains(NotReady)).Quit();
        Assert.Equal([false], placement.WasReady);
        Assert.Equal(
            ["WatchAds RewardedVideo AdButtonClick SpinWheel", "WatchAds RewardedVideo ShowFailed SpinWheel"],
            game.Lines("progress.jsonl"));
    }

    [Fact]
    public void A_bubble_comes_after_nine_seconds_hides_behind_panels_and_pays_what_it_shows()
    {
        // Leaves only rewarded videos among the formats, so no other kind of advertisement can get
        // in the way of the bubble.
        using var game = new DrivenGame
        {
            Level = 5,
            Features = () => AdsGame.OnlyAds(),
            Data =
            {
                ["ads.json"] = AdsGame.AllFormats.Replace(", \"Interstitial\", \"Banner\", \"AppOpen\"]", "]"),
                ["remote-configuration.json"] = """{ "BubbleGenerateConfig": true }""",
            },
        };
        // The time counts from when the home screen is in front: no bubble after 8.5 seconds, but
        // one after 10.5.
        game.WaitUntil(() => game.App.Home.IsInFront).Drive("wait 8.5");
        Assert.Empty(game.App.Home.Screen!.Children.OfType<AdBubble>());
        // The bubble must exist behind the settings but be invisible, so Single and IsVisible are
        // checked separately.
        var bubble = game.Drive("wait 2; press Settings").App.Home.Screen!.Children.OfType<AdBubble>().Single();
        Assert.False(bubble.IsVisible);

        game.Drive("back; wait 0.5");
        List<string> heard = [];
        game.App.Ui.Stage.Sounded += heard.Add;
        bubble.Press();

        // A bubble with stars shows and pays exactly one.
        game.Drive($"{Watch}; wait 3").Expect(look => look.Stars == 1 && bubble.Parent == null);
        // Sounds are reported by name, so the name of the enum's value is what to look for.
        const string soundOfLandingStar = nameof(AudioName.HammerGotoCastlePopupBarClip);
        Assert.Contains(soundOfLandingStar, heard);
    }

    [Fact]
    public void With_five_moves_left_an_advertisement_gives_three_more_once_per_level()
    {
        const string Offer = "Moves for an ad";
        using var game = new DrivenGame { Level = 8 };
        game.Drive("home; press Level; press Play").WaitUntil(() => game.App.Scene.Play is { State.Step: Game.Play.PlayStep.Playing });
        var moves = game.App.Scene.Play!.Moves;
        // Six moves are one too many for the offer, five are enough.
        UseMovesUntil(6);
        Assert.False(IsOffered());
        UseMovesUntil(5);
        Assert.True(IsOffered());

        game.Drive($"press {Offer}; {Watch}; wait 2");

        // Five moves left and three more from the advertisement.
        Assert.Equal(8, moves.GetRemainingMoves);
        UseMovesUntil(2);
        // Two moves would be few enough for an offer, but this level has already had its one.
        Assert.False(IsOffered());

        void UseMovesUntil(int movesLeft)
        {
            while (moves.GetRemainingMoves > movesLeft) moves.TriggerMove();
        }

        // Lets a second pass before it looks, so the offer has time to appear. Either text counts,
        // so a false result means that neither is there.
        bool IsOffered() => game.Drive("wait 1").Look.Controls.Any(words => words.Contains(Offer) || words == "+3");
    }

    /// <summary>Gives the same answer to every load, from within the call, and sends any other notice that the test asks for.</summary>
    private sealed class ScriptedNetwork(AdNotice answer) : IAdNetwork, IAd
    {
        public List<string> RequestedUnits { get; } = [];

        /// <summary>
        /// Belongs to the latest load, because each Load replaces it. Before the first load it does
        /// nothing.
        /// </summary>
        public Action<AdNotice> Tell { get; private set; } = _ => { };

        public bool CanShow => true;

        /// <summary>
        /// Other formats are never served, so RequestedUnits should hold units of rewarded videos
        /// only.
        /// </summary>
        public bool Serves(AdType format) => format == AdType.RewardedVideo;

        public void Initialize(Action done) => done();

        public IAd Load(AdType format, string unitId, Action<AdNotice> tell)
        {
            RequestedUnits.Add(unitId);
            // Must come before the answer: a failure can make the game call Load again from within
            // tell, and setting this afterwards would replace the newer callback with the older
            // one.
            Tell = tell;
            tell(answer);
            // The network is also its own advertisement, so all loads share one object.
            return this;
        }

        public void SetConsent(bool isGiven) { }

        /// <summary>
        /// Reports nothing, so an advertisement counts as opened only when the test sends Opened.
        /// </summary>
        public void Show(BannerAdPoss position) { }

        public void Hide() { }

        public void Dispose() { }
    }
}
