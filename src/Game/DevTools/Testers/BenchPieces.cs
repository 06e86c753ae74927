using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools;

/// <summary>Controls for the testers' panels, with slightly smaller letters than the editor's.</summary>
internal static class BenchPieces
{
    public const float FontSize = 18;

    extension(Bench bench)
    {
        /// <summary>A button that shares its row with others.</summary>
        /// <param name="isOn">The button is pink while this returns true.</param>
        public BenchButton Key(
            string words, string? icon, Action press, string face = "Button", float width = 0, Func<bool>? isOn = null, string name = "")
        {
            var label = bench.Say(words, FontSize - 1);
            if (face != "Button")
            {
                label.Outline = BenchInk.Ground.Fade(0.7f);
                label.OutlineWidth = 2.5f;
            }
            var inside = new Row(5, icon is null ? null : bench.Icon(icon, 24), label) { Height = Bench.Target + 2, Padding = new(6, 0) };
            var button = new BenchButton(bench, face, inside) { FillsWidth = width == 0, Name = name };
            if (width > 0) button.Width = width;
            if (isOn is not null) bench.Follow(button, _ => button.Look = isOn() ? "ButtonChosen" : face);
            return bench.Pressing(button, press);
        }

        /// <summary>A button with a picture above its words.</summary>
        public BenchButton PictureKey(string words, string picture, float height, Action press)
        {
            var inside = new Column(4, bench.Picture(picture, height * 0.48f), bench.Say(words, 15)) { Height = height, Padding = 4 };
            return bench.Pressing(new(bench, "Button", inside) { FillsWidth = true }, press);
        }

        public BenchButton SmallTab(string words, Action press, Func<bool> isOn)
        {
            var tab = bench.Tab(words, press, isOn);
            ((Label)tab.Inside.Children[0]).FontSize = FontSize;
            return tab;
        }

        /// <summary>A card with a picture, a label, and on the right the controls that set the value.</summary>
        public Row Strip(string picture, string name, params IEnumerable<Node> cells)
        {
            var card = bench.Card([bench.Picture(picture, 38), Bench.Filling(bench.Say(name, FontSize)), .. cells]);
            card.Padding = new(10, 4, 4, 4);
            card.Spacing = 6;
            return card;
        }

        /// <summary>A row of buttons.</summary>
        public Row Keys(params IEnumerable<Node?> cells) => new(5, cells) { FillsWidth = true };

        public Row Section(string title) => bench.Line(bench.Say(title, 16, BenchInk.Quiet), bench.Rule());

        /// <summary>A field for a short number. It only keeps the typed text, for the caller to read.</summary>
        public BenchField Entry(string name, string text, float width)
        {
            var field = new BenchField(bench, name, width, isFigure: true) { Read = () => text, Write = typed => text = typed };
            field.Show();
            return field;
        }
    }
}
