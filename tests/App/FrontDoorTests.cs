/*
 * Each test starts a whole game through DrivenGame, steers it with text commands such as "home;
 * press Areas; back", and checks the Look that describes open panels, visible controls, texts and
 * coins. Quit and Kill end the game and let it start again on the same player data, so a test can
 * show what outlives a start; Quit can also let days pass in between. Where Features returns an
 * empty list, the test adds its own buttons, steps or pages through App.Sockets, and does so
 * before "home" is driven. The last test needs no game and calls the loading hints directly with
 * seeded dice.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;
using Microsoft.Data.Sqlite;

namespace Dornapel.Tests.App;

/// <summary>From the start of the game to the home, and out again.</summary>
public sealed class FrontDoorTests
{
    /// <summary>
    /// Look.Open lists panels by their names, so nameof makes a renamed chest class break the build
    /// instead of quietly failing to match.
    /// </summary>
    private const string Chest = nameof(Vexo_RewardChestClaimUI);

    /// <summary>
    /// The first number is the days away, the second the coins expected. 6.9 days have passed the
    /// step at 3 but not the one at 7, so they bring 3 coins. 3000 days bring no more than 7. At -2
    /// the clock has gone backwards, which counts as no absence.
    /// </summary>
    [Theory]
    [InlineData(0.95, 0)]
    [InlineData(1, 1)]
    [InlineData(6.9, 3)]
    [InlineData(8, 7)]
    [InlineData(3000, 7)]
    [InlineData(-2, 0)]
    [InlineData(0.95, 1, "reward")]
    [InlineData(8, 7, "reward")]
    public void A_returning_player_gets_one_chest_even_if_the_game_is_killed_while_the_chest_opens(
        double daysAway, int coins, string? shortcut = null)
    {
        // A chest comes after 1, 3 or 7 days away, and holds as many coins here. The shortcut "reward" brings the first one even earlier.
        var rewards = string.Join(',', Enumerable.Range(1, 7).Select(day => $$"""{ "Coin": {{day}} }"""));
        // Day n of this table pays n coins, so the coins gained at the end tell which day was
        // chosen.
        using var game = new DrivenGame
        {
            Level = 3,
            Features = () => [],
            Data = { ["welcome-rewards.json"] = $$"""{ "days": [{{rewards}}] }""" },
            Options = options => options with { Open = shortcut },
        };
        var getsChest = coins > 0;
        // The first start must open no chest, even with the shortcut, or the coins counted here
        // would already include one.
        var before = game.Drive("wait 3").Expect(look => look.Open.Count == 0).Look.Coins;
        game.Quit(TimeSpan.FromDays(daysAway)).Drive("wait 3").Expect(look => look.Open.Contains(Chest) == getsChest);
        // The kill comes while the chest is still on the screen. The coins must therefore be paid
        // before it is closed, and the next start must neither show it again nor pay twice: with 7
        // coins due, the total is before + 7, not before or before + 14.
        game.Kill().Drive("wait 3").Expect(look => look.Open.Count == 0 && look.Coins == before + coins);
    }

    /// <summary>
    /// One date can't be parsed at all. The other can, but lies so far ahead that the time since
    /// then would be negative for years, and no chest would ever be due.
    /// </summary>
    [Theory]
    [InlineData("yesterday")]
    [InlineData("01/06/2045 12:00:00")]
    public void An_unreadable_or_far_future_date_of_the_last_chest_stops_neither_the_home_steps_nor_the_next_chest(string day)
    {
        using var game =
            new DrivenGame { Features = () => [], Player = root => root.SPrefs.SetString(DBKeys.WelcomeRewardCollectDate, day) };
        var isPlayed = false;
        // This step gets its turn only if the run of home steps isn't broken off by the bad date.
        // It calls whenDone first, so isPlayed also proves that ending the step throws nothing.
        game.App.Sockets.HomeSteps.Add(new HomeStep("last", () => true, whenDone =>
        {
            whenDone();
            isPlayed = true;
        }));
        game.WaitUntil(() => isPlayed).Quit(TimeSpan.FromDays(1)).Drive("wait 3").Expect(look => look.Open.Contains(Chest));
        // The bad value itself has to be in the log, so that a damaged save can be recognised from
        // there.
        Assert.Contains(game.Log, line => line.Contains(day));
    }

    [Fact]
    public void Turning_the_clock_back_and_forth_brings_no_second_chest()
    {
        // The chest comes on day 3. The clock then goes back to day 0, where the check runs again,
        // and the next start is on day 3 once more. If the check at day 0 stored that earlier
        // date, the same three days would earn a second chest.
        using var game = new DrivenGame { Level = 3, Features = () => [] };
        game.Drive("wait 3").Quit(TimeSpan.FromDays(3)).Drive("wait 3").Expect(look => look.Open.Contains(Chest));
        game.Drive("home; skip -3d").App.Home.Welcome.WelcomeRewardCheck();
        game.Quit(TimeSpan.FromDays(3)).Drive("wait 3").Expect(look => look.Open.Count == 0);
    }

    [Fact]
    public void The_stars_count_up_from_the_number_shown_last()
    {
        using var game = new DrivenGame { Features = () => [], Player = root => root.MyDB.Grant(RewardTypes.Star, 13) };
        // The number shown last has to be set before the home comes to the front, because the
        // count starts from it there: 10 is shown, 13 are owned.
        game.Game.SPrefs.SetInt(DBKeys.LastBuildRecorded, 10);
        game.WaitUntil(() => game.App.Home.IsInFront);
        foreach (var stars in (int[])[10, 11, 12, 13])
        {
            // A new number appears every half second. Waiting a quarter before and after each
            // check reads the counter in the middle of its interval, where a frame more or less
            // doesn't matter.
            game.Drive("wait 0.25");
            Assert.Equal(stars, game.App.Home.Screen!.TopBar.TopUIBuildText.Value);
            game.Drive("wait 0.25");
        }
        // The home screen shows new stars at once, so they aren't counted up after the next start.
        game.Game.MyDB.Grant(RewardTypes.Star, 2);
        // 13 + 2 = 15 must be there at once, with no count that still blocks the input.
        game.Kill().WaitUntil(() => game.App.Home.IsInFront).Expect(look => look.Texts.Contains("15") && look.Blocked.Count == 0);
    }

    [Fact]
    public void Escape_leads_from_a_page_to_the_home_and_then_asks_whether_to_quit()
    {
        using var game = new DrivenGame { Features = () => [] };
        var quits = 0;
        // Counting the requests shows that neither leaving the page nor opening and closing the
        // question asks to quit; only the button does, once.
        game.App.QuitWanted.Listen(() => quits++);
        game.Drive("home; press Areas; back").Expect(look => look.Open.Count == 0 && look.Controls.Contains("Settings"));
        // The second press closes the question.
        game.Drive("back; back").Expect(look => look.Open.Count == 0);
        game.Drive("back; press Quit");
        Assert.Equal(1, quits);
    }

    [Fact]
    public void Quitting_while_nothing_can_be_saved_warns_of_lost_progress()
    {
        using var game = new DrivenGame { Features = () => [] };
        game.Drive("home");
        // With its table renamed, the open database rejects every save, while the entries
        // themselves stay intact. Renaming it back lets saving succeed again.
        Run("ALTER TABLE entries RENAME TO others");
        // Without a change there would be nothing unsaved, and so nothing to warn about.
        game.Game.SPrefs.SetInt("Something", 1);
        game.Drive("wait 1; home; back; wait 1").Expect(look => look.Texts.Any(text => text.Contains("If you quit now, it may be lost.")));

        // The question is still open here. Its text has to follow the state of the save within a
        // second, without being opened anew.
        Run("ALTER TABLE others RENAME TO entries");
        game.Drive("wait 1").Expect(look => look.Texts.Any(text => text.Contains("Everything is saved.")));

        void Run(string sql)
        {
            // Without pooling, Dispose really closes the connection. A pooled one would keep
            // player.db open next to the game's own connection.
            using var database = new SqliteConnection($"Data Source={Path.Combine(game.Folder, "player.db")};Pooling=false");
            database.Open();
            using var command = new SqliteCommand(sql, database);
            command.ExecuteNonQuery();
        }
    }

    [Fact]
    public void A_home_with_broken_parts_still_works()
    {
        using var game = new DrivenGame { Features = () => [], ExpectedErrors = { "failed" } };
        var sockets = game.App.Sockets;
        // Four parts break, each in its own way: a page that can't be built, a button whose state
        // throws, a wait that is never over, and a scene whose builder throws.
        sockets.Pages.Add(new(HomePage.Home, () => throw new InvalidOperationException()));
        sockets.SideButtons.Add(new("Broken", "ui/Lock", () => throw new InvalidOperationException(), Open: () => { }));
        // The condition never becomes true, so only MaxSeconds ends this wait. The "wait 3" below
        // is longer than these 2 seconds.
        sockets.SceneWaits.Add(new(MyScenes.LevelScene, "nothing", () => false, MaxSeconds: 2));
        // As the builder of the level throws, the game has to end up in the home scene again, with
        // its input free.
        game.Drive("home").App.SceneController.Load(MyScenes.Match3Scene, () => throw new InvalidOperationException());
        game.Drive("wait 3").Expect(look => look is { Scene: MyScenes.LevelScene, Blocked: [] } && look.Controls.Contains("Team"));
    }

    [Fact]
    public void Side_buttons_fill_both_columns_evenly_and_can_be_scrolled_to()
    {
        using var game = new DrivenGame { Features = () => [] };
        var pressed = "";
        for (var i = 0; i < 15; i++)
        {
            // The name is declared inside the loop, so each button's functions keep their own. A
            // captured i would be 15 for all of them by the time they run; PrefersRight is worked
            // out at once and may use it.
            var name = $"Side {i}";
            // Side 12 has something to collect, but isn't moved to the front.
            SideButtonState? State() => new() { CanCollect = name == "Side 12" };
            game.App.Sockets.SideButtons.Add(new(name, "ui/Lock", State, () => pressed = name) { PrefersRight = i < 3 });
        }
        var columns = game.Drive("home").App.Home.Screen!.SideButtons;
        // 15 buttons split into 8 and 7. Only three prefer the right, so at least four of the
        // others have to move there to even the columns out.
        Assert.Equal((8, "Side 3"), (columns.Left.Count, columns.Left[0].Name));
        Assert.Equal((7, "Side 0"), (columns.Right.Count, columns.Right[0].Name));
        // Find scrolls to the button.
        var found = game.App.Home.Find("Side 14")!;
        game.Drive("wait 0.5");
        Assert.InRange(found.ToSurface(default).Y, 160, 1200);
        game.Drive("press Side 6");
        Assert.Equal("Side 6", pressed);
        // Scrolled to its end, a column shows its last buttons exactly where the first ones were, and hides those above.
        columns.Rewind();
        game.Drive("wait 1");
        // ToSurface turns the button's own origin into a place on the whole surface, which makes
        // places comparable before and after scrolling.
        var firstPlace = columns.Right[0].ToSurface(default);
        game.Drive("press More buttons; wait 1; press More buttons; wait 1");
        // The button at ^Places is the first of the last full set. It has to stand exactly where
        // button 0 stood, so a scrolled column never rests between two buttons.
        Assert.Equal(firstPlace, columns.Right[^HomeUIButtonsSetter.Places].ToSurface(default));
        Assert.InRange(columns.Right[^(HomeUIButtonsSetter.Places + 1)].Opacity, 0, 0.02);
    }

    [Fact]
    public void A_side_button_that_has_changed_columns_stays_there()
    {
        using var game = new DrivenGame { Features = () => [] };
        var visibleCount = 4;
        // A null state hides a button. The functions read visibleCount each time they run, so
        // raising it later makes Side 4 appear.
        foreach (var i in Enumerable.Range(0, 5))
            game.App.Sockets.SideButtons.Add(
                new($"Side {i}", "ui/Lock", () => i < visibleCount ? new() : null, Open: () => { }) { PrefersRight = i is 0 or 4 });
        var columns = game.Drive("home").App.Home.Screen!.SideButtons;
        // By preference, the right would hold only Side 0 and the left Sides 1, 2 and 3. Moving
        // Side 3 makes it two each. With Side 4 on the right, a layout worked out from scratch
        // would send Side 3 back to the left.
        Assert.Equal(["Side 0", "Side 3"], columns.Right.Select(button => button.Name));
        // Side 3 has moved to the shorter column. It stays there when Side 4 appears.
        visibleCount = 5;
        game.Drive("wait 1");
        Assert.Equal(["Side 1", "Side 2"], columns.Left.Select(button => button.Name));
    }

    [Fact]
    public void The_weekly_menu_is_visible_on_a_crowded_home()
    {
        // Features isn't set here, so the game's own buttons compete for the places that are
        // visible without scrolling.
        using var game = new DrivenGame { Level = 55 };
        var right = game.Drive("home").App.Home.Screen!.SideButtons.Right;
        Assert.Contains(right.Take(HomeUIButtonsSetter.Places), button => button.Name == "Weekly menu");
    }

    [Fact]
    public void A_shortcut_is_followed_once_and_its_reward_is_never_paid_again()
    {
        // Options reads this variable when it runs, so a new value counts from the next start.
        var open = "shop";
        using var game = new DrivenGame { Features = () => [], Options = options => options with { Open = open } };
        var shops = 0;
        game.App.Doors.Lead(Door.Shop, _ => shops++);
        game.Drive("home").App.SceneController.RestartCurrentActiveScene();
        game.Drive("home").App.Shortcuts.CheckForUserShortcutInputCommandWhileAppInBackground(ShortcutOpenCommand.DAILY_OFFER);
        game.Drive("home");
        // Each of the two shortcuts has opened the shop once. The restart hasn't opened it again.
        Assert.Equal(2, shops);
        // One of the offered shortcuts pays a reward. It disappears once that is paid.
        Assert.Equal(3, game.App.Shortcuts.Offered.Count());

        open = "reward";
        game.Quit().Drive("wait 3").Expect(look => look.Open.Contains(Chest));
        // The options still ask for "reward" at this start, but it has been paid, so no chest
        // opens.
        game.Kill().Drive("wait 3").Expect(look => look.Open.Count == 0);
        Assert.Equal(2, game.App.Shortcuts.Offered.Count());
    }

    [Fact]
    public void The_loading_screen_waits_for_the_time_server_only_for_a_while()
    {
        // The task of a TaskCompletionSource that nobody completes never ends, like a server that
        // never answers. The game must still be waiting after 19 seconds and have the home in
        // front at most 3 seconds later.
        using var game = new DrivenGame
        {
            Features = () => [],
            Options = options => options with { TimeServer = () => new TaskCompletionSource<DateTime>().Task },
        };
        game.Drive("wait 19").Expect(look => look.Scene == MyScenes.Start).WaitUntil(() => game.App.Home.IsInFront, seconds: 3);
    }

    [Fact]
    public void A_level_can_be_played_within_seconds_of_pressing_Play()
    {
        using var game = new DrivenGame { Level = 12 };
        var clock = game.Drive("home").Game.Clocks.Real;
        var pressedAt = clock.Now;
        game.App.SceneController.Load(MyScenes.Match3Scene);
        // Play is null until the level is there; the pattern is then false and the wait goes on.
        game.WaitUntil(() => game.App.Scene.Play?.State.Step is PlayStep.Playing or PlayStep.News);
        Assert.InRange(clock.Now - pressedAt, 0, 3.5);
    }

    [Fact]
    public void Loading_hints_follow_the_level_and_tips_do_not_repeat()
    {
        var dice = new Dice(1);
        Assert.Equal(LoadingHint.BombPlusRocket, LoadingHint.SelectLoadingHintAnim(6, dice));
        // Range(7, 100) covers levels 7 to 106. They share four hints, and the one for level 6
        // isn't among them.
        var later = Enumerable.Range(7, 100).Select(level => LoadingHint.SelectLoadingHintAnim(level, dice)).ToHashSet();
        Assert.Equal((4, false), (later.Count, later.Contains(LoadingHint.BombPlusRocket)));

        // The two tips take turns.
        var twoTips = new LoadingTipsData(["a", "b"]);
        var oneTip = new LoadingTipsData(["c"]);
        // Each round draws one tip from both lists. Select is lazy and runs once, in Concat, so
        // exactly six rounds are drawn. Either of the two tips may come first, but then \1 demands
        // the same alternation to the end; a single tip has to repeat.
        var shown = Enumerable.Range(0, 6).Select(_ => twoTips.GetRandomLoadingTip(dice) + oneTip.GetRandomLoadingTip(dice));
        Assert.Matches("^(acbc|bcac)\\1\\1$", string.Concat(shown));
    }
}
