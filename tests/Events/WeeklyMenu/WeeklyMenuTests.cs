/*
 * Plays the weekly menu event in a driven game and checks when a day's challenge opens, counts,
 * starts over and expires. A test builds its game with NewGame, moves time and screens with Drive,
 * and reports finished levels through InGameEventsHandler, either directly or with Win. Results
 * are read from the manager that Menu finds and from the text stored under MondayKey. The game
 * starts at noon on a Monday, and the expected weekdays, times and stored patterns depend on that.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.WeeklyMenu;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels;

namespace Dornapel.Tests.Events.WeeklyMenu;

public class WeeklyMenuTests
{
    private const string MondayKey = "WeeklyEventVexo_RocketFireMondayData";

    [Fact]
    public void Below_level_five_there_is_no_challenge_and_no_record()
    {
        using var game = NewGame(level: 4).Drive("home");
        Assert.Equal((null, false), (Menu(game).GetCurrentActiveEvent(), game.Game.SPrefs.HasKey(MondayKey)));
    }

    [Fact]
    public void A_new_challenge_opens_once_and_skips_the_later_steps_of_the_home_screen()
    {
        // The game isn't driven to the home screen here, because the test has to catch the
        // challenge's window as it opens by itself.
        using var game = NewGame();
        var later = 0;
        game.App.Sockets.HomeSteps.Add(new HomeStep("later", () => true, _ => later++), HomeStepOrder.Request);
        game.WaitUntil(() => game.Look.Open.Contains("WeeklyMenu")).Drive("back; wait 2");
        // Closing the window doesn't resume the remaining steps: two seconds after "back", the
        // step added above still hasn't run.
        Assert.Equal(0, later);
        game.Kill().Drive("wait 8").Expect(look => look.Open.Count == 0 && look.Controls.Contains("Weekly menu"));
    }

    [Theory]
    [InlineData(LevelResultType.Lose)]
    [InlineData(LevelResultType.Quit)]
    public void Only_the_Tuesday_challenge_starts_over_when_a_level_is_not_won_and_it_warns_beforehand(LevelResultType end)
    {
        using var game = NewGame().Drive("home");
        // The test begins on a Monday. Tuesday's challenge needs five wins.
        foreach (var (progressAfterwards, warning) in ((int, string?)[])[(2, null), (0, "2/5")])
        {
            // Nothing is listed while the day's progress is 0. With progress 2, Monday lists no
            // warning and keeps the 2 after the loss, while Tuesday lists "2/5" and falls to 0.
            Assert.Empty(game.App.GetEventProgressData());
            Menu(game).CheatSetBaseWeeklyData(2);
            Assert.Equal(warning, game.App.GetEventProgressData().SingleOrDefault()?.Standing);
            game.App.InGameEventsHandler.GameLossCallback(12, end);
            Assert.Equal(progressAfterwards, Menu(game).GetCurrentActiveEventUISetData()!.progress);
            game.Drive("skip 1d; wait 2");
        }
    }

    [Fact]
    public void Wins_shortly_before_midnight_do_not_count_and_an_unclaimed_reward_expires_at_midnight()
    {
        using var game = NewGame().Drive("home");
        var coins = game.Look.Coins;
        // Monday's challenge needs 30 propellers.
        Win(game, propellers: 31);
        // The test begins at noon, so this is 23:40. Levels count until 23:30.
        game.Drive("skip 700m; wait 2");
        Win(game, propellers: 5);
        Assert.Equal((31, EventStatus.canCollect), (Menu(game).GetCurrentActiveEventUISetData()!.progress, Menu(game).thisEvent.status));

        // An hour after 23:40 it is 00:40 on Tuesday, so the restart must not pay out Monday's
        // finished challenge.
        game.Kill(away: TimeSpan.FromHours(1)).Drive("home").Expect(look => look.Coins == coins);
        Assert.Null(Menu(game).CollectEventRewards());
        // An expired reward is stored as collected.
        Assert.Matches(
            """^\{"eventName":0,"participationCount":1,"currentEventProgress":31,"last.*"01/06/2025 12:.*Collected":true\}$""",
            Stored(game));

        // Six days after Tuesday 00:40 it is Monday again. The same key is reused: the count rises
        // to 2, while the progress and the collected flag start afresh.
        game.Drive("skip 6d; wait 2");
        Assert.Matches("""Count":2,"currentEventProgress":0,.*"01/13/2025 .*Collected":false""", Stored(game));
    }

    [Fact]
    public void An_unreadable_record_is_kept_aside_and_its_challenge_starts_over()
    {
        using var game = NewGame().Drive("home");
        // The text is replaced while the game runs, so the win itself meets the broken record,
        // moves it to the ".damaged" key and counts from 0 to 2.
        game.Game.SPrefs.SetString(MondayKey, "{ torn");
        Win(game, propellers: 2);
        Assert.Equal(2, Menu(game).GetCurrentActiveEventUISetData()!.progress);
        Assert.Equal("{ torn", game.Game.SPrefs.GetString($"{MondayKey}.damaged"));
    }

    private static DrivenGame NewGame(int level = 12) =>
        new() { Level = level, Features = () => (IFeature[])[new EventsFeature(), new WeeklyMenuFeature()] };

    private static void Win(DrivenGame game, int propellers)
    {
        // PlayInfo has to be filled before GameWonCallback, which turns its contents into
        // progress. One call of IncreaseData adds one, so 31 propellers take 31 calls.
        var router = game.App.InGameEventsHandler;
        router.ResetLevelWinDependentEventProgress(12);
        for (var i = 0; i < propellers; i++) router.PlayInfo.IncreaseData(EventGoalTarget.FlyingWhisk);
        router.GameWonCallback(12);
    }

    private static Vexo_WeeklyMenuManager Menu(DrivenGame game) => game.App.Find<WeeklyMenuFeature>()!.Menu!;

    private static string Stored(DrivenGame game) => game.Game.SPrefs.GetString(MondayKey);
}
