/*
 * Builds an event's card in one of four layouts, which the constructor chooses once: locked,
 * waiting for more levels, counting down to the next start, or open. The first three return early
 * and leave Button null, so the page finds no button on them. Only the open layout registers a
 * callback with ui.Follow, which keeps its title, progress, countdown and button up to date.
 * EventsMainTabUI makes new cards when its list of events or their availability changes, and calls
 * SlideIn when the player comes to the page.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.EventsPage;

/// <summary>The card of an event on the events page, with its progress and remaining time, or the time until it starts.</summary>
internal sealed class EventCardView : Node
{
    private const float TitleLeft = 320;
    private const float TitleWidth = 410;

    /// <summary>The centre of the button and the countdown.</summary>
    private const float ButtonX = 880;

    /// <summary>Null if the event can't be opened.</summary>
    public TextButton? Button { get; }

    private readonly Sprite card;

    public EventCardView(Ui ui, Vexo_MyEventsInitializer shown)
    {
        var rules = shown.Rules;
        var schedule = shown.Schedule;
        card = Add(new Sprite(ui.Art[shown.Face.Card ?? $"quests/EventCard{schedule.Colour}"]) { Pivot = TopLeft });
        // The node is 10 shorter than its picture, so cards stacked without a gap overlap by 10.
        Size = new(card.Width, card.Height - 10);
        if (shown.Face.Card is null) card.Add(ui.Picture(schedule.Picture, 196)).Place = new(160, 116);

        var title = card.Add(ui.Heading(shown.Title, TypeSize.Large, schedule.Theme));
        title.Align = Align.Left;
        title.SingleLineWidth = TitleWidth;
        title.Place = new(TitleLeft + TitleWidth / 2, 116);

        // This check comes first, so a locked event shows its lock and level even if it also has a
        // next period.
        if (!rules.Timer.IsEventIsUnlocked)
        {
            var level = ui.Text(ui.Texts["Level/Number", schedule.UnlockedAt], TypeSize.Small);
            card.Add(new Column(Gap.None, ui.Picture("ui/Lock", 100), level)).Place = new(ButtonX, 116);
            return;
        }

        // This must precede the countdown below, whose condition is also true for an event that
        // waits for levels.
        if (!shown.IsEventAvailable && rules.IsWaitingForLevels)
        {
            card.Add(MoreSoon()).Place = new(ButtonX, 116);
            return;
        }

        if (!shown.IsEventAvailable)
        {
            card.Add(ui.Caption(ui.Texts["Events/StartsIn"], TypeSize.Small)).Place = new(ButtonX, 72);
            var next = card.Add(new CountdownChip(ui, () => rules.Timer.Next?.Start ?? EndTime.NotRunning, ChipLook.Dark));
            next.Place = new(ButtonX, 146);
            next.Scale = 0.86f;
            return;
        }

        // Many players press the picture instead of the button, so the whole card can be pressed.
        var touchArea = card.Add(new TouchAreaDetector
        {
            Name = $"{shown.Face.Name} card",
            Size = Size,
            Pivot = TopLeft,
            Sound = "ButtonClick",
        });
        var bar = card.Add(new EventTargetProgressBar(ui, TitleWidth) { Place = new(TitleLeft + TitleWidth / 2, 158) });
        var clock = card.Add(new CountdownChip(ui, EndsAt, ChipLook.Dark) { Place = new(ButtonX, 62), Scale = 0.86f });
        clock.Form = shown.Face.TimerForm;
        var moreSoon = card.Add(MoreSoon());
        moreSoon.Place = clock.Place;
        var button = card.Add(new TextButton(ui.Stage, Tint.Blue, "", 212, 96) { Name = shown.Face.Name });
        button.Pressed += () => shown.UnlockedBtnClick();
        // A press on the card goes through the button, so both run the same handler.
        touchArea.Pressed += button.Press;
        Button = button;

        ui.Follow(this, () =>
        {
            // The page counts an event as available while its State isn't null. Without one, the
            // card keeps its last look until the page replaces it.
            if (shown.State is not { } state) return;
            moreSoon.IsVisible = rules.IsWaitingForLevels && !state.CanCollect;
            var progress = rules.IsOffered && !moreSoon.IsVisible ? shown.Progress : null;
            if (progress is not null) bar.UpdateFillBar(progress);
            bar.IsVisible = progress is not null;
            // The bar's centre is at 158, so the title moves up from 116 to 70 to make room for
            // it.
            title.Y = progress is null ? 116 : 70;
            // The countdown and the "more soon" label share one place, so at most one of them may
            // be visible. If either is, the button moves down from 116 to 160.
            clock.IsVisible = !moreSoon.IsVisible && !EndsAt().IsNever;
            button.Place = new(ButtonX, clock.IsVisible || moreSoon.IsVisible ? 160 : 116);
            button.Words = ui.Texts[rules.IsRewardWaiting ? "Claim" : "Events/View"];
            button.Tint = state.CanCollect ? Tint.Green : Tint.Blue;
        });

        Label MoreSoon()
        {
            var words = ui.Caption(ui.Texts["Home/MoreSoon"], TypeSize.Small);
            words.Room = new(230, 0);
            return words;
        }

        // Not State.EndsAt: State describes the event's button on the home screen, which may show a caption instead of the countdown.
        EndTime EndsAt() => rules.IsOffered ? rules.EndsAt : EndTime.NotRunning;
    }

    /// <summary>
    /// Only the inner sprite moves, so the node keeps its place in the column. The sprite waits
    /// invisible and 120 too low, then rises to (0, 0), its resting place.
    /// </summary>
    public void SlideIn(double wait)
    {
        card.Y = 120;
        card.Opacity = 0;
        card.Begin().Wait(wait).Then().MoveTo(0, 0, 0.35, AutoEase.BackOut).FadeIn(0.12);
    }
}
