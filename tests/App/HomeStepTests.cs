/*
 * The tests put their own steps into App.Sockets.HomeSteps, let the game come home, and compare
 * the names in the list played with the expected order. Add makes a step that is always due and
 * ends at once, or as its play function decides; AddOnce makes one that is due until it has played
 * and lasts until its notice is closed. The command "home" also gets past open notices, so it
 * carries a run to its end, while "wait" leaves them open. Steps usually have to be added before
 * the game is driven, as a run starts on coming home.
 */
using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Tests.App;

/// <summary>The order and limits of the steps that play on coming home, with steps made up by the tests.</summary>
public sealed class HomeStepTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new object of this class for each test, so neither the game nor the list is
    /// shared between tests.
    /// </summary>
    private readonly DrivenGame game = new() { Features = () => [] };
    private readonly List<string> played = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void Steps_play_in_order_and_only_one_of_them_asks_for_something()
    {
        // The steps are added out of order on purpose. Of the two offers, the one added first
        // plays; it uses up the one question allowed, so the second offer and the request are left
        // out.
        Add("request", HomeStepOrder.Request);
        Add("offer", HomeStepOrder.Offer);
        Add("second offer", HomeStepOrder.Offer);
        // This step reports its end twice.
        Add("gift", HomeStepOrder.Gift, over => ShowNotice().Closed += over + over, blocks: true);
        Add("progress", HomeStepOrder.Progress);

        // While its panel is open, the gift step neither blocks the input nor runs into its time-out.
        game.Drive("wait 40").Expect(look => look is { Open.Count: 1, Blocked: [] });
        Assert.Equal(["progress", "gift"], played);
        game.Drive("home");
        Assert.Equal(["progress", "gift", "offer"], played);
        // A second run at the same homecoming asks for nothing more.
        game.App.Home.Steps!.OnPlayLevelSceneStartAnimationSystem();
        game.Drive("home");
        // Progress and gift are always due and may play again, so only the offers are counted.
        Assert.Single(played, "offer");
    }

    [Fact]
    public void After_two_panels_news_and_offers_wait_for_a_later_homecoming_unless_they_are_owed()
    {
        // Result and gift already open two panels. The lesson still plays, and so does the news
        // that is owed, but plain news and the offer are put off.
        AddOnce("result", HomeStepOrder.Result);
        AddOnce("gift", HomeStepOrder.Gift);
        AddOnce("lesson", HomeStepOrder.Lesson);
        AddOnce("news", HomeStepOrder.News);
        AddOnce("owed news", HomeStepOrder.News, isOwed: true);
        AddOnce("offer", HomeStepOrder.Offer);

        game.Drive("home");
        Assert.Equal(["result", "gift", "lesson", "owed news"], played);
        foreach (var next in (string[])["news", "offer"])
        {
            game.App.SceneController.RestartCurrentActiveScene();
            game.Drive("home");
            // The last name played is compared, which also shows that the offer didn't follow the
            // news at the same homecoming.
            Assert.Equal(next, played[^1]);
        }
    }

    [Fact]
    public void A_result_that_would_make_three_panels_waits_and_no_two_homecomings_in_a_row_ask_for_something()
    {
        // The chest opens one panel, and the result would add two: 1 + 2 = 3 is too many, so it
        // waits and the offer takes the second place. The next homecoming belongs to the result
        // alone, and the request comes at the third.
        AddOnce("chest", HomeStepOrder.Progress);
        AddOnce("page and chest", HomeStepOrder.Result, canWait: true, panels: 2);
        AddOnce("offer", HomeStepOrder.Offer);
        AddOnce("request", HomeStepOrder.Request);

        game.Drive("home");
        for (var i = 0; i < 2; i++)
        {
            played.Add("|");
            game.App.SceneController.RestartCurrentActiveScene();
            game.Drive("home");
        }
        Assert.Equal(["chest", "offer", "|", "page and chest", "|", "request"], played);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void During_a_flight_the_home_takes_input_only_if_no_panel_follows(bool isFollowed)
    {
        // Fly replaces this with the function that ends the step, so the flight lasts until the
        // test calls it.
        var endFlight = () => { };
        game.App.Sockets.HomeSteps.Add(
            new HomeStep("flight", () => !played.Contains("flight"), Fly) { Panels = 0 }, HomeStepOrder.Progress);
        if (isFollowed) AddOnce("question", HomeStepOrder.Request);

        game.WaitUntil(() => played.Count > 0);
        // The flight is still under way here. Settings can be reached only if no question is due
        // after it.
        Assert.Equal(!isFollowed, game.Look.Controls.Contains("Settings"));
        endFlight();
        game.Drive("home");
        Assert.Contains("Settings", game.Look.Controls);

        void Fly(Action then)
        {
            played.Add("flight");
            endFlight = then;
        }
    }

    [Fact]
    public void A_step_that_has_become_due_plays_when_the_steps_are_continued()
    {
        game.Drive("home");
        // The run of this homecoming is already over, so the new step plays only because the steps
        // are continued.
        Add("late", HomeStepOrder.Progress);
        game.Game.MyDB.ContinuePlayingOtherAnimations();
        game.Drive("wait 1");
        Assert.Equal(["late"], played);
    }

    [Fact]
    public void A_step_that_fails_or_never_ends_does_not_stop_the_others()
    {
        game.ExpectedErrors.Add("home step");
        // Here the condition itself throws, so the step is never played and its name must not show
        // up in the list.
        game.App.Sockets.HomeSteps.Add(new HomeStep("broken", () => throw new InvalidOperationException(), _ => played.Add("broken")));
        Add("fails", order: 1, _ => throw new InvalidOperationException(), blocks: true);
        Add("is silent", order: 2, _ => { }, blocks: true);
        Add("last", order: 3);

        // After 5 seconds the silent step still blocks the input. Only its time-out lifts the
        // block and lets "last" play.
        game.Drive("wait 5").Expect(look => look.Blocked.Count == 1).Drive("home").Expect(look => look.Blocked.Count == 0);
        Assert.Equal(["fails", "is silent", "last"], played);
        // One line for each of the three faulty steps.
        Assert.Equal(3, game.Log.Count);
    }

    [Fact]
    public void A_step_that_is_no_longer_due_at_its_turn_ends_the_run()
    {
        Add("first", order: 0);
        // This step is due when the run begins, but no longer once "first" has played. The run
        // then ends instead of going on to "later".
        game.App.Sockets.HomeSteps.Add(new HomeStep("due only at first", () => played.Count == 0, over => over()), order: 1);
        Add("later", order: 2);
        game.Drive("home");
        Assert.Equal(["first"], played);
    }

    [Fact]
    public void Leaving_the_home_ends_its_steps_and_removes_their_panels_and_blocks()
    {
        // The notice's Closed isn't tied to the end of the step, so "first" would go on until its
        // time-out. The 15 seconds in the editor show that "second" doesn't start after all.
        Add("first", order: 0, _ => ShowNotice(), blocks: true);
        Add("second", order: 1);
        game.Drive("wait 3");
        var scenes = game.App.SceneController;
        Assert.True(scenes.Load(MyScenes.Editor, () => new(View: new())));
        // The change to the editor is still in progress.
        Assert.False(scenes.Load(MyScenes.LevelScene));
        game.Drive("wait 15").Expect(look => look is { Scene: MyScenes.Editor, Open: [], Blocked: [] });
        Assert.Equal(["first"], played);
    }

    private Popup ShowNotice() => game.App.Ui.Open(new Notice(game.App.Ui, "Look", "A gift"));

    /// <summary>
    /// The name is noted before the notice opens, so the step already counts as played while its
    /// panel is showing. The step ends only when the notice is closed.
    /// </summary>
    private void AddOnce(string name, int order, bool isOwed = false, bool canWait = false, int panels = 1) =>
        game.App.Sockets.HomeSteps.Add(
            new HomeStep(name, () => !played.Contains(name), over =>
            {
                played.Add(name);
                ShowNotice().Closed += over;
            })
            { IsOwed = isOwed, CanWait = canWait, Panels = panels }, order);

    /// <summary>
    /// With a play function, that function is responsible for calling over; the tests also pass
    /// ones that throw or never call it.
    /// </summary>
    private void Add(string name, int order, Action<Action>? play = null, bool blocks = false) => game.App.Sockets.HomeSteps.Add(
        new HomeStep(name, () => true, over =>
        {
            played.Add(name);
            if (play is null) over();
            else play(over);
        })
        { CanBlocker = blocks }, order);
}
