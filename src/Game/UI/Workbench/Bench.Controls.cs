using System.Globalization;
using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

// Everything that can be pressed, ticked, dragged or typed in.
public sealed partial class Bench
{
    /// <summary>Identifies the typing or dragging that is changing a value, so that all its steps can be undone as one.</summary>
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

    /// <summary>A button with only an icon.</summary>
    /// <param name="isOn">The button is pink while this returns true.</param>
    public BenchButton Tool(string icon, Words name, Action press, Func<bool>? isOn = null, string face = "Button")
    {
        var inside = new Row(Gap.None, Icon(icon)) { Size = new(Target + 2) };
        var button = new BenchButton(this, face, inside) { Name = name, Hint = () => name };
        if (isOn is not null) Follow(button, _ => button.Look = isOn() ? "ButtonChosen" : face);
        return Pressing(button, press);
    }

    /// <summary>The small cross that removes a row.</summary>
    public BenchButton Cross(Words name, Action press)
    {
        var sign = Icon("Close", 22);
        sign.Opacity = 0.6f;
        var inside = new Row(Gap.None, sign) { Size = new(30, Target) };
        return Pressing(new(this, look: null, inside) { Name = name, Hint = () => name }, press);
    }

    /// <summary>One of several things to choose from.</summary>
    /// <param name="cornerText">A number in the lower right corner.</param>
    public BenchButton Cell(Node content, Words name, Vector2 size, Action press, Func<bool>? isChosen = null, string cornerText = "")
    {
        var cell = new BenchButton(this, "Cell", new Row(Gap.None, content) { Size = size }) { Name = name, Hint = () => name };
        if (cornerText != "")
        {
            cell.Inside.Add(new Label(Ui.Stage.Lettering, cornerText, Small)
            {
                Floats = true,
                Anchor = Vector2.One,
                Pivot = Vector2.One,
                X = -5,
                Outline = BenchInk.Ground,
                OutlineWidth = 3,
            });
        }
        if (isChosen is not null) Follow(cell, goldFrame.Following(isChosen));
        return Pressing(cell, press);
    }

    public BenchButton Tab(Words words, Action press, Func<bool> isOn)
    {
        var label = Say(words);
        var tab = new BenchButton(this, "Tab", new Row(Gap.None, label) { Height = 48 }) { FillsWidth = true };
        Follow(tab, _ =>
        {
            var isChosen = isOn();
            tab.Look = isChosen ? "TabChosen" : "Tab";
            label.Colour = isChosen ? BenchInk.Text : BenchInk.Quiet;
        });
        return Pressing(tab, press);
    }

    /// <param name="picture">A picture before the words. With a picture, the box is at the right end.</param>
    public BenchButton Tick(Words words, Func<bool> get, Action<bool> set, Node? picture = null)
    {
        var box = Follow(new Sprite(Art("TickOff")), box => box.Picture = Art(get() ? "TickOn" : "TickOff"));
        var inside = Line(picture ?? box, Filling(Say(words)), picture is null ? null : box);
        inside.Height = Target - 4;
        return Pressing(new(this, look: null, inside) { FillsWidth = true }, () => set(!get()));
    }

    /// <summary>Shows the chosen value. A press opens a list of all values.</summary>
    /// <param name="foot">Makes a node below the list. Its argument closes the list.</param>
    public BenchButton Menu<T>(
        Words name, Func<IEnumerable<T>> all, Func<T, Choice> show, Func<T> get, Action<T> set, Func<Action, Node>? foot = null)
    {
        var inside = new Row(Gap.Tiny) { Align = Align.Left, Padding = new(14, 0, 38, 0), Height = Target };
        var menu = new BenchButton(this, "DropDown", inside) { Name = name, FillsWidth = true };
        string? shownWordsAndIcon = null;
        Follow(menu, _ =>
        {
            var choice = show(get());
            string wordsAndIcon = choice.Words + choice.Icon;
            if (wordsAndIcon == shownWordsAndIcon) return;
            shownWordsAndIcon = wordsAndIcon;
            inside.Refill(choice.Icon is null ? null : Picture(choice.Icon, 28), Filling(Say(choice.Words)));
        });
        return Pressing(menu, () => Ui.Open(new BenchMenu(this, menu, [.. all().Select(RowOf)], foot)));

        (Choice Choice, bool IsChosen, Action Pick) RowOf(T value) => (show(value), Equals(value, get()), () => Do(() => set(value)));
    }

    /// <summary>A field for a whole number. Any other text, or a number out of range, is refused with a toast.</summary>
    /// <param name="waitsWhileTyping">Whether the value is set on Enter or on leaving the field, instead of at every key.</param>
    public BenchField Number(Words name, Func<int> get, Action<int> set, int min, int max, float width = 72, bool waitsWhileTyping = false)
    {
        var field = new BenchField(this, name, width, isFigure: true)
        {
            SetsOnLeaving = waitsWhileTyping,
            Read = () =>
            {
                var number = get();
                // A 0 that isn't allowed means that there is no value yet.
                return number == 0 && min > 0 ? "" : number.ToString(CultureInfo.InvariantCulture);
            },
            Write = text => set(int.Parse(text, CultureInfo.InvariantCulture)),
            FaultIn = text => int.TryParse(text, CultureInfo.InvariantCulture, out var number) && number >= min && number <= max
                ? null
                : Ui.Texts["Bench/NoFigure", ("what", name), ("text", text), ("least", min), ("most", max)],
        };
        return Follow(field, _ => field.Show());
    }

    /// <summary>The same as <see cref="Number"/>, but a number out of range is replaced by the nearest one within it.</summary>
    public BenchField Clamping(Words name, Func<int> get, Action<int> set, int min, int max, float width)
    {
        var field = Number(name, get, typed => set(Math.Clamp(typed, min, max)), min, max, width);
        var refuse = field.FaultIn;
        field.FaultIn = text => int.TryParse(text, CultureInfo.InvariantCulture, out _) ? null : refuse(text);
        return field;
    }

    /// <summary>A field for a whole number, between buttons that lower and raise it.</summary>
    public Row Stepper(Words name, Func<int> get, Action<int> set, int min, int max, int step = 1) => new(4,
        Tool("Less", Ui.Texts["Bench/Less", ("what", name)], () => set(Math.Clamp(get() - step, min, max))),
        Number(name, get, set, min, max),
        Tool("Add", Ui.Texts["Bench/More", ("what", name)], () => set(Math.Clamp(get() + step, min, max))));

    public BenchField Text(Words name, Func<string> get, Action<string> set, float width, string hint = "") =>
        Follow(new BenchField(this, name, width, isFigure: false, hint) { Read = get, Write = set }, field => field.Show());

    public BenchSlider Slider(Words name, Func<int> get, Action<int> set, int min, int max, float width, Colour? colour = null)
    {
        var slider = new BenchSlider(Ui.Stage, width, colour ?? Colour.Of("#b98cff")) { Name = name };
        slider.Moved += share => Do(() => set((int)MathF.Round(float.Lerp(min, max, share))), gesture: slider.Drag);
        return Follow(slider, _ => slider.Show((float)(get() - min) / (max - min)));
    }

    /// <summary>Runs an action of the user, and shows its results.</summary>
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
