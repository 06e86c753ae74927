using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The bar at the bottom of the home screen, with the pages that it opens.</summary>
public sealed class TabsHandler : Control
{
    /// <summary>The number of stage units in one unit of <see cref="Layouts"/>.</summary>
    private const float multiplyBecauseOfUI = 87 * 1.925f;

    private const double PageTransitionDuration = 0.35;
    private const double LayoutTime = 0.3;
    private const double SecondsBetweenPresses = 0.5;

    /// <summary>
    /// A row for each page that may be open: the positions of the buttons and, between them, of the borders, measured from the middle.
    /// </summary>
    private static readonly float[][] Layouts =
    [
        [-2.3f, -1.5f, -0.9334f, -0.3667f, 0.2f, 0.7667f, 1.3667f, 1.9334f, 2.5f],
        [-2.5f, -1.9334f, -1.1334f, -0.3334f, 0.2f, 0.7667f, 1.3667f, 1.9334f, 2.5f],
        [-2.5f, -1.9334f, -1.3667f, -0.8f, 0, 0.8f, 1.3667f, 1.9334f, 2.5f],
        [-2.5f, -1.9334f, -1.3667f, -0.7667f, -0.2f, 0.3334f, 1.1334f, 1.9334f, 2.5f],
        [-2.5f, -1.9334f, -1.3667f, -0.7667f, -0.2f, 0.3667f, 0.9334f, 1.5f, 2.3f],
    ];

    public HomePage CurrentTabIndex { get; private set; } = HomePage.Home;

    public event Action<HomePage>? Opened;

    private readonly Ui ui;
    private readonly Node uiScrollSnap;
    private readonly Func<HomePage, Node> make;
    private readonly Dictionary<HomePage, (Node Holder, IsObjectVisible Watcher)> allPagesCanvas = [];
    private readonly List<PageButton> buttons;
    private readonly Node highlight;
    private double nextPressAt;

    /// <param name="uiScrollSnap">The parent of the pages.</param>
    public TabsHandler(GameApp app, Node uiScrollSnap, Func<HomePage, Node> make)
    {
        ui = app.Ui;
        this.uiScrollSnap = uiScrollSnap;
        this.make = make;
        Size = new(Stage.Width, 210);
        Pivot = new(0, 1);
        Y = Stage.Height;
        Clock = ui.Stage.Clocks.Real;
        Add(new Sprite(ui.Art["ui/BottomBar"]) { Pivot = TopLeft });
        highlight = Add(new Sprite(ui.Art["people/PageChosen"]) { Pivot = new(0.5f, 1), Y = Height });
        buttons = [.. Enum.GetValues<HomePage>().Select(page => Add(new PageButton(app, page) { Y = Height / 2 }))];
        foreach (var button in buttons) button.Pressed += () => TabButtonClicked(button.Page);
        GetOrMake(CurrentTabIndex);
        SlideToPosition(isAtOnce: true);
    }

    /// <summary>Handles a press on the bar. A press too soon after another is ignored.</summary>
    public void TabButtonClicked(HomePage page)
    {
        if (Clock.Now >= nextPressAt) OpenTabByButton(page);
    }

    public void OpenTabByButton(HomePage page)
    {
        if (page == CurrentTabIndex) return;
        var oldPage = CurrentTabIndex;
        var distance = Math.Sign(page - CurrentTabIndex) * Stage.Width;
        // Despite their names, one sound is for the next page on either side, and the other for pages further away.
        ui.Stage.Sound(Math.Abs(page - CurrentTabIndex) == 1 ? "TabSwipeLeft" : "TabSwipeRight");
        CurrentTabIndex = page;
        nextPressAt = Clock.Now + SecondsBetweenPresses;
        var shown = GetOrMake(page);
        // The page starts just inside the screen. Outside, it would be hidden for the first frame of the slide.
        shown.X = distance * 0.998f;
        Clock.Run(TurnPage(oldPage, page, distance), Life);
        SlideToPosition(isAtOnce: false);
        Opened?.Invoke(page);
    }

    private IEnumerable<Wait> TurnPage(HomePage oldPage, HomePage page, float distance)
    {
        // The page slides in only when its pictures are ready. The player may choose another page meanwhile.
        yield return ui.Stage.Ready(allPagesCanvas[page].Holder);
        if (oldPage != CurrentTabIndex) Slide(oldPage, -distance);
        if (page == CurrentTabIndex) Slide(page, 0);
    }

    /// <summary>Returns the node that holds a page, and makes that page at the first call.</summary>
    private Node GetOrMake(HomePage page)
    {
        if (allPagesCanvas.TryGetValue(page, out var known)) return known.Holder;
        var holder = uiScrollSnap.Add(new Node { Size = uiScrollSnap.Size, Pivot = TopLeft, HidesOverflow = true });
        holder.Add(make(page));
        allPagesCanvas[page] = (holder, new(ui, holder));
        return holder;
    }

    private void Slide(HomePage page, float x)
    {
        var (holder, watcher) = allPagesCanvas[page];
        watcher.StartCheck();
        holder.MoveTo(x, 0, PageTransitionDuration, AutoEase.ExpoOut).Then(() =>
        {
            watcher.StopCheck();
            watcher.Check();
        });
    }

    private void SlideToPosition(bool isAtOnce)
    {
        float[] row = [.. Layouts[(int)CurrentTabIndex].Select(x => Width / 2 + x * multiplyBecauseOfUI)];
        foreach (var (i, button) in buttons.Index())
        {
            var x = row[2 * i];
            var leftBorder = i == 0 ? 0 : row[2 * i - 1];
            var rightBorder = i == buttons.Count - 1 ? Width : row[2 * i + 1];
            var halfWidth = Math.Min(x - leftBorder, rightBorder - x);
            button.Size = new(2 * halfWidth, Height);
            button.Choose(button.Page == CurrentTabIndex, isAtOnce);
            if (isAtOnce) button.X = x;
            else button.MoveTo(x, button.Y, LayoutTime, AutoEase.Linear);
        }
        if (isAtOnce) highlight.X = row[2 * (int)CurrentTabIndex];
        else highlight.MoveTo(row[2 * (int)CurrentTabIndex], highlight.Y, PageTransitionDuration, AutoEase.ExpoOut);
    }
}
