using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// The small, dark pieces that tools are made of. Each is told where its value comes from, and shows it anew at every
/// <see cref="Refresh"/>: so a panel keeps nothing of its own, and can't get out of step.
/// </summary>
public sealed partial class Bench
{
    public const float Small = 20;
    public const float Usual = 22;
    public const float Large = 28;

    /// <summary>The height of whatever can be pressed.</summary>
    public const float Target = 44;

    public Ui Ui { get; }

    /// <summary>By how much its panels are enlarged. Hints and toasts follow.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>When a field that needs Enter was left without it.</summary>
    public double GaveUpAt { get; internal set; } = double.NegativeInfinity;

    private readonly List<(Node Node, Action Show)> followers = [];
    private readonly BenchFrames frames;

    public Bench(Ui ui, Life life)
    {
        Ui = ui;
        frames = new(ui.FlightLayer);
        ui.Input.Pointed += Hover;
        life.AtEnd(() => ui.Input.Pointed -= Hover);
    }

    /// <summary>Has a node show something now, and at every refresh for as long as it lives.</summary>
    public T Follow<T>(T node, Action<T> show) where T : Node
    {
        followers.Add((node, () => show(node)));
        show(node);
        return node;
    }

    public void Refresh()
    {
        followers.RemoveAll(follower => follower.Node.Life.HasEnded);
        // What holds others comes before them, and may take them away.
        foreach (var (node, show) in followers.ToArray())
            if (!node.Life.HasEnded) show();
        frames.Glide();
    }

    /// <summary>A column that is filled anew whenever <paramref name="shape"/> answers something else.</summary>
    public Column Live(Func<object?> shape, Func<IEnumerable<Node?>> fill)
    {
        object? shown = this;
        return Follow(Stack(), column =>
        {
            var now = shape();
            if (Equals(now, shown)) return;
            shown = now;
            column.Refill(fill());
        });
    }

    /// <summary>A page that is made anew, and shown from its top, whenever <paramref name="key"/> answers something else.</summary>
    public ScrollView Scrolling(float width, float height, Func<object> key, Func<Node> make)
    {
        ScrollView? view = null;
        return view = new(Live(key, () =>
        {
            view?.Offset = 0;
            return [make()];
        }))
        { Size = new(width, height) };
    }

    /// <summary>Has a figure glide to its new value whenever that changes.</summary>
    public T Gliding<T>(T node, Func<float> get, Action<float> show, float? from = null) where T : Node
    {
        var shown = from ?? get();
        var goal = from ?? get();
        var glide = (Motion?)null;
        show(shown);
        return Follow(node, _ =>
        {
            if (goal == (goal = get())) return;
            var start = shown;
            glide?.Stop();
            glide = Ui.Stage.Clocks.Real.Change(0.2, t => show(shown = float.Lerp(start, goal, (float)t)), life: node.Life);
        });
    }

    public T When<T>(Func<bool> isShown, T node) where T : Node => Follow(node, _ => node.IsVisible = isShown());

    public Column Stack(params IEnumerable<Node?> lines) => new(10, lines) { Align = Align.Left, Gravity = Gravity.Top, FillsWidth = true };

    public Row Line(params IEnumerable<Node?> cells) => new(Gap.Tiny, cells) { Align = Align.Left, FillsWidth = true };

    public Row Grid(params IEnumerable<Node?> cells) => new(6, cells) { Align = Align.Left, FillsWidth = true, Wraps = true };

    /// <summary>What a value is, and at the right end the pieces that set it.</summary>
    public Row Setting(Words what, params IEnumerable<Node?> cells) => Line([Filling(Say(what)), .. cells]);

    /// <summary>A piece with its caption above it.</summary>
    public Column Captioned(Words what, Node piece) => new(4, Caption(what), piece) { Align = Align.Left, FillsWidth = true };

    public Row Heading(string icon, Words title, params IEnumerable<Node?> cells) =>
        Line([Icon(icon, 32), Filling(Say(title, 24)), .. cells]);

    public Row Card(params IEnumerable<Node?> cells) =>
        new(Gap.Tiny, cells) { Align = Align.Left, FillsWidth = true, Ground = Art("Card"), Padding = new(10, 8) };

    /// <summary>A card that explains.</summary>
    public Row Note(Words words) => Card(Icon("Info", 28), Filling(Prose(words)));

    public Node Rule() => new Row(0) { FillsWidth = true, Height = 2, Fill = Colour.Of("#00000040") };

    public Label Say(Words words, float size = Usual, Colour? ink = null) =>
        new(Ui.Stage.Lettering, words, size) { Colour = ink ?? BenchInk.Text, Align = Align.Left, Wraps = false, SmallestShare = 0.8f };

    public Label Say(Func<Words> words, float size = Usual, Colour? ink = null) =>
        Follow(Say("", size, ink), label => label.Words = words());

    public Label Caption(Words words) => Say(words, Small, BenchInk.Quiet);

    public Label Prose(Words words, Colour? ink = null) =>
        new(Ui.Stage.Lettering, words, Small) { Colour = ink ?? BenchInk.Quiet, Align = Align.Left };

    public Picture Art(string name) => Ui.Art[$"editor/{name}"];

    public Sprite Icon(string name, float size = 30) => new(Art($"Icon{name}")) { Size = new(size) };

    /// <summary>Any picture of the game, in a square.</summary>
    public Node Picture(string name, float size, float turn = 0)
    {
        var sprite = new Sprite(Ui.Art[name]) { Anchor = new(0.5f), Turn = turn };
        sprite.Size *= size / Math.Max(sprite.Width, sprite.Height);
        var holder = new Node { Size = new(size) };
        holder.Add(sprite);
        return holder;
    }

    public static T Filling<T>(T node) where T : Node
    {
        node.FillsWidth = true;
        return node;
    }

    /// <summary>Puts a node that is not laid out by anything at its upper left corner.</summary>
    public static T At<T>(float x, float y, T node) where T : Node
    {
        node.Pivot = default;
        node.Place = new(x, y);
        return node;
    }
}
