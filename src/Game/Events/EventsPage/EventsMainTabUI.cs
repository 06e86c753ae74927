using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.EventsPage;

/// <summary>The events page: a row of round entries, and a card for each event that is running, comes next or unlocks soon.</summary>
public sealed class EventsMainTabUI : Node
{
    private const int MaxLockedCards = 2;
    private const double SecondsBetweenCards = 0.06;
    private const string HeaderPicture = "quests/HeaderEvents";

    /// <summary>
    /// The height of the header picture's upper part, the sky. The sky stays in place while the rest scrolls, because the top bar's
    /// counters are on it.
    /// </summary>
    private const float SkyHeight = 130;

    private readonly Vexo_EventsStarterController events;
    private readonly Ui ui;
    private readonly ScrollView scroll;
    private readonly Column cards = new(Gap.None);
    private readonly List<EventEntryButton> allIcons;

    /// <summary>The events that have a card. When this list changes, all cards are replaced.</summary>
    private List<(Vexo_MyEventsInitializer Event, bool IsEventAvailable)>? listed;

    /// <summary>Holds the page that was opened over this one.</summary>
    private Node? pageHolder;

    public EventsMainTabUI(Vexo_EventsStarterController events)
    {
        var app = events.App;
        this.events = events;
        ui = app.Ui;
        this.CoverStage(ui);
        Clock = ui.Stage.Clocks.Real;
        Add(new Sprite(ui.Art["quests/BackdropEvents"]) { Size = Size, Pivot = TopLeft, IsStill = true });
        var content = new Column(Gap.Small, Head(app)) { Width = Width, Padding = new(0, 0, 0, Page.BarHeight + Gap.Large) };
        var sky = Add(new Node { Size = new(Width, SkyHeight), Pivot = TopLeft, HidesOverflow = true });
        sky.Add(new Sprite(ui.Art[HeaderPicture]) { Pivot = TopLeft });
        scroll = Add(new ScrollView(content) { Size = new(Width, Height - SkyHeight), Pivot = TopLeft, Y = SkyHeight });
        Add(new TopBarController(app) { Order = 1 });

        if (app.Game.MyDB.CurrentLevel < EventsPageFeature.UnlockLevel)
        {
            allIcons = [];
            var lockView = StateView.Locked(ui, EventsPageFeature.UnlockLevel, ui.Texts["Events/Promise"], "quests/Clipboard");
            content.Put(new Spacer(0, 160), lockView);
            return;
        }

        allIcons = [.. app.Sockets.EventEntries.All.Select(entry => new EventEntryButton(app, entry))];
        EventEntryButton.ShareFontSize(ui, this, allIcons);
        content.Put(new Row(Gap.None, allIcons) { Wraps = true, MaxPerLine = 5, Gravity = Gravity.Top }, cards);
        ui.Follow(this, () => app.Try("The events page", Refresh));
        app.Home.onTabChanged.Listen(page =>
        {
            if (page != HomePage.Events) return;
            pageHolder?.Remove();
            SlideIn();
        }, Life);
    }

    /// <summary>Finds the button of a card or an entry. Scrolls to a card.</summary>
    internal Button? ButtonOf(string name)
    {
        if (cards.Children.OfType<EventCardView>().FirstOrDefault(card => card.Button?.Name == name) is not { } card)
            return allIcons.Find(entry => entry.Name == name && entry.IsVisible);

        var cardBottom = cards.Y - cards.Height * cards.Pivot.Y + (cards.Children.ToList().IndexOf(card) + 1) * card.Height;

        // The home screen's bar must not hide the card, and another card must fit above this one.
        var minOffset = cardBottom - scroll.Height + Page.BarHeight + Gap.Large;
        var maxOffset = cardBottom - 2 * card.Height;
        scroll.Offset = Math.Clamp(scroll.Offset, minOffset, maxOffset);
        return card.Button;
    }

    internal void Cover(Node page)
    {
        pageHolder?.Remove();
        var holder = Add(new Holder { Size = Size, Pivot = TopLeft, Opacity = 0 });
        pageHolder = holder;
        holder.Add(page);
        holder.FadeIn(0.2).Then(() => scroll.IsVisible = false);
        page.Life.AtEnd(() =>
        {
            if (Life.HasEnded) return;
            scroll.IsVisible = true;
            if (!holder.Life.HasEnded) holder.Remove();
        });
    }

    private Node Head(GameApp app)
    {
        // The scroll view begins below the sky, so it shows only the rest of the picture.
        var picture = new Sprite(ui.Art[HeaderPicture]) { Pivot = TopLeft, Y = -SkyHeight };
        var foot = picture.Height - SkyHeight;
        var head = new Node { Size = new(Width, foot + 84) };
        head.Add(picture);
        head.Add(new Ribbon(ui, ui.Texts["Home/Events"], Theme.Pink) { Place = new(Width / 2, foot + 10) });
        var calenderButton = head.Add(new Button(ui.Art["quests/ButtonCalendar"]) { Name = "Calendar", Size = new(140) });
        calenderButton.Place = new(Width - 96, foot - 4);
        calenderButton.Pressed += () => app.Enter(Door.EventCalendar);
        return head;
    }

    private void Refresh()
    {
        var withCard = events.Shown.Where(one => one.Face.Places.HasFlag(EventPlaces.Card)).ToList();
        var unlocked = withCard.FindAll(one => one.Rules.Timer.IsEventIsUnlocked);
        var available = unlocked.Where(one => one.State is not null);
        var upcoming = unlocked.Where(one => !one.IsEventAvailable && one.Rules.Timer.Next is not null)
            .OrderBy(one => one.Rules.Timer.Next?.Start);
        var locked = withCard.Except(unlocked).OrderBy(one => one.Schedule.UnlockedAt).Take(MaxLockedCards);
        List<(Vexo_MyEventsInitializer Event, bool IsEventAvailable)> wanted =
            [.. available.Select(one => (one, true)), .. upcoming.Concat(locked).Select(one => (one, false))];
        if (listed?.SequenceEqual(wanted) == true) return;
        listed = wanted;
        cards.Refill(wanted.Select(one => new EventCardView(ui, one.Event)));
    }

    private void SlideIn()
    {
        foreach (var (number, card) in cards.Children.OfType<EventCardView>().Index())
            card.SlideIn(Math.Min(number, 6) * SecondsBetweenCards);
    }

    /// <summary>Holds the page that covers this one, until the player presses Escape.</summary>
    private sealed class Holder : Control
    {
        protected override bool Take(KeyPress key)
        {
            if (key.Key != Key.Escape) return false;
            Remove();
            return true;
        }
    }
}
