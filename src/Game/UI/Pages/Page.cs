using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// What fills the whole surface: a picture as its head, a ribbon, perhaps a clock or tabs, and a column that takes the rest. It is
/// a page of the home screen as it is, and opens over everything as a <see cref="FullPage"/>.
/// </summary>
public class Page : Node
{
    /// <summary>What the home's lower bar covers of a page.</summary>
    public const float BarHeight = 212;

    private const float SeamHeight = 26;

    /// <summary>The player has chosen another tab.</summary>
    public event Action<int>? TabOpened;

    /// <summary>Holds the head's picture; more can be added at places of its own. Its height may be changed.</summary>
    public Node Head { get; }

    /// <summary>All below the head. A well or a list takes what the others leave.</summary>
    public Column Content { get; }

    /// <summary>Null without a title.</summary>
    public Ribbon? Ribbon { get; }

    public Tabs? Tabs { get; private set; }

    public Theme Theme { get; }

    /// <summary>So much is left free at the bottom: <see cref="BarHeight"/> on the home screen.</summary>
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
    private readonly Node seam;
    private readonly Row band;
    private List<Lazy<Node>> tabs = [];

    /// <param name="head">The picture at the top, as wide as the surface; without one the head has the theme's colour.</param>
    public Page(Ui ui, Words title, Theme? theme = null, string? head = null)
    {
        Ui = ui;
        Theme = theme ?? Theme.Pink;
        Size = new(Stage.Width, Stage.Height);
        Pivot = default;
        whole = Add(new Column(0) { Size = Size, Pivot = default, Fill = Colour.Of("#fff4e2"), Gravity = Gravity.Top });
        Head = whole.Add(new Node { Size = new(Width, head is null ? 200 : ui.Art[head].Height), Clips = true });
        // The middle of a well, without its round corners.
        Head.Add<Node>(head is null
            ? new Panel(ui.Art[Theme.Well]) { Size = new(Width + 120, 900), Place = new(-60), Pivot = default }
            : new Sprite(ui.Art[head]) { Pivot = default });
        seam = whole.Add(new Node { Size = new(Width, SeamHeight) });
        band = seam.Add(new Row(0)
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

    /// <summary>A picture behind everything, in place of the paper.</summary>
    public void SetBackdrop(string picture)
    {
        whole.Fill = Colour.None;
        band.Fill = Colour.Of("#ffc83c");
        Add(new Sprite(Ui.Art[picture]) { Size = Size, Pivot = default, Order = -1 });
    }

    /// <summary>Hangs the ribbon over the head's lower edge, for a head whose picture wants to be seen whole.</summary>
    public void HangRibbon()
    {
        if (Ribbon is not null) OnSeam(Ribbon);
    }

    /// <summary>The head's picture comes in a little too large, and settles.</summary>
    public void SettleHead(double seconds)
    {
        var picture = Head.Children[0];
        picture.Pivot = new(0.5f);
        picture.Place = picture.Size / 2;
        picture.Scale = 1.06f;
        picture.Shrink(1, seconds, AutoEase.QuadOut);
    }

    /// <summary>Puts something, mostly a <see cref="CountdownChip"/>, on the head's lower edge.</summary>
    public T OnSeam<T>(T node) where T : Node
    {
        seam.Add(node).Anchor = new(0.5f);
        node.Place = default;
        Content.Padding = Content.Padding with { Top = Math.Max(Content.Padding.Top, node.Height / 2 + (node is Ribbon ? Gap.Medium : 0)) };
        return node;
    }

    /// <summary>Stands tabs on the head's lower edge. A tab's node is made when first opened, and comes last in the content.</summary>
    public void SetTabs(params IReadOnlyList<(Words Name, Func<Node> Make)> all) => SetTabs(0, all);

    /// <inheritdoc cref="SetTabs(IReadOnlyList{ValueTuple{Words, Func{Node}}})"/>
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
