/*
 * Checks how pointer and key input turns into presses, scrolling and focus. Each test puts
 * controls on a test stage, sends events through one router and counts the presses that come out;
 * time passes only when the stage's clocks are advanced. A large part deals with costly buttons,
 * which ignore presses that probably weren't meant for them. Point, Click and Press build the
 * events, and PressAndCount wraps a whole press around actions that disturb it.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;

namespace Dornapel.Tests.Platform.Interface;

public sealed class InputRouterTests : IDisposable
{
    private readonly TestStage stage = new();
    private readonly InputRouter input;
    private readonly Button button;
    /// <summary>
    /// Counts presses of the shared button and of the further buttons that tests connect to it.
    /// Tests set it back to zero when earlier clicks must not count.
    /// </summary>
    private int presses;

    /// <summary>
    /// xUnit creates a new instance for each test, so each starts with a fresh stage, one button at
    /// (500, 500) and no presses.
    /// </summary>
    public InputRouterTests()
    {
        input = new InputRouter(stage.Stage);
        button = stage.Root.Add(new TextButton(stage.Stage, Tint.Green, "Play", 400) { Place = new(500, 500) });
        button.Pressed += () => presses++;
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_button_acts_only_when_the_finger_is_lifted_on_it()
    {
        Assert.Equal(1, PressAndCount());
        // Sliding off the button and back before lifting still counts as a press.
        Assert.Equal(1, PressAndCount(() => Point(PointerPhase.Move, 500, 900), () => Point(PointerPhase.Move, 510, 510)));
        // A second finger that taps the button meanwhile neither adds a press nor spoils the first
        // finger's.
        Assert.Equal(
            1, PressAndCount(() => Point(PointerPhase.Down, 500, 500, finger: 1), () => Point(PointerPhase.Up, 500, 500, finger: 1)));

        Assert.Equal(0, PressAndCount(() => Point(PointerPhase.Up, 500, 900)));
        Assert.Equal(0, PressAndCount(() => Point(PointerPhase.Cancel, 500, 500)));
        Assert.Equal(0, PressAndCount(input.WindowLostFocus));
    }

    [Fact]
    public void A_press_has_no_effect_while_input_is_blocked_or_once_the_button_is_disabled_or_gone()
    {
        Assert.Equal(0, PressAndCount(() => button.IsEnabled = false));
        button.IsEnabled = true;

        var block = input.Blocks.Take("a reward flies");
        Assert.Equal(0, PressAndCount());
        block.Release();
        // Here the block begins between down and up. The lambda assigns the outer variable, so the
        // Release below ends this new block and not the one already released.
        Assert.Equal(0, PressAndCount(() => block = input.Blocks.Take("a reward flies"), () => Point(PointerPhase.Move, 501, 500)));
        block.Release();

        // A detached button can be put back and pressed again, which the next two lines show.
        // Remove is tried last because the button isn't needed afterwards.
        Assert.Equal(0, PressAndCount(button.Detach));
        stage.Root.Add(button);
        Assert.Equal(1, PressAndCount());
        Assert.Equal(0, PressAndCount(button.Remove));
    }

    [Fact]
    public void A_drag_over_buttons_scrolls_their_list()
    {
        var list = new Column(10);
        for (var i = 0; i < 20; i++) list.Add(new TextButton(stage.Stage, Tint.Blue, $"{i}", 400)).Pressed += () => presses++;
        // Place is the centre, so the view reaches from 900 to 1500.
        var view = stage.Root.Add(new ScrollView(list) { Size = new(400, 600), Place = new(500, 1200) });

        Point(PointerPhase.Down, 500, 1300);
        Point(PointerPhase.Move, 500, 1290);
        Assert.Equal(0, view.Offset);
        // From 1250 on, the finger has moved far enough for the list to follow it.
        Point(PointerPhase.Move, 500, 1250);
        Point(PointerPhase.Move, 500, 1150);
        // The finger rests before it is lifted. The offset is then 100, the way from 1250 to 1150;
        // the first 50 units only started the scrolling.
        stage.Clocks.Advance(0.2);
        Point(PointerPhase.Up, 500, 1150);
        Assert.Equal((100, 0), (view.Offset, presses));

        // Some buttons are hidden below the list's lower edge, which is at 1500.
        Point(PointerPhase.Down, 500, 1700);
        Point(PointerPhase.Up, 500, 1700);
        Assert.Equal(0, presses);
        Point(PointerPhase.Down, 500, 1200);
        Point(PointerPhase.Up, 500, 1200);
        Assert.Equal(1, presses);
    }

    [Theory]
    [InlineData(110, 120)]
    [InlineData(50, 0)]
    public void A_list_with_steps_comes_to_rest_at_the_nearest_step(int dragged, float rest)
    {
        // The steps are 120 apart. A drag of 110 ends nearer to 120 than to 0, and one of 50
        // nearer to 0.
        var end = 1300 - dragged;
        var list = new Column(0) { Size = new(400, 1200) };
        var view = stage.Root.Add(new ScrollView(list) { Size = new(400, 600), Place = new(500, 1200), Step = 120 });

        Point(PointerPhase.Down, 500, 1300);
        Point(PointerPhase.Move, 500, end);
        stage.Clocks.Advance(0.2);
        Point(PointerPhase.Up, 500, end);
        stage.Clocks.Advance(0.5);

        Assert.Equal(rest, view.Offset);
    }

    [Fact]
    public void A_press_on_a_row_never_ends_on_the_item_that_has_taken_its_place()
    {
        // The view's top is at 900 and the rows are 100 high without gaps, so this is the middle
        // of the second row.
        const float secondRow = 1050;
        var pressed = new List<string>();
        TextButton Make() => new(stage.Stage, Tint.Blue, "", 400, 100);
        var list = stage.Root.Add(new Vexo_VerticleRecyclableScrollView<TextButton, string>(
            400, 600, 0, Make, (row, item) => row.Text = item));
        list.Place = new(500, 1200);
        list.Items = ["Ann", "Bob", "Cid", "Dan"];
        // The text is read at the time of the press, so a reused row reports the item that it
        // shows then.
        foreach (var row in list.Content.Children.OfType<TextButton>()) row.Pressed += () => pressed.Add(row.Text);

        Point(PointerPhase.Down, 500, secondRow);
        // Without Ann, Cid moves into the second row. The press began on Bob, so it must count for
        // neither.
        list.Items = ["Bob", "Cid", "Dan"];
        Point(PointerPhase.Up, 500, secondRow);
        Assert.Empty(pressed);

        Point(PointerPhase.Down, 500, secondRow);
        // Only the third item changes, so the finger is still on Cid and the press counts.
        list.Items = ["Bob", "Cid", "Eva"];
        Point(PointerPhase.Up, 500, secondRow);
        Assert.Equal(["Cid"], pressed);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_button_that_costs_something_ignores_continued_presses_until_a_pause(bool byKey, bool isAnotherButton)
    {
        // It has the same place as the shared button and is also a main button, so the same clicks
        // and Enter presses reach whichever of the two is on the stage.
        var buy = new TextButton(stage.Stage, Tint.Green, "Buy", 400) { Place = new(500, 500), IsMain = true, IsCostly = true };
        buy.Pressed += () => presses++;
        button.IsMain = true;

        for (var i = 0; i < 4; i++) PressAfter(0.3);
        if (isAnotherButton)
        {
            button.Remove();
            stage.Root.Add(buy);
        }
        else
        {
            button.IsCostly = true;
        }
        // These eight presses last 2.4 seconds, longer than either pause below, and yet none
        // counts. The pause is therefore measured from the latest press, even an ignored one.
        for (var i = 0; i < 8; i++) PressAfter(0.3);
        Assert.Equal(4, presses);

        // Keys need a shorter pause than the pointer. Once a press has been accepted, the next may
        // follow after 0.1 seconds, which makes six.
        PressAfter(byKey ? 0.6 : 1.1);
        PressAfter(0.1);
        Assert.Equal(6, presses);

        void PressAfter(double pause)
        {
            stage.Clocks.Advance(pause);
            if (byKey) Press(Key.Enter);
            else Click(500, 500);
        }
    }

    [Fact]
    public void A_quick_player_can_pay_as_soon_as_the_button_has_been_visible_long_enough()
    {
        var buy = new TextButton(stage.Stage, Tint.Green, "Buy", 400) { Place = new(500, 900), IsCostly = true, IsVisible = false };
        buy.Pressed += () => presses++;
        stage.Root.Add(buy);
        button.Pressed += () => buy.IsVisible = true;
        stage.Clocks.Advance(5);

        Click(500, 500);
        // The click that reveals the costly button was itself counted, so the count starts again.
        presses = 0;
        // The clicks come 0.2, 0.4 and 0.5 seconds after the button appears. The first is too
        // early, but doesn't delay the others, because the player's last press was in another
        // place.
        foreach (var (pause, paid) in new[] { (0.2, 0), (0.2, 1), (0.1, 2) })
        {
            stage.Clocks.Advance(pause);
            Click(500, 900);
            Assert.Equal(paid, presses);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1.5)]
    public void A_press_that_came_too_soon_for_a_new_button_works_when_repeated(double secondsUntilNewButton)
    {
        // For one second, a new costly button ignores presses in the place of the last press.
        var newButton = new TextButton(stage.Stage, Tint.Green, "Again", 400) { Place = new(500, 500), IsCostly = true };
        newButton.Pressed += () => presses++;
        Click(500, 500);
        presses = 0;
        stage.Clocks.Advance(secondsUntilNewButton);
        stage.Root.Add(newButton);
        // The clicks come 0.6 and 1.2 seconds after the new button appears. With a wait of 1.5,
        // the old press is already 2.1 seconds past at the first click, which is still ignored; so
        // the second counts from the button's appearance.
        foreach (var expectedPresses in new[] { 0, 1 })
        {
            stage.Clocks.Advance(0.6);
            Click(500, 500);
            Assert.Equal(expectedPresses, presses);
        }
    }

    [Fact]
    public void After_a_single_Enter_the_next_costly_button_accepts_Enter_at_once()
    {
        button.IsMain = true;
        button.IsCostly = true;
        var first = new TextButton(stage.Stage, Tint.Green, "Buy", 400) { Place = new(500, 900), IsMain = true, IsCostly = true };
        // This button removes itself when pressed and doesn't raise the count, so the shared
        // button becomes the next target of Enter and accounts for the one press expected.
        first.Pressed += first.Remove;
        stage.Root.Add(first);
        stage.Clocks.Advance(5);

        Press(Key.Enter);
        // This is the same interval as in the test of continued presses, but one earlier Enter is
        // not yet a series, so the costly button accepts the second.
        stage.Clocks.Advance(0.3);
        Press(Key.Enter);
        Assert.Equal(1, presses);
    }

    [Fact]
    public void Keys_reach_only_the_panel_in_front()
    {
        var ui = stage.NewUi(input);
        var dialog = new Dialog(ui, "Quit?", hasCross: false);
        var stay = dialog.Body.Add(new TextButton(stage.Stage, Tint.Green, "Stay", 300) { Place = new(250, 300) });
        var quit = dialog.Body.Add(new TextButton(stage.Stage, Tint.Red, "Quit", 300) { Place = new(650, 300) });
        ui.Open(dialog);
        stage.Clocks.Advance(1);

        // The dialog has neither a cross nor a main button, so Escape finds nothing to press and
        // leaves it open.
        Press(Key.Escape);
        Assert.True(dialog.IsOpen);
        Press(Key.Tab);
        Assert.Equal(stay, input.Focus);
        Press(Key.Right);
        Assert.Equal(quit, input.Focus);
        // From the last button, Tab goes round to the first again instead of leaving the dialog
        // for the button behind it.
        Press(Key.Tab);
        Assert.Equal(stay, input.Focus);
        dialog.Close();
        Assert.Null(input.Focus);
        // The shared button is not a main button here, so Enter reaches it only after Tab has
        // focused it.
        Press(Key.Tab);
        Press(Key.Enter);
        Assert.Equal(1, presses);
    }

    [Fact]
    public void Enter_and_Escape_press_the_main_button_but_Enter_prefers_the_focused_one()
    {
        var heard = new List<string>();
        var ui = stage.NewUi(input);
        var dialog = new Dialog(ui, "Well done!", hasCross: false);
        dialog.Body.Add(new TextButton(stage.Stage, Tint.Blue, "More", 300) { Place = new(250, 300) }).Pressed += () => heard.Add("More");
        dialog.Body.Add(new TextButton(stage.Stage, Tint.Green, "Go on", 300) { Place = new(650, 300), IsMain = true })
            .Pressed += () => heard.Add("Go on");
        ui.Open(dialog);
        stage.Clocks.Advance(1);

        // Nothing has the focus yet, so both keys go to the main button. After Tab, the focus is
        // on More and Enter presses that instead.
        Press(Key.Enter);
        Press(Key.Escape);
        Press(Key.Tab);
        Press(Key.Enter);
        Assert.Equal(["Go on", "Go on", "More"], heard);
    }

    /// <summary>Presses the button, acts before the finger is lifted, and returns how many presses have counted.</summary>
    private int PressAndCount(params IEnumerable<Action> meanwhile)
    {
        presses = 0;
        Point(PointerPhase.Down, 500, 500);
        foreach (var action in meanwhile) action();
        Point(PointerPhase.Up, 500, 500);
        return presses;
    }

    private void Point(PointerPhase phase, float x, float y, int finger = 0) => input.Take(new Pointer(phase, new Vector2(x, y), finger));

    private void Click(float x, float y)
    {
        Point(PointerPhase.Down, x, y);
        Point(PointerPhase.Up, x, y);
    }

    private void Press(Key key) => input.Take(new KeyPress(key));
}
