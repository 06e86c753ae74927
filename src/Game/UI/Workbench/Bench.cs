using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// The small, dark controls of the level editor and the testers' panels. Each reads its value through a callback at every <see
/// cref="Refresh"/>, so it can't show anything out of date.
/// </summary>
public sealed partial class Bench
{
    // The sizes of letters.
    public const float Small = 20;
    public const float Usual = 22;
    public const float Large = 28;

    /// <summary>The height of whatever can be pressed.</summary>
    public const float Target = 44;

    public Ui Ui { get; }

    /// <summary>The factor by which the panels are enlarged. Hints and toasts use it too.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>The time at which the player last discarded a typed value by leaving its field without Enter.</summary>
    public double LeftWithoutEnterAt { get; internal set; } = double.NegativeInfinity;

    private readonly List<(Node Node, Action Show)> followers = [];
    private readonly BenchFrames goldFrame;

    public Bench(Ui ui, Life life)
    {
        Ui = ui;
        goldFrame = new(ui.FlightLayer);
        ui.Input.Pointed += Hover;
        life.AtEnd(() => ui.Input.Pointed -= Hover);
    }

    /// <summary>Calls <paramref name="show"/> now, and at every refresh for as long as the node lives.</summary>
    public T Follow<T>(T node, Action<T> show) where T : Node
    {
        followers.Add((node, () => show(node)));
        show(node);
        return node;
    }

    public void Refresh()
    {
        followers.RemoveAll(follower => follower.Node.Life.HasEnded);
        // A container comes before its content, and may remove it.
        foreach (var (node, show) in followers.ToArray())
            if (!node.Life.HasEnded) show();
        goldFrame.Glide();
    }

    /// <summary>A column that is filled again whenever <paramref name="shape"/> returns something else.</summary>
    public Column Live(Func<object?> shape, Func<IEnumerable<Node?>> fill)
    {
        // A start value that no shape equals, so the column is filled at once.
        object? shown = this;
        return Follow(Stack(), column =>
        {
            var now = shape();
            if (Equals(now, shown)) return;
            shown = now;
            column.Refill(fill());
        });
    }

    /// <summary>A page that is made again, and shown from its top, whenever <paramref name="key"/> returns something else.</summary>
    public ScrollView Scrolling(float width, float height, Func<object> key, Func<Node> make)
    {
        ScrollView? view = null;
        var content = Live(key, () =>
        {
            view?.Offset = 0;
            return [make()];
        });
        view = new(content) { Size = new(width, height) };
        return view;
    }

    /// <summary>Animates a number to its new value whenever it changes.</summary>
    /// <param name="from">The number to start from. By default, the current one, so that nothing moves at first.</param>
    public T Gliding<T>(T node, Func<float> get, Action<float> show, float? from = null) where T : Node
    {
        var shown = from ?? get();
        var goal = shown;
        Motion? glide = null;
        show(shown);
        return Follow(node, _ =>
        {
            var newGoal = get();
            if (newGoal == goal) return;
            goal = newGoal;
            var start = shown;
            glide?.Stop();
            glide = Ui.Stage.Clocks.Real.Change(0.2, t =>
            {
                shown = float.Lerp(start, goal, (float)t);
                show(shown);
            }, life: node.Life);
        });
    }

    public T When<T>(Func<bool> isShown, T node) where T : Node => Follow(node, _ => node.IsVisible = isShown());

    public Column Stack(params IEnumerable<Node?> lines) => new(10, lines) { Align = Align.Left, Gravity = Gravity.Top, FillsWidth = true };

    public Row Line(params IEnumerable<Node?> cells) => new(Gap.Tiny, cells) { Align = Align.Left, FillsWidth = true };

    public Row Grid(params IEnumerable<Node?> cells) => new(6, cells) { Align = Align.Left, FillsWidth = true, Wraps = true };

    /// <summary>The name of a value, and at the right end the controls that set it.</summary>
    public Row Setting(Words what, params IEnumerable<Node?> cells) => Line([Filling(Say(what)), .. cells]);

    /// <summary>A control with its caption above it.</summary>
    public Column Captioned(Words what, Node piece) => new(4, Caption(what), piece) { Align = Align.Left, FillsWidth = true };

    public Row Heading(string icon, Words title, params IEnumerable<Node?> cells) =>
        Line([Icon(icon, 32), Filling(Say(title, 24)), .. cells]);

    public Row Card(params IEnumerable<Node?> cells) =>
        new(Gap.Tiny, cells) { Align = Align.Left, FillsWidth = true, Ground = Art("Card"), Padding = new(10, 8) };

    /// <summary>A card with an explanation.</summary>
    public Row Note(Words words) => Card(Icon("Info", 28), Filling(Prose(words)));

    /// <summary>A thin line between two parts of a panel.</summary>
    public Node Rule() => new Row(Gap.None) { FillsWidth = true, Height = 2, Fill = Colour.Of("#00000040") };

    /// <summary>A text on a single line.</summary>
    public Label Say(Words words, float size = Usual, Colour? ink = null) =>
        new(Ui.Stage.Lettering, words, size) { Colour = ink ?? BenchInk.Text, Align = Align.Left, Wraps = false, MinFontScale = 0.8f };

    public Label Say(Func<Words> words, float size = Usual, Colour? ink = null) =>
        Follow(Say("", size, ink), label => label.Words = words());

    public Label Caption(Words words) => Say(words, Small, BenchInk.Quiet);

    /// <summary>A small text of any length.</summary>
    public Label Prose(Words words, Colour? ink = null) =>
        new(Ui.Stage.Lettering, words, Small) { Colour = ink ?? BenchInk.Quiet, Align = Align.Left };

    public Picture Art(string name) => Ui.Art[$"editor/{name}"];

    public Sprite Icon(string name, float size = 30) => new(Art($"Icon{name}")) { Size = new(size) };

    /// <summary>Any picture of the game, fitted into a square.</summary>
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

    /// <summary>Places a node by its upper left corner. Only for nodes outside columns and rows.</summary>
    public static T At<T>(float x, float y, T node) where T : Node
    {
        node.Pivot = Node.TopLeft;
        node.Place = new(x, y);
        return node;
    }
}
