/*
 * Shows one EventEntry as a picture with a badge, a lock cover and a caption. The constructor
 * builds all the parts once, and a callback given to ui.Follow then reads the entry's state and
 * updates them. An entry without a state is hidden. Both reading the state and opening the entry
 * go through app.Try under the entry's name.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.EventsPage;

/// <summary>A round button on the events page, with its name below. It hops while something can be claimed.</summary>
internal sealed class EventEntryButton : BareTile
{
    private const float CaptionSize = 33;
    private const float DiscSize = 160;

    private readonly Heading caption;
    /// <summary>
    /// The latest hop, kept so that a new one begins only after it has ended.
    /// </summary>
    private Motion? hop;

    public EventEntryButton(GameApp app, EventEntry entry)
        : base(app.Ui.Art, new Column(Gap.None) { Width = 204, Padding = new(Gap.Tiny, 0, Gap.Tiny, Gap.Small) })
    {
        var ui = app.Ui;
        Name = entry.Name;
        // This node keeps its place in the column while the disc inside it hops, so the caption
        // below stays still.
        var discPlace = Inside.Add(new Node { Size = new(DiscSize) });
        var disc = discPlace.Add(new Node { Size = new(DiscSize), Anchor = new(0.5f) });
        var picture = disc.Add(new Sprite(ui.Art[entry.Picture]) { Size = disc.Size, Anchor = new(0.5f) });
        var darkCover = disc.Add(new Sprite(picture.Picture) { Size = disc.Size, Anchor = new(0.5f), Tint = Colour.Of("#2a0a3090") });
        darkCover.Add(ui.Picture("ui/Lock", 84)).Anchor = new(0.5f);
        var notificationIcon = disc.Add(new Badge(ui, 52) { Place = new(-22, 24) });
        caption = Inside.Add(ui.Heading("", CaptionSize));

        var buttonText = entry.ButtonText is null ? null : disc.Add(ui.Heading("", TypeSize.Tiny, Theme.Green));
        if (buttonText is not null)
        {
            buttonText.Place = new(80, 138);
            buttonText.SingleLineWidth = 170;
        }

        Pressed += () => app.Try($"The entry {Name}", entry.Open);
        ui.Follow(this, () =>
        {
            var state = app.Try($"The entry {Name}", entry.State);
            IsVisible = state is not null;
            if (state is not { } now) return;
            notificationIcon.Count = now.Count;
            notificationIcon.HasExclamationMark = now.CanCollect;
            darkCover.IsVisible = now.IsLocked;
            // A locked entry shows its state's caption instead of its title, if it has one.
            caption.Words = now is { IsLocked: true, Caption: { } unlockLevel } ? unlockLevel : ui.Translate(entry.Title);
            buttonText?.Words = ui.Texts[entry.ButtonText!.Invoke()];
            // The two moves cancel out (-22, then +22), so the disc ends where it began. With the
            // wait, a hop takes 0.16 + 0.2 + 2.64 = 3 seconds.
            var isHopping = hop is { IsRunning: true };
            if (notificationIcon.IsVisible && IsOnStage && !isHopping)
                hop = disc.Begin().MoveBy(0, -22, 0.16, AutoEase.QuadOut).Then().MoveBy(0, 22, 0.2, AutoEase.QuadIn).Then().Wait(2.64);
        });
    }

    /// <summary>Gives the names of all entries the same font size.</summary>
    public static void ShareFontSize(Ui ui, Node holder, IEnumerable<EventEntryButton> buttons) =>
        ui.ShareFontSize(holder, [.. buttons.Select(button => button.caption)], CaptionSize);
}
