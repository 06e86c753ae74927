/*
 * Simulates homecomings and checks which question opens, and what the answer changes. Player
 * builds a game with a single feature, so no other feature's question gets in the way. ComeHome
 * sets the level and the result of the last one and returns the names of what is open afterwards.
 * The fake outside world collects opened pages and notifications, and it outlives a killed game,
 * as does the version field.
 */
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Outside;

namespace Dornapel.Tests.App;

/// <summary>The requests to a player who comes home: to rate the game, to update it, and to allow notifications.</summary>
public sealed class RequestTests
{
    private const string Store = "https://bakery.example/store";

    private readonly FakeOutside outside = new();
    /// <summary>
    /// The game's options read this field when they are evaluated, so a test changes it before the
    /// kill that leads to the next start.
    /// </summary>
    private string version = "1.0.0";

    [Fact]
    public void A_rating_is_asked_for_every_six_levels_until_it_is_good()
    {
        using var game = Player(() => new RatingFeature());
        Assert.Empty(ComeHome(game, level: 5));
        // Level 6 is high enough, but a lost level brings no question. The same level asks after a
        // win.
        Assert.Empty(ComeHome(game, level: 6, hasWon: false));
        Assert.Equal(["RateUs"], ComeHome(game, level: 6));
        game.Drive("press Not really");
        // Two homecomings in a row never both have a request, so only level 11 tests the wait for six levels.
        Assert.Empty(ComeHome(game, level: 10));
        Assert.Empty(ComeHome(game, level: 11));
        // Level 12 is six levels after the refusal at 6, so the question must be open for the next
        // press to find its button.
        ComeHome(game, level: 12);
        game.Drive("press I love it!");

        Assert.Equal([Store], outside.Pages);
        // The good answer is remembered beyond the kill, so even 18 more levels bring no further
        // question.
        Assert.Empty(ComeHome(game.Kill(), level: 30));
    }

    [Fact]
    public void Only_an_update_to_a_newer_version_pays_and_only_once_despite_a_kill()
    {
        using var game = Player(() => new UpdateFeature());
        // The first start has no earlier version to compare with, so it counts as no update.
        var coins = game.Drive("wait 4").Expect(look => look.Open is []).Look.Coins;
        version = "1.10.0";
        // The first kill installs the new version, and the second comes before the reward is
        // claimed. The offer has to return at the third start.
        game.Kill().Drive("wait 4").Kill().Drive("press Claim");
        // None of these is an update after 1.10.0: the first is the same version, 1.9.0 is older
        // although it sorts later as text, and 1.10 only omits the last number. The coins stay at
        // one payment of 200.
        foreach (var next in (string[])["1.10.0", "1.9.0", "1.10"])
        {
            version = next;
            game.Kill().Drive("wait 4").Expect(look => look.Open is [] && look.Coins == coins + 200);
        }
    }

    /// <summary>
    /// The game itself is version 1.0.0. So "1.1" is newer, "1.0" isn't, and "soon" is no version
    /// at all and must not cause an offer.
    /// </summary>
    [Theory]
    [InlineData("1.1", true)]
    [InlineData("1.0", false)]
    [InlineData("soon", false)]
    public void A_newer_version_is_offered_at_once_and_again_after_two_wins(string latest, bool isOffered)
    {
        using var game = Player(() => new UpdateFeature());
        game.Data["remote-configuration.json"] = $$"""{ "LatestVersion": "{{latest}}" }""";
        game.Drive("wait 4").Expect(look => look.Open.Contains("Update") == isOffered).Drive("home");
        for (var wins = 1; wins <= 3; wins++)
        {
            game.Game.Vexo_GameDelegates.RaiseOnLevelWin();
            // The level stays at 8, so only the wins count. The offer returns after the second
            // win, and the third, being one win after it, brings none.
            Assert.Equal(isOffered && wins == 2, ComeHome(game, level: 8).Contains("Update"));
        }
    }

    [Theory]
    [InlineData("press Yes, please", 100)]
    [InlineData("back", 0)]
    public void Notifications_stay_on_if_the_question_is_closed_but_only_agreeing_is_paid(string answer, int reward)
    {
        using var game = Player(() => new NotificationFeature());
        Assert.Empty(ComeHome(game, level: 4));
        Assert.Equal(["Notifications"], ComeHome(game, level: 5));
        var coins = game.Look.Coins;
        // Closing the question doesn't answer it, so it returns on the next day.
        Assert.Empty(ComeHome(game.Drive(answer), level: 6));
        Assert.True(game.App.Settings.Notifications);
        // The same day brings no second question, even after a restart.
        Assert.Empty(ComeHome(game.Kill(), level: 7));
        // A day later the question returns only to the player who closed it. The one who agreed
        // has answered for good.
        Assert.Equal(reward > 0 ? [] : ["Notifications"], ComeHome(game.Kill(away: TimeSpan.FromDays(1)), level: 8));
        game.Drive("home");
        Assert.Equal(coins + reward, game.Look.Coins);

        // Two lives return within an hour.
        game.Game.HeartRefillTimer.TakeLife();
        game.Game.HeartRefillTimer.TakeLife();
        // The second pause adds no second notification.
        game.Game.Pause();
        game.Game.Pause();
        // After 50 minutes one life is still missing, so no notification is due. It comes when the
        // hour is full.
        game.Drive("skip 50m");
        Assert.Empty(outside.Notices);
        game.Drive("skip 10m");
        Assert.Single(outside.Notices);
        // Coming back to the game removes the notification that was shown.
        game.Game.Resumed.Raise();
        Assert.Empty(outside.Notices);
    }

    [Fact]
    public void A_player_who_has_switched_notifications_off_gets_none_and_is_not_asked()
    {
        using var game = Player(() => new NotificationFeature());
        // Level 5 would normally bring the question, and an hour is enough for the one life taken
        // below to return.
        game.App.Settings.Notifications = false;
        Assert.Empty(ComeHome(game, level: 5));
        game.Game.HeartRefillTimer.TakeLife();
        game.Game.Pause();
        game.Drive("skip 1h");
        Assert.Empty(outside.Notices);
    }

    [Fact]
    public void Nothing_is_asked_on_a_desktop_without_notifications()
    {
        outside.Refuses = true;
        using var game = Player(() => new NotificationFeature());
        Assert.Empty(ComeHome(game, level: 5));
    }

    /// <summary>
    /// Level and result are set before the scene is loaded, so that the homecoming finds them. The
    /// four seconds give a question time to open, and an empty list means that none did.
    /// </summary>
    private static IReadOnlyList<string> ComeHome(DrivenGame game, int level, bool hasWon = true)
    {
        game.Drive("home").Game.SPrefs.SetInt(DBKeys.Level, level);
        game.App.SceneController.isWonLastLevel = hasWon;
        game.App.SceneController.Load(MyScenes.LevelScene);
        return game.Drive("wait 4").Look.Open;
    }

    /// <summary>
    /// The feature comes as a function, so the game can create a new one whenever it builds its
    /// features. What a feature remembers after a kill must then come from the saved data.
    /// </summary>
    private DrivenGame Player(Func<IFeature> feature) => new()
    {
        Level = 4,
        Features = () => [feature()],
        Data = { ["settings.json"] = $$"""{ "StoreLink": "{{Store}}" }""" },
        Options = options => options with { Outside = outside.World, Version = version },
    };
}
