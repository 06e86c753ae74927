using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// A page that fills the surface: a picture at the top, a ribbon, perhaps tabs or a countdown, and the content below. The home screen shows
/// it directly, and <see cref="FullPage"/> opens it over everything.
/// </summary>
public class Page : Node
{
    /// <summary>The height that the lower bar of the home screen covers.</summary>
    public const float BarHeight = 212;

    private const float SeamHeight = 26;

    /// <summary>Raised when the player has chosen another tab.</summary>
    public event Action<int>? TabOpened;

    /// <summary>Holds the picture at the top. You can add nodes to it, and change its height.</summary>
    public Node Head { get; }

    /// <summary>Everything below the head. A well or a list in it takes the height that the other nodes leave.</summary>
    public Column Content { get; }

    /// <summary>The ribbon with the title. Null without a title.</summary>
    public Ribbon? Ribbon { get; }

    public Tabs? Tabs { get; private set; }

    public Theme Theme { get; }

    /// <summary>The height that is left free at the bottom: <see cref="BarHeight"/> on the home screen.</summary>
    public float Foot { get => whole.Padding.Bottom; set => whole.Padding = new(0, 0, 0, value); }

    /// <summary>The tab that is shown.</summary>
    public int Tab
    {
        get => Tabs?.Chosen ?? 0;
        set
        {
            if (Tabs is null) return;
            Tabs.Chosen = value;
            var shown = tabs[value].Value;
            foreach (var tab in tabs.Where(tab => tab.IsValueCreated)) tab.Value.IsVisible = tab.Value == shown;
        }
    }

    protected Ui Ui { get; }

    private readonly Column whole;
    /// <summary>The strip between the head and the content.</summary>
    private readonly Node seam;
    private readonly Row band;
    private List<Lazy<Node>> tabs = [];

    /// <param name="head">The picture at the top, as wide as the surface. Without one, the head has the theme's colour.</param>
    public Page(Ui ui, Words title, Theme? theme = null, string? head = null)
    {
        Ui = ui;
        Theme = theme ?? Theme.Pink;
        Size = new(Stage.Width, Stage.Height);
        Pivot = TopLeft;

        whole = Add(new Column(Gap.None) { Size = Size, Pivot = TopLeft, Fill = Colour.Of("#fff4e2"), Gravity = Gravity.Top });
        Head = whole.Add(new Node { Size = new(Width, head is null ? 200 : ui.Art[head].Height), HidesOverflow = true });
        // The panel is larger than the head, so that its round corners are cut off.
        Head.Add<Node>(head is null
            ? new Panel(ui.Art[Theme.Well]) { Size = new(Width + 120, 900), Place = new(-60), Pivot = TopLeft }
            : new Sprite(ui.Art[head]) { Pivot = TopLeft });

        seam = whole.Add(new Node { Size = new(Width, SeamHeight) });
        band = seam.Add(new Row(Gap.None)
        {
            Size = new(Width + 8, SeamHeight - 4),
            Anchor = new(0.5f),
            Fill = Colour.Of("#e09c5c"),
            Border = Ink.Cocoa,
        });

        Content = whole.Add(new Column(Gap.Small)
        {
            FillsWidth = true,
            FillsHeight = true,
            Gravity = Gravity.Top,
            Padding = new(Gap.Small, 20),
        });
        if (title.ToString().Length > 0) Ribbon = Add(new Ribbon(ui, title, Theme) { Place = new(Width / 2, 88) });
    }

    /// <summary>Puts a picture behind everything, instead of the plain colour.</summary>
    public void SetBackdrop(string picture)
    {
        whole.Fill = Colour.None;
        band.Fill = Colour.Of("#ffc83c");
        Add(new Sprite(Ui.Art[picture]) { Size = Size, Pivot = TopLeft, Order = -1 });
    }

    /// <summary>Moves the ribbon to the head's lower edge, where it covers less of the picture.</summary>
    public void HangRibbon()
    {
        if (Ribbon is not null) PutOnSeam(Ribbon);
    }

    /// <summary>Starts the head's picture a little too large, and shrinks it to its size.</summary>
    public void SettleHead(double seconds)
    {
        var picture = Head.Children[0];
        picture.Pivot = new(0.5f);
        picture.Place = picture.Size / 2;
        picture.Scale = 1.06f;
        picture.Shrink(1, seconds, AutoEase.QuadOut);
    }

    /// <summary>Puts a node, usually a <see cref="CountdownChip"/>, on the head's lower edge.</summary>
    public T PutOnSeam<T>(T node) where T : Node
    {
        seam.Add(node).Anchor = new(0.5f);
        node.Place = default;
        var overhang = node.Height / 2 + (node is Ribbon ? Gap.Medium : 0);
        Content.Padding = Content.Padding with { Top = Math.Max(Content.Padding.Top, overhang) };
        return node;
    }

    /// <summary>
    /// Puts tabs on the head's lower edge. The node of a tab is made when the tab is first opened, and added to the end of the content.
    /// </summary>
    public void SetTabs(params IReadOnlyList<(Words Name, Func<Node> Make)> all) => SetTabs(first: 0, all);

    /// <inheritdoc cref="SetTabs(IReadOnlyList{ValueTuple{Words, Func{Node}}})"/>
    /// <param name="first">The number of the tab that is open at first.</param>
    public void SetTabs(int first, params IReadOnlyList<(Words Name, Func<Node> Make)> all)
    {
        Tabs?.Remove();
        foreach (var tab in tabs.Where(tab => tab.IsValueCreated)) tab.Value.Remove();
        tabs = [.. all.Select(tab => new Lazy<Node>(() => Content.Add(tab.Make())))];
        Tabs = seam.Add(new Tabs(Ui.Stage, Width - 2 * Gap.Small, [.. all.Select(tab => tab.Name)])
        {
            Anchor = new(0.5f, 0),
            Pivot = new(0.5f, 1),
            Overlap = SeamHeight + 1,
        });
        Tabs.Opened += Open;
        Tab = first;
    }

    private void Open(int number)
    {
        Tab = number;
        var shown = tabs[number].Value;
        shown.Opacity = 0;
        shown.FadeIn(0.15, AutoEase.QuadOut);
        TabOpened?.Invoke(number);
    }
}
