/*
 * Tests the steps of the driver's scripts, such as press, type, home and wait, mostly on hand-made
 * buttons and panels. xUnit makes a new instance for each test case, so the constructor starts a
 * fresh game, waits for the home screen and hides it, and Dispose ends the game. Buttons from the
 * Button helper note their presses in one list, which the tests compare with the order they
 * expect. Scripts that must fail go through Failure, which hands back the message.
 */
using Dornapel.Game.App;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.DevTools;

/// <summary>The driver on screens made by the tests.</summary>
public sealed class DriverStepTests : IDisposable
{
    private readonly DrivenGame game = new() { Features = () => [] };
    /// <summary>
    /// Filled by the handlers that Button attaches, in the order of the presses.
    /// </summary>
    private readonly List<string> pressed = [];

    /// <summary>
    /// Asks the game for its app at each use, because a restart puts another app in its place.
    /// </summary>
    private Ui Ui => game.App.Ui;

    // The tests' screens replace the home.
    public DriverStepTests() => game.WaitUntil(() => game.App.Home.IsInFront).Drive("wait 0.5").App.Home.Screen!.IsVisible = false;

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_driver_adds_no_moves_after_a_win_with_the_last_move()
    {
        using var game = new DrivenGame { Level = 4 }.Drive("home; press Level; press Play");
        var play = game.WaitUntil(() => game.App.Scene.Play is not null).App.Scene.Play!;
        // With a limit of one, the winning move is also the last, so nothing may remain
        // afterwards.
        play.Moves.SetMoveLimit(1);
        var hadMovesAfterWin = false;
        // Watches each change during the win, as moves that were added and then used up would not
        // show in the final count.
        play.Moves.Changed += () =>
        {
            var isWon = play.State.Reward is not null;
            if (isWon && play.Moves.GetRemainingMoves > 0) hadMovesAfterWin = true;
        };
        game.Drive("win");
        Assert.Equal(0, play.Moves.GetRemainingMoves);
        Assert.False(hadMovesAfterWin);
    }

    [Fact]
    public void A_press_goes_to_the_frontmost_control_and_waits_for_one_that_is_still_to_appear()
    {
        // Both buttons say "Buy", so the second argument tells them apart in the list. The one
        // added later lies in front.
        Ui.SceneLayer.Add(Button("Buy", 300, "behind"));
        Ui.SceneLayer.Add(Button("Buy", 600, "in front"));
        Ui.SceneLayer.Add(Button("Covered", 900));
        // Has the same place and size as "Covered" and is added after it, so a press there can't
        // reach "Covered".
        Ui.SceneLayer.Add(Button("Lid", 900));
        // The button appears after eight simulated seconds, so the second press succeeds only if
        // the driver waits for it.
        game.Game.Clocks.Real.After(8, () => Ui.SceneLayer.Add(Button("Late", 1200)));
        game.Drive("press buy; press Late");

        Assert.Equal(["in front", "Late"], pressed);
        // The message lists what can be pressed from front to back and names "Buy" once, although
        // two buttons have that text.
        Assert.Equal(
            """Step 2, "press Covered": There is no "Covered" to press. These can be pressed: "Late", "Lid", "Buy".""",
            Failure("wait 1; press Covered"));
    }

    [Fact]
    public void A_no_break_space_is_typed_like_any_other_space()
    {
        Ui.SceneLayer.Add(Button("Qui\u00a0?", 300));
        game.Drive("press qui ?");
        Assert.Equal(["Qui\u00a0?"], pressed);
    }

    [Fact]
    public void A_control_far_down_a_list_is_scrolled_into_view()
    {
        // The list reuses its rows: the first function makes a row and the second gives it a new
        // number. The rows therefore pass no report name, and a press notes the text that the row
        // has at that moment.
        var rows = new Vexo_VerticleRecyclableScrollView<TextButton, int>(
            width: 600, height: 500, gap: 10, () => Button("", y: 0), (row, number) => row.Text = $"Row {number}")
        {
            Place = new(540, 300),
            Items = [.. Enumerable.Range(1, 300)],
        };
        var tall = new Node { Size = new(1080, 4000) };
        tall.Add(Button("Far", 3500));
        Ui.SceneLayer.Add(rows);
        Ui.SceneLayer.Add(new ScrollView(tall) { Size = new(1080, 600), Place = new(540, 1200) });

        // The driver finds the button, although it is still out of view.
        game.Expect(look => look.Controls.Contains("Far") && !look.Texts.Contains("Far"));
        // Row 2 comes last so that the list must also scroll back up. "Far" counts as a visible
        // text only after its press has scrolled it into view.
        game.Drive("press Row 250; press Far; press Row 2").Expect(look => look.Texts.Contains("Far"));
        Assert.Equal(["Row 250", "Far", "Row 2"], pressed);
    }

    [Fact]
    public void Typing_goes_into_the_field_with_the_focus()
    {
        var field = Ui.SceneLayer.Add(new TextField(Ui.Stage, 600) { Name = "Name", Place = new(540, 300) });
        // This must run before the press below, which gives the field its focus.
        Assert.Contains("No field has the focus", Failure("type Anna"));
        // Everything after "type " is the text, including the space between the two words.
        game.Drive("press Name; type Anna Lena");
        Assert.Equal("Anna Lena", field.Text);
    }

    [Fact]
    public void On_the_way_home_gifts_are_collected_and_offers_are_left_alone()
    {
        // Two seconds after the offer is closed, another panel opens by itself.
        Open("Buy", "Close").Closed += () => game.Game.Clocks.Real.After(2, () => Open("Close", "Buy", "Claim"));
        // Pressing "Close" starts the two seconds until the second panel, so the step must not
        // finish at the first moment without a panel. There it must choose "Claim", although
        // "Close" was added first.
        game.Drive("home").Expect(look => look.Open.Count == 0);
        Assert.Equal(["Close", "Claim"], pressed);

        Popup Open(params string[] words)
        {
            var panel = Ui.Open(new Plain(Ui));
            for (var i = 0; i < words.Length; i++)
            {
                var button = panel.Body.Add(Button(words[i], 300 + 200 * i));
                // The driver must leave "Buy" alone, even as the main button.
                button.IsMain = words[i] == "Buy";
                button.Pressed += panel.Close;
            }
            return panel;
        }
    }

    [Fact]
    public void Work_on_another_thread_takes_no_simulated_time()
    {
        var clocks = game.Game.Clocks;
        var asked = clocks.Real.Now;
        // NaN equals no time on the clock, so the test also fails if the answer never arrives.
        var answered = double.NaN;
        // The condition is never true, so this keeps another thread busy for 100 real
        // milliseconds.
        var slowWork = Task.Run(() => SpinWait.SpinUntil(() => false, millisecondsTimeout: 100));
        clocks.Mailbox.When(slowWork, _ => answered = clocks.Real.Now);
        game.Drive("wait 0.1");
        Assert.Equal(asked, answered);
    }

    [Theory]
    [InlineData("exception", "InvalidOperationException: burnt")]
    [InlineData("painting", "InvalidOperationException: smudged")]
    [InlineData("error", "The oven is cold")]
    [InlineData("text", "No/Such")]
    [InlineData("toast", "Toast/NoSuch")]
    [InlineData("picture", "ui/NoSuch")]
    [InlineData("stock", "The player has -1 of Coin")]
    [InlineData("block", "blocked for 30 s by a reward")]
    public void Any_fault_ends_the_drive_and_reports_the_step_and_the_reason(string fault, string reason)
    {
        // The fault strikes at second 2, inside the second step, which runs from second 1 to 33. A
        // block set at second 2 is 30 seconds old at second 32, so a shorter wait would end before
        // it is reported.
        game.Game.Clocks.Real.After(2, fault switch
        {
            "exception" => () => throw new InvalidOperationException("burnt"),
            "painting" => () => Ui.SceneLayer.Add(new Smudge()),
            "error" => () => game.Game.Log.Error("The oven is cold"),
            "text" => () => Ui.SceneLayer.Add(new Label(Ui.Stage.Lettering, Ui.Texts["No/Such"], 40)),
            "toast" => () => Ui.Toast("Toast/NoSuch"),
            "picture" => () => _ = Ui.Art["ui/NoSuch"],
            "stock" => () => game.Game.SPrefs.SetInt(DBKeys.CoinsStorage, -1),
            _ => () => Ui.Block("a reward", game.App.Life),
        });
        var failure = Failure("wait 1; wait 32; look");
        Assert.StartsWith("Step 2, \"wait 32\": ", failure);
        Assert.Contains(reason, failure);
        // The look after the long wait would have said something, so an empty list shows that the
        // drive stopped at the fault.
        Assert.Empty(game.Said);
    }

    [Theory]
    [InlineData("dance")]
    [InlineData("wait")]
    [InlineData("wait -1")]
    [InlineData("skip 3")]
    [InlineData("monkey many")]
    [InlineData("win twice")]
    public void No_step_runs_unless_all_are_understood(string step)
    {
        Assert.StartsWith($"Step 2, \"{step}\": Unknown step.", Failure($"look; {step}"));
        // The valid look comes first in the script, so silence proves that the script is checked
        // before its first step runs.
        Assert.Empty(game.Said);
    }

    [Fact]
    public void A_kill_skips_the_writes_of_a_clean_exit()
    {
        using var game = new DrivenGame { Features = () => [new Farewell()] };
        var stars = game.Look.Stars;
        // The kill must leave the stars as they were, while the quit runs the AtEnd action and
        // adds one.
        game.Kill().Expect(look => look.Stars == stars).Quit().Expect(look => look.Stars == stars + 1);
    }

    /// <summary>
    /// Fails the test if the steps succeed or throw another type of exception.
    /// </summary>
    private string Failure(string steps) => Assert.Throws<DriveException>(() => game.Drive(steps)).Message;

    /// <param name="report">The name for <see cref="pressed"/>, if it isn't the button's text.</param>
    private TextButton Button(string words, float y, string? report = null)
    {
        var button = new TextButton(Ui.Stage, Tint.Green, words, 500) { Place = new(540, y) };
        // The text is read at the press and not when the button is made, which matters for rows
        // that change their text.
        button.Pressed += () => pressed.Add(report ?? button.Text);
        return button;
    }

    private sealed class Plain(Ui ui) : Popup(ui);

    /// <summary>
    /// Throws when it is painted, not when it is added, so the fault arises while a frame is drawn.
    /// </summary>
    private sealed class Smudge : Node
    {
        protected override void Paint(Painter painter) => throw new InvalidOperationException("smudged");
    }

    /// <summary>Gives the player a star when the game ends.</summary>
    private sealed class Farewell : IFeature
    {
        public void PlugInto(GameApp app) => app.Life.AtEnd(() => app.Game.MyDB.Grant(RewardTypes.Star, 1));
    }
}
