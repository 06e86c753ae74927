using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>
/// Arranges the side buttons in two columns of nearly equal length. If a button with something to collect is scrolled out of view, the
/// column's arrow shows a mark.
/// </summary>
public sealed class HomeUIButtonsSetter
{
    /// <summary>The number of buttons that a column shows at once. The rest can be scrolled to.</summary>
    public const int Places = 3;

    private const float ColumnWidth = 184;
    private const float Top = 164;
    private const float TopUnderBanner = 300;

    /// <summary>The buttons shown on the left, from top to bottom, including those that are scrolled out of view.</summary>
    public IReadOnlyList<SideButton> Left => leftLayout.Buttons;

    /// <summary>The buttons shown on the right, from top to bottom, including those that are scrolled out of view.</summary>
    public IReadOnlyList<SideButton> Right => rightLayout.Buttons;

    /// <summary>All buttons of the left column, including those that are hidden now.</summary>
    private readonly List<SideButton> lefts = [];

    private readonly List<SideButton> rights = [];
    private readonly Side leftLayout;
    private readonly Side rightLayout;
    private readonly Node banners;

    /// <summary>The parent of the buttons that are hidden now.</summary>
    private readonly Node backstage;

    public HomeUIButtonsSetter(GameApp app, Node leftHolder, Node rightHolder, Node banners)
    {
        leftLayout = new(app.Ui, leftHolder, 0);
        rightLayout = new(app.Ui, rightHolder, Stage.Width - ColumnWidth);
        this.banners = banners;
        backstage = leftHolder.Add(new Node { IsVisible = false });
        foreach (var entry in app.Sockets.SideButtons.All)
        {
            var isBroken = false;
            var button = backstage.Add(new SideButton(app.Ui, entry.Name, entry.Picture, State) { Clock = app.Ui.Stage.Clocks.Real });
            button.Pressed += () => app.Try($"The button {entry.Name}", entry.Open);
            (entry.PrefersRight ? rights : lefts).Add(button);

            // A button whose state throws stays hidden until the next homecoming, so the error is logged only once.
            SideButtonState? State()
            {
                if (isBroken) return null;
                SideButtonState? state = null;
                isBroken = !app.Try($"The button {entry.Name}", () => { state = entry.State(); });
                return state;
            }
        }
        Balance(seconds: 0);
        leftHolder.Begin(app.Ui.Stage.Clocks.Real).Wait(0.5).Then(() => Balance(0.25)).Loop();
    }

    /// <summary>Scrolls to a button and returns it, or null if it isn't shown.</summary>
    public SideButton? Find(string name)
    {
        var button = lefts.Concat(rights).FirstOrDefault(candidate => candidate.Name == name);
        if (button is null) return null;
        button.Refresh();
        Balance(seconds: 0);
        var isShown = leftLayout.Reveal(button) || rightLayout.Reveal(button);
        return isShown ? button : null;
    }

    /// <summary>Scrolls both columns back to the top, after <see cref="Find"/> has scrolled them.</summary>
    public void Rewind()
    {
        leftLayout.Rewind();
        rightLayout.Rewind();
    }

    private void Balance(double seconds)
    {
        // Moves buttons from the end of the longer column, because that moves the fewest others. They stay in their new column.
        var surplus = Shown(lefts).Count - Shown(rights).Count;
        var longer = surplus > 0 ? lefts : rights;
        var shorter = surplus > 0 ? rights : lefts;
        foreach (var button in Shown(longer).TakeLast(Math.Abs(surplus) / 2))
        {
            longer.Remove(button);
            shorter.Add(button);
        }
        foreach (var button in lefts.Concat(rights))
            if (button.State is null && button.Parent != backstage) backstage.Add(button);
        var top = banners.Height > 0 ? TopUnderBanner : Top;
        leftLayout.Show(Shown(lefts), top, seconds);
        rightLayout.Show(Shown(rights), top, seconds);

        static List<SideButton> Shown(List<SideButton> column) => column.FindAll(button => button.State is not null);
    }

    private sealed class Side
    {
        private const float FirstY = 106;

        /// <summary>The distance from one button to the next.</summary>
        private const float Pitch = 204;

        private const float VisibleHeight = Places * Pitch;

        /// <summary>Shows the buttons at a width of 146 instead of 160.</summary>
        private const float ButtonScale = 146 / 160f;

        public List<SideButton> Buttons { get; private set; } = [];

        private bool IsAtEnd => list.Offset > list.End - Gap.Small;

        private readonly ScrollView list;

        /// <summary>Scales all buttons together, because their own animations end at a scale of 1.</summary>
        private readonly Node column;

        private readonly Button moreButton;
        private readonly Badge badge;

        public Side(Ui ui, Node holder, float x)
        {
            list = holder.Add(new ScrollView(new Node { Pivot = Node.TopLeft }) { X = x, SoftEdge = 8, Step = Pitch });
            list.Pivot = Node.TopLeft;
            column = list.Content.Add(new Node { Pivot = Node.TopLeft, Scale = ButtonScale });
            moreButton = holder.Add(new Button(ui.Art["ui/ButtonRound"]) { Name = "More buttons", Size = new(68) });
            moreButton.X = x + ColumnWidth / 2;
            var arrow = moreButton.Content.Add(ui.Picture("ui/Down", 44));
            badge = moreButton.Content.Add(new Badge(ui, 44) { Place = new(30, -26) });
            moreButton.Pressed += () => list.ScrollTo(IsAtEnd ? 0 : Math.Min(list.End, list.Offset + VisibleHeight));
            list.Scrolled += () =>
            {
                arrow.Turn = IsAtEnd ? 180 : 0;
                FadeButtonsOutOfView();
            };
        }

        public void Rewind() => list.ScrollTo(0);

        public void Show(List<SideButton> buttons, float top, double seconds)
        {
            list.Y = top;
            moreButton.Y = top + VisibleHeight + 56;
            moreButton.IsVisible = buttons.Count > Places;
            badge.HasExclamationMark = buttons.Index().Any(row => row.Item.State is { CanCollect: true } && !IsInView(row.Index));
            if (buttons.SequenceEqual(Buttons)) return;
            Buttons = buttons;
            // Both heights include the same gap. So a list that is scrolled to its end shows whole buttons.
            list.Content.Size = new(ColumnWidth, buttons.Count * Pitch + Gap.Medium);
            list.Size = new(ColumnWidth, Math.Min(list.Content.Height, VisibleHeight + Gap.Medium));
            foreach (var (place, button) in buttons.Index())
            {
                var at = new Vector2(ColumnWidth / 2, FirstY + place * Pitch) / ButtonScale;
                if (button.Parent != column)
                {
                    column.Add(button).Place = at;
                    button.Scale = seconds > 0 ? 0 : 1;
                    if (seconds > 0) button.Grow(1, seconds, AutoEase.BackOut);
                }
                button.MoveTo(at.X, at.Y, seconds, AutoEase.QuadOut);
            }
            FadeButtonsOutOfView();
        }

        public bool Reveal(SideButton button)
        {
            var place = Buttons.IndexOf(button);
            if (place < 0) return false;
            var nearestOffset = Math.Clamp(list.Offset, (place + 1 - Places) * Pitch, place * Pitch);
            if (nearestOffset != list.Offset) list.ScrollTo(nearestOffset);
            return true;
        }

        /// <summary>
        /// Fades the buttons that are scrolled away. The list leaves some room for the visible ones to bounce, and the edges of the others
        /// would show there.
        /// </summary>
        private void FadeButtonsOutOfView()
        {
            foreach (var (place, button) in Buttons.Index())
            {
                // A button disappears when half of it is hidden. It stays slightly opaque, because the driver finds only what is drawn.
                button.Opacity = Math.Clamp(1 - 2 * HiddenHeight(place) / Pitch, 0.01f, 1);
            }
        }

        private bool IsInView(int place) => HiddenHeight(place) <= Pitch / 2;

        /// <summary>The part of a button's height that is scrolled out of view. 0 or less while the whole button shows.</summary>
        private float HiddenHeight(int place) =>
            Math.Max(list.Offset - place * Pitch, (place + 1) * Pitch - list.Offset - VisibleHeight);
    }
}
