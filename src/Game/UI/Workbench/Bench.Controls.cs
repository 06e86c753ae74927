using System.Globalization;
using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

// What can be pressed, ticked and dragged.
public sealed partial class Bench
{
    /// <summary>Stands for the typing or dragging that is setting a value right now, so that all its steps can count as one.</summary>
    public object? Gesture { get; private set; }

    public BenchButton Button(Words words, string? icon, Action press, string face = "Button")
    {
        var label = Say(words);
        if (face is "ButtonGreen" or "ButtonBlue" or "ButtonRed")
        {
            label.Outline = BenchInk.Ground.Fade(0.7f);
            label.OutlineWidth = 2.5f;
        }
        var inside = new Row(Gap.Tiny, icon is null ? null : Icon(icon), label) { Padding = new(Gap.Small, 0), Height = Target + 2 };
        return Pressing(new(this, face, inside), press);
    }

    /// <summary>A button with nothing but a sign on it.</summary>
    /// <param name="isOn">It is pink while this is so.</param>
    public BenchButton Tool(string icon, Words name, Action press, Func<bool>? isOn = null, string face = "Button")
    {
        var button = new BenchButton(this, face, new Row(0, Icon(icon)) { Size = new(Target + 2) }) { Name = name, Hint = () => name };
        return Pressing(isOn is null ? button : Follow(button, _ => button.Look = isOn() ? "ButtonChosen" : face), press);
    }

    /// <summary>The small cross that takes a row away.</summary>
    public BenchButton Cross(Words name, Action press)
    {
        var sign = Icon("Close", 22);
        sign.Opacity = 0.6f;
        return Pressing(new(this, null, new Row(0, sign) { Size = new(30, Target) }) { Name = name, Hint = () => name }, press);
    }

    /// <summary>One of several things to choose from.</summary>
    /// <param name="figure">Stands in its lower right corner.</param>
    public BenchButton Cell(Node content, Words name, Vector2 size, Action press, Func<bool>? isChosen = null, string figure = "")
    {
        var cell = new BenchButton(this, "Cell", new Row(0, content) { Size = size }) { Name = name, Hint = () => name };
        if (figure != "")
        {
            cell.Inside.Add(new Label(Ui.Stage.Lettering, figure, Small)
            {
                Floats = true,
                Anchor = Vector2.One,
                Pivot = Vector2.One,
                X = -5,
                Outline = BenchInk.Ground,
                OutlineWidth = 3,
            });
        }
        return Pressing(isChosen is null ? cell : Follow(cell, frames.Following(isChosen)), press);
    }

    public BenchButton Tab(Words words, Action press, Func<bool> isOn)
    {
        var label = Say(words);
        var tab = new BenchButton(this, "Tab", new Row(0, label) { Height = 48 }) { FillsWidth = true };
        Follow(tab, _ => (tab.Look, label.Colour) = isOn() ? ("TabChosen", BenchInk.Text) : ("Tab", BenchInk.Quiet));
        return Pressing(tab, press);
    }

    /// <param name="picture">With one, it stands first and the box last.</param>
    public BenchButton Tick(Words words, Func<bool> get, Action<bool> set, Node? picture = null)
    {
        var box = Follow(new Sprite(Art("TickOff")), box => box.Picture = Art(get() ? "TickOn" : "TickOff"));
        var inside = Line(picture ?? box, Filling(Say(words)), picture is null ? null : box);
        inside.Height = Target - 4;
        return Pressing(new(this, null, inside) { FillsWidth = true }, () => set(!get()));
    }

    /// <summary>Shows what is chosen; a press unfolds all that could be.</summary>
    /// <param name="foot">Stands below the choices, and is handed the way to close them.</param>
    public BenchButton Menu<T>(
        Words name, Func<IEnumerable<T>> all, Func<T, Choice> show, Func<T> get, Action<T> set, Func<Action, Node>? foot = null)
    {
        var inside = new Row(Gap.Tiny) { Align = Align.Left, Padding = new(14, 0, 38, 0), Height = Target };
        var menu = new BenchButton(this, "DropDown", inside) { Name = name, FillsWidth = true };
        string? shown = null;
        Follow(menu, _ =>
        {
            var choice = show(get());
            if (shown == (shown = choice.Words + choice.Icon)) return;
            inside.Refill(choice.Icon is null ? null : Picture(choice.Icon, 28), Filling(Say(choice.Words)));
        });
        return Pressing(menu, () =>
        {
            var choices = all().Select(one => (show(one), Equals(one, get()), (Action)(() => Do(() => set(one)))));
            Ui.Open(new BenchMenu(this, menu, [.. choices], foot));
        });
    }

    /// <summary>A field for a whole number. What is none, or is out of range, changes nothing and is answered by a sentence.</summary>
    /// <param name="waits">It acts on Enter or when it is left, and not at every figure that is typed.</param>
    public BenchField Number(Words name, Func<int> get, Action<int> set, int least, int most, float width = 72, bool waits = false)
    {
        var field = new BenchField(this, name, width, isFigure: true)
        {
            Waits = waits,
            Read = () => get() is var figure && figure == 0 && least > 0 ? "" : figure.ToString(CultureInfo.InvariantCulture),
            Write = text => set(int.Parse(text, CultureInfo.InvariantCulture)),
            Refuse = text => int.TryParse(text, CultureInfo.InvariantCulture, out var number) && number >= least && number <= most
                ? null
                : Ui.Texts["Bench/NoFigure", ("what", name), ("text", text), ("least", least), ("most", most)],
        };
        return Follow(field, _ => field.Show());
    }

    /// <summary>The same, but a number out of range counts as the nearest one within it.</summary>
    public BenchField Clamping(Words name, Func<int> get, Action<int> set, int least, int most, float width)
    {
        var field = Number(name, get, figure => set(Math.Clamp(figure, least, most)), least, most, width);
        var refuse = field.Refuse;
        field.Refuse = text => int.TryParse(text, CultureInfo.InvariantCulture, out _) ? null : refuse(text);
        return field;
    }

    /// <summary>A field for a whole number between a button for less and one for more.</summary>
    public Row Stepper(Words name, Func<int> get, Action<int> set, int least, int most, int step = 1) => new(4,
        Tool("Less", Ui.Texts["Bench/Less", ("what", name)], () => set(Math.Clamp(get() - step, least, most))),
        Number(name, get, set, least, most),
        Tool("Add", Ui.Texts["Bench/More", ("what", name)], () => set(Math.Clamp(get() + step, least, most))));

    public BenchField Text(Words name, Func<string> get, Action<string> set, float width, string hint = "") =>
        Follow(new BenchField(this, name, width, isFigure: false, hint) { Read = get, Write = set }, field => field.Show());

    public BenchSlider Slider(Words name, Func<int> get, Action<int> set, int least, int most, float width, Colour? colour = null)
    {
        var slider = new BenchSlider(Ui.Stage, width, colour ?? Colour.Of("#b98cff")) { Name = name };
        slider.Moved += share => Do(() => set((int)MathF.Round(float.Lerp(least, most, share))), slider.Drag);
        return Follow(slider, _ => slider.Show((float)(get() - least) / (most - least)));
    }

    /// <summary>Does something for the hand, and shows what has come of it.</summary>
    public void Do(Action act, object? gesture = null)
    {
        var outer = Gesture;
        Gesture = gesture;
        act();
        Gesture = outer;
        Refresh();
    }

    public BenchButton Pressing(BenchButton button, Action press)
    {
        button.Pressed += () => Do(press);
        return button;
    }
}
