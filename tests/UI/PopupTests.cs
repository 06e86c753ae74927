/*
 * Checks how panels, bubbles and buttons respond to keys and presses, above all which input is
 * ignored because it comes too soon or something lies in the way. Time moves only when a test
 * advances the stage's clocks, so the waits are exact. Buttons and listeners write what reached
 * them into one shared list, and the tests compare that list with what should have come through.
 * The last test drives a whole game of its own instead of the stage.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;
using Dornapel.Tests.Platform;

namespace Dornapel.Tests.UI;

public sealed class PopupTests : IDisposable
{
    private readonly TestStage stage = new();
    private readonly Ui ui;
    /// <summary>
    /// What was pressed or reported, in order. It starts empty for each test, since xUnit creates a
    /// new instance for each.
    /// </summary>
    private readonly List<string> heard = [];

    public PopupTests()
    {
        ui = stage.NewUi();
        ui.BackWithNothingOpen = () => heard.Add("home");
    }

    public void Dispose()
    {
        // A test also fails if the stage has logged anything, even when its own checks have
        // passed.
        Assert.Empty(stage.Log);
        stage.Dispose();
    }

    [Fact]
    public void Escape_closes_one_panel_after_another_and_then_reaches_the_home()
    {
        var first = ui.Open(new Plain(ui));
        var second = ui.Open(new Plain(ui));

        // The first Escape comes too soon after the panel has opened, and the second too soon after the first.
        Escape(after: 0.3);
        Escape(after: 0.3);
        Assert.Equal([first, second], ui.Panels);
        // The second Escape hasn't prolonged the pause after the first.
        Escape(after: 0.1);
        // This Escape comes 0.7 after the opening and 0.4 after the first Escape. A gap of 0.3 is
        // too short and one of 0.4 is enough. Only the top panel closes.
        Assert.Equal([first], ui.Panels);
        Escape(after: 0.4);
        Assert.Equal((0, 0), (ui.Panels.Count, heard.Count));
        Escape(after: 0.4);
        Assert.Equal(["home"], heard);
    }

    [Fact]
    public void Escape_does_nothing_during_a_lesson_or_a_block()
    {
        var panel = ui.Open(new Plain(ui));

        // The block lasts only for this one Escape, as the using ends it straight afterwards.
        using (ui.Block("a flight", panel.Life)) Escape(after: 1);
        // An Escape during a block starts the usual pause, so this one comes too soon.
        Escape(after: 0.1);
        using (ui.Input.BackBlocks.Take("a lesson")) Escape(after: 1);
        Assert.True(panel.IsOpen);
        // An Escape during a lesson starts no pause, so this one works.
        Escape(after: 0.1);
        Assert.False(panel.IsOpen);
    }

    [Theory]
    [InlineData("closed at once")]
    [InlineData("removed")]
    [InlineData("its owner ends")]
    public void A_panel_is_reported_once_and_releases_everything_however_it_closes(string ending)
    {
        ui.Game.Vexo_GameDelegates.OnPopupOpen.Listen(panelId => heard.Add($"open {panelId}"));
        ui.Game.Vexo_GameDelegates.OnPopupClose.Listen(panelId => heard.Add($"close {panelId}"));
        // A speed other than 1 shows that closing restores the earlier speed instead of setting
        // the normal one.
        stage.Clocks.Game.Speed = 2;
        using var owner = new Life();
        var panel = ui.Open(new Plain(ui) { PausesPlay = true }, owner);
        // Opening it again does nothing.
        ui.Open(panel);
        // This block is never ended by hand. It has to end with the panel's life, or the Escape
        // below would not reach the home.
        ui.Block("its show", panel.Life);
        Assert.Equal(0, stage.Clocks.Game.Speed);

        if (ending == "removed") panel.Remove();
        if (ending == "its owner ends") owner.End();
        // In the first case this call does the closing. In the others the panel is already gone,
        // and both calls must pass without a second report or another change of speed.
        panel.Close();
        panel.Close();
        Escape(after: 1);

        Assert.Equal(["open 1", "close 1", "home"], heard);
        Assert.Equal(2, stage.Clocks.Game.Speed);
        Assert.Empty(ui.PanelLayer.Children);
    }

    [Fact]
    public void The_play_is_paused_until_the_last_panel_that_pauses_it_has_closed()
    {
        var first = ui.Open(new Plain(ui) { PausesPlay = true });
        var second = ui.Open(new Plain(ui) { PausesPlay = true });

        // The lower panel closes first, so the pause can't depend on panels closing in the reverse
        // order of their opening.
        first.Close();
        Assert.Equal(0, stage.Clocks.Game.Speed);
        second.Close();
        Assert.Equal(1, stage.Clocks.Game.Speed);
    }

    [Theory]
    [InlineData(SelectPopupAnimation.Pop, true, 1)]
    [InlineData(SelectPopupAnimation.Pop, false, 0)]
    [InlineData(SelectPopupAnimation.None, true, 0)]
    [InlineData(SelectPopupAnimation.JustInside, true, 0)]
    public void An_advertisement_follows_only_a_panel_that_wants_one_and_pops_away(SelectPopupAnimation animation, bool isAdWanted, int ads)
    {
        ui.InterstitialWanted.Listen(() => heard.Add("ad"));

        ui.Open(new Plain(ui) { PopupAnim = animation, IsIntertialPlayOnClosePopup = isAdWanted }).Close();
        // The advertisement is not asked for during the call to Close, only once time has moved
        // on.
        Assert.Empty(heard);
        stage.Clocks.Advance(1);
        Assert.Equal(ads, heard.Count);
    }

    [Fact]
    public void A_press_in_progress_is_dropped_when_its_panel_closes_or_is_covered()
    {
        foreach (var interrupt in new Action<Popup>[] { panel => panel.Close(), _ => ui.Open(new Plain(ui)) })
        {
            var panel = ui.Open(new Plain(ui));
            MainButton(panel.Body, "buy");
            // Without this wait the press would be ignored for coming too soon after the opening,
            // and the test would pass without proving anything.
            stage.Clocks.Advance(1);

            ui.Input.Take(new Pointer(PointerPhase.Down, new(540, 960)));
            interrupt(panel);
            // The pointer comes up where the button was pressed, so only the interruption can keep
            // this from counting as a press.
            ui.Input.Take(new Pointer(PointerPhase.Up, new(540, 960)));
        }
        Assert.Empty(heard);
    }

    [Fact]
    public void The_second_press_of_a_double_press_does_not_reach_the_panel_opened_by_the_first()
    {
        MainButton(ui.Open(new Plain(ui) { PopupAnim = SelectPopupAnimation.None }).Body, "buy");

        stage.Clocks.Advance(0.2);
        ClickAndPressEnter();
        Assert.Empty(heard);
        stage.Clocks.Advance(0.2);
        ClickAndPressEnter();
        // At 0.2 after the opening both the click and Enter are ignored. At 0.4 both count, hence
        // two entries.
        Assert.Equal(["buy", "buy"], heard);

        void ClickAndPressEnter()
        {
            ui.Input.Take(new Pointer(PointerPhase.Down, new(540, 960)));
            ui.Input.Take(new Pointer(PointerPhase.Up, new(540, 960)));
            ui.Input.Take(new KeyPress(Key.Enter));
        }
    }

    [Fact]
    public void A_new_costly_button_ignores_Enter_and_another_press_in_the_same_place_for_a_second()
    {
        // Nothing is there to press yet. This only marks the place where the costly button will
        // appear, as if the player were pressing there repeatedly.
        Press(960);
        var body = ui.Open(new Plain(ui) { PopupAnim = SelectPopupAnimation.None }).Body;
        MainButton(body, "pay").IsCostly = true;
        var other = MainButton(body, "pay elsewhere");
        other.IsCostly = true;
        other.Y = 1400;
        // Leaves "pay" as the only main button on the panel, so that Enter can't be meant for this
        // one.
        other.IsMain = false;

        stage.Clocks.Advance(0.5);
        Press(960);
        ui.Input.Take(new KeyPress(Key.Enter));
        // At 0.5 a press elsewhere already counts, because no earlier press was made in that
        // place.
        Press(1400);
        stage.Clocks.Advance(0.6);
        // Now 1.1 have passed since the opening but only 0.6 since the ignored press here, so an
        // ignored press does not start the wait again.
        Press(960);

        Assert.Equal(["pay elsewhere", "pay"], heard);

        void Press(float y)
        {
            ui.Input.Take(new Pointer(PointerPhase.Down, new(540, y)));
            ui.Input.Take(new Pointer(PointerPhase.Up, new(540, y)));
        }
    }

    [Fact]
    public void Covered_controls_get_no_keys_even_if_they_had_the_focus()
    {
        ui.Input.Focus = MainButton(ui.SceneLayer, "play");
        // Covers the whole surface without being a panel, so the keys must be held back by the
        // cover itself.
        var screen = ui.SceneLayer.Add(new Control { Size = stage.Root.Size, Pivot = default });

        foreach (var key in new[] { Key.Enter, Key.Tab, Key.Space }) ui.Input.Take(new KeyPress(key));
        Assert.Empty(heard);
        screen.Remove();
        ui.Input.Take(new KeyPress(Key.Enter));
        Assert.Equal(["play"], heard);
    }

    [Fact]
    public void A_bubble_can_be_closed_and_shown_again_and_disappears_with_its_target()
    {
        var target = ui.SceneLayer.Add(new Node { Size = new(100), Place = new(540, 1400) });

        ui.Bubble.Show(new Node(), target, pressClosesAfter: 0.3);
        Assert.True(IsShownAfterPress(0.2));
        // The first press comes at 0.2, before the 0.3 given above, and leaves the bubble open.
        // This one comes at 0.4 and closes it.
        Assert.False(IsShownAfterPress(0.2));
        stage.Clocks.Advance(0.1);
        // Shown again only 0.1 after it was closed. What is left of the closing must not hide or
        // shrink the new message, which the check a second later confirms.
        ui.Bubble.ShowMessageAt("Again", target);
        stage.Clocks.Advance(1);
        Assert.True(ui.Bubble is { IsVisible: true, Scale: 1 });
        target.Remove();
        stage.Clocks.Advance(1);
        Assert.False(ui.Bubble.IsVisible);

        bool IsShownAfterPress(double wait)
        {
            stage.Clocks.Advance(wait);
            // Pressing down is enough to close the bubble, and the result is read before any more
            // time passes.
            ui.Input.Take(new Pointer(PointerPhase.Down, default));
            return ui.Bubble.IsShown;
        }
    }

    [Fact]
    public void A_press_on_a_bubble_closes_it_and_does_not_reach_the_controls_behind()
    {
        var behind = MainButton(ui.SceneLayer, "behind");
        ui.Bubble.Show(new Node { Size = new(300, 200) }, ui.SceneLayer.Add(new Node { Size = new(100), Place = new(540, 1160) }));
        stage.Clocks.Advance(1);
        var place = behind.ToSurface(behind.Size / 2);
        // Makes sure that the bubble really lies over the middle of the button. Otherwise the
        // first press would prove nothing.
        Assert.True(ui.Bubble.Covers(place));

        Press();
        Assert.False(ui.Bubble.IsShown);
        Assert.Empty(heard);
        Press();
        Assert.False(ui.Bubble.IsShown);
        Assert.Equal(["behind"], heard);

        void Press()
        {
            ui.Input.Take(new Pointer(PointerPhase.Down, place));
            stage.Clocks.Advance(0.1);
            // The first time, the bubble has closed since the pointer went down, so the button
            // lies free when it comes up. That release alone must not count as a press.
            ui.Input.Take(new Pointer(PointerPhase.Up, place));
            stage.Clocks.Advance(1);
        }
    }

    [Fact]
    public void Enter_during_a_level_does_not_start_it_again()
    {
        using var game = new DrivenGame { Level = 3 };
        game.Drive("press Skip; press Level; press Play; wait 4");
        var play = game.App.Scene.Play;

        for (var i = 0; i < 3; i++)
        {
            game.App.Ui.Input.Take(new KeyPress(Key.Enter));
            game.Drive("wait 1");
        }
        // Needed because the next check would also pass if no level had ever started and both
        // values were null.
        Assert.NotNull(play);
        Assert.Same(play, game.App.Scene.Play);
        Assert.Empty(game.App.Ui.Panels);
    }

    /// <summary>
    /// Adds a button in the middle of the surface, at the place the tests press, which also answers
    /// to Enter and writes its name into the list when pressed.
    /// </summary>
    private TextButton MainButton(Node parent, string name)
    {
        var button = parent.Add(new TextButton(stage.Stage, Tint.Green, name, 400) { Place = new(540, 960), IsMain = true });
        button.Pressed += () => heard.Add(name);
        return button;
    }

    /// <summary>
    /// Lets the time pass first and then presses Escape, so the value counts from the previous step
    /// and not from the start of the test.
    /// </summary>
    private void Escape(double after)
    {
        stage.Clocks.Advance(after);
        ui.Input.Take(new KeyPress(Key.Escape));
    }

    /// <summary>
    /// Adds nothing to Popup, so the tests see the behaviour that panels share.
    /// </summary>
    private sealed class Plain(Ui ui) : Popup(ui);
}
