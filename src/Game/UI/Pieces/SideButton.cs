/*
 * Draws a button entirely from a SideButtonState that a callback supplies. The constructor makes
 * every node once, and Refresh, which ui.Follow runs repeatedly, only shows, hides and changes
 * them. To change the button, change what the callback returns, since the next Refresh overwrites
 * anything set directly on these nodes.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A round button at the side of the home screen, with a badge, a progress bar and a countdown.</summary>
public sealed class SideButton : Button
{
    /// <summary>The distance from one button of a column to the next.</summary>
    public const float Pitch = 224;

    /// <summary>
    /// The width of a full filling. The bar is 10 wider, for its padding of 5 on either side.
    /// </summary>
    private const float BarWidth = 116;

    /// <summary>The current state, or null while the button is hidden.</summary>
    public SideButtonState? State { get; private set; }

    private readonly Ui ui;
    private readonly Func<SideButtonState?> state;
    private readonly Badge badge;
    private readonly Badge secondBadge;
    private readonly Label caption;
    private readonly Row plate;
    private readonly Row bar;
    private readonly Row filling;
    private readonly Heading amounts;
    private readonly Node locked;
    private readonly Sprite emblem;
    private readonly Sprite secondEmblem;
    private readonly string picture;
    /// <summary>
    /// The latest wiggle including its pause, or null before the first one.
    /// </summary>
    private Motion? wiggle;

    /// <param name="state">Called four times a second. Null hides the button.</param>
    public SideButton(Ui ui, string name, string picture, Func<SideButtonState?> state) : base(ui.Art[picture])
    {
        this.ui = ui;
        this.state = state;
        this.picture = picture;
        Name = name;
        Size = new(160);

        // Refresh gives the emblems their own pictures, or hides them.
        emblem = Content.Add(new Sprite(Face) { Size = new(116), Y = -6 });
        secondEmblem = Content.Add(new Sprite(Face) { Size = new(76), Place = new(28, 2) });
        // Takes the button's Size, so that has to be set before this.
        locked = Content.Add(new Sprite(Face) { Size = Size, Y = 4, Tint = Colour.Of("#2a0a3090") });
        locked.Add(ui.Picture("ui/Lock", 84)).Anchor = new(0.5f);

        filling = new Row(Gap.None) { Fill = Colour.Of("#8be04a"), Corner = 12, Height = 18 };
        bar = Content.Add(new Row(Gap.None, filling)
        {
            Size = new(BarWidth + 10, 28),
            Y = 56,
            Padding = 5,
            Corner = 14,
            Align = Align.Left,
            Fill = Ink.Cocoa,
            Border = Colour.Of("#efb377"),
        });

        amounts = Content.Add(ui.Heading("", TypeSize.Tiny));
        amounts.Wraps = false;
        amounts.Y = 24;
        caption = ui.Text("", TypeSize.Tiny);
        caption.Wraps = false;
        plate = Content.Add(new Row(Gap.None, caption) { Ground = ui.Art["ui/Counter"], Size = new(168, 56), Padding = new(Gap.Small, 0) });

        badge = Add(new Badge(ui, 52) { Place = new(-22, 24) });
        secondBadge = Add(new Badge(ui, 52) { Anchor = TopLeft, Place = new(22, 24) });
        // Comes last, because Refresh uses all the nodes made above.
        ui.Follow(this, Refresh);
    }

    /// <summary>
    /// Calls the callback once and takes everything from that one value, so the parts of the button
    /// can't show different states. While the state is null, the button is hidden and its nodes
    /// keep their old content.
    /// </summary>
    public void Refresh()
    {
        State = state();
        IsVisible = State is not null;
        if (State is not { } shown) return;

        badge.Mark = shown.Mark;
        badge.Count = shown.Count;
        badge.HasExclamationMark = shown.CanCollect;
        // A mark takes the place of the exclamation mark, which then moves to the second badge.
        secondBadge.HasExclamationMark = shown is { CanCollect: true, Mark: not null };
        locked.IsVisible = shown.IsLocked;

        // A picture missing from the state falls back to the button's own, so a special face
        // disappears again once the state no longer names it.
        Face = ui.Art[shown.Face ?? picture];
        emblem.Picture = ui.Art[shown.Emblem ?? picture];
        emblem.IsVisible = shown.Emblem is not null;
        secondEmblem.Picture = ui.Art[shown.SecondEmblem ?? picture];
        secondEmblem.IsVisible = shown.SecondEmblem is not null;
        var hasBoth = secondEmblem.IsVisible;
        emblem.Scale = hasBoth ? 0.66f : 1;
        emblem.X = hasBoth ? -28 : 0;
        emblem.Y = hasBoth ? -14 : -6;

        bar.IsVisible = shown.Progress is not null;
        // Progress 0.6 gives 69.6. Progress 0.05 would give 5.8 and is raised to 18, the filling's
        // height, so a small start is still visible.
        filling.Width = Math.Clamp(BarWidth * (shown.Progress ?? 0), 18, BarWidth);
        // False for null as well as for 0, which hides the minimum width of 18 when there is no
        // progress.
        filling.IsVisible = shown.Progress > 0;
        amounts.Words = Words.Plain(shown.Amounts ?? "");
        amounts.IsVisible = shown.Amounts is not null;

        if (shown.EndsAt.IsNever) caption.Words = shown.Caption ?? "";
        else
        {
            var form = shown.Form ?? TimerTextStringType.EVENT_TEXT_FORMAT;
            // A caption in the state also replaces the usual text after the end.
            var captionAfterEnd = shown.Caption ?? ui.Texts["Time/Finished"];
            caption.Words = ui.TimeLeft(shown.EndsAt, form, captionAfterEnd);
        }
        // Has to follow the change of the caption, whose new text decides whether the plate is
        // needed.
        plate.IsVisible = caption.Text.Length > 0;
        plate.Y = bar.IsVisible ? 102 : 88;

        // The pause of 2.6 seconds is part of the motion, so IsRunning stays true during it. With
        // 0.45 seconds of turning, a new wiggle starts about every 3 seconds. When CanCollect
        // turns false, the running one isn't stopped, but no other follows.
        var isWiggling = wiggle is { IsRunning: true };
        if (shown.CanCollect && IsOnStage && !isWiggling)
            wiggle = RotateTo(9, 0.09).Then().RotateTo(-8, 0.14).Then().RotateTo(5, 0.12).Then().RotateTo(0, 0.1).Then().Wait(2.6);
    }
}
