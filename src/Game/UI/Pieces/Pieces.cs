using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Short ways to make the pieces of every screen: <c>ui.Text(words)</c>, <c>ui.MainButton(words, Close)</c>.</summary>
public static class Pieces
{
    extension(Ui ui)
    {
        /// <summary>Normal text, for light backgrounds.</summary>
        public Label Text(Words words, float size = TypeSize.Body, Align align = Align.Middle) =>
            new(ui.Stage.Lettering, words, size) { Colour = Ink.Cocoa, Align = align };

        /// <summary>Paler text, for a caption or an explanation.</summary>
        public Label Caption(Words words, float size = TypeSize.Body, Align align = Align.Middle) =>
            new(ui.Stage.Lettering, words, size) { Colour = Ink.Caramel, Align = align };

        /// <summary>Text on a single line. If it is too long, it gets a little smaller. If that isn't enough, it is cut off.</summary>
        public Label OneLine(Words words, float size, Colour? ink = null) =>
            new(ui.Stage.Lettering, words, size) { Colour = ink ?? Ink.Cocoa, Wraps = false, MinFontScale = 0.7f };

        /// <summary>White letters with a rim, for coloured backgrounds and pictures.</summary>
        public Heading Heading(Words words, float size = TypeSize.Large, Theme? on = null) =>
            new(ui.Stage.Lettering, words, size, on?.Rim ?? Ink.Cocoa) { Stress = Ink.Gold };

        /// <param name="size">The length of the picture's longer side, or 0 to keep the picture's own size.</param>
        public Sprite Picture(string name, float size = 0)
        {
            var sprite = new Sprite(ui.Art[name]);
            if (size > 0) sprite.Size *= size / Math.Max(sprite.Width, sprite.Height);
            return sprite;
        }

        /// <summary>Rays of light that turn slowly behind the node that they are added to.</summary>
        public Sprite Rays(float size, float opacity = 0.6f, float degreesASecond = -8)
        {
            var rays = ui.Picture("effects/Sunburst", size);
            rays.Anchor = new(0.5f);
            rays.Floats = true;
            rays.Order = -1;
            rays.Opacity = opacity;
            rays.FadesAtSides = true;
            rays.Clock = ui.Stage.Clocks.Real;
            rays.Rotate(degreesASecond);
            return rays;
        }

        /// <summary>The main picture of a panel or a card, which sways in front of turning rays.</summary>
        public Node Showpiece(string picture, float size) => ui.Showpiece(ui.Picture(picture, size));

        /// <inheritdoc cref="Showpiece(Ui, string, float)"/>
        public Node Showpiece(Node piece)
        {
            var holder = new Node { Size = piece.Size, Clock = ui.Stage.Clocks.Real };
            holder.Add(ui.Rays(Math.Max(piece.Width, piece.Height) * 1.45f, opacity: 1));
            holder.Add(piece).Anchor = new(0.5f);
            piece.RotateTo(4, 1.1, AutoEase.SineInOut).Then().RotateTo(-4, 1.1, AutoEase.SineInOut).Loop();
            return holder;
        }

        /// <summary>The large green button, which Enter presses too.</summary>
        public TextButton MainButton(Words words, Action? press = null, float width = 520, string? icon = null) =>
            Pressing(new TextButton(ui.Stage, Tint.Green, words, width, 160, icon is null ? null : ui.Art[icon]) { IsMain = true }, press);

        /// <summary>Any other button, blue by default.</summary>
        public TextButton Button(Words words, Action? press = null, Tint? tint = null, float width = 380, string? icon = null) =>
            Pressing(new TextButton(ui.Stage, tint ?? Tint.Blue, words, width, 132, icon is null ? null : ui.Art[icon]), press);

        /// <summary>A button in a row or on a card, green by default.</summary>
        public TextButton SmallButton(Words words, Action? press = null, Tint? tint = null, float width = 220, string? icon = null) =>
            Pressing(new TextButton(ui.Stage, tint ?? Tint.Green, words, width, 96, icon is null ? null : ui.Art[icon]), press);

        /// <summary>A white icon on a blue, green or red disc.</summary>
        /// <param name="name">Says what the button does, for testers and scripts.</param>
        public Button RoundButton(string name, string sign, Action? press = null, Tint? tint = null, float size = 112)
        {
            var face = tint == Tint.Green ? "ui/ButtonRoundGreen"
                : tint == Tint.Red ? "ui/ButtonRoundRed"
                : "ui/ButtonRound";
            var button = new Button(ui.Art[face]) { Name = name, Size = new(size) };
            button.Content.Add(ui.Picture(sign, size * 0.64f));
            return Pressing(button, press);
        }

        public Button BackButton(Action press, float size = 112)
        {
            var button = ui.RoundButton("Back", "ui/Arrow", press, size: size);
            button.Content.Children[0].Turn = 180;
            return button;
        }

        public Button CloseButton(Action press) =>
            Pressing(new Button(ui.Art["ui/ButtonClose"]) { Name = "Close", Sound = "UiClose" }, press);

        /// <summary>A sunken strip across a panel, with nodes side by side.</summary>
        public Row Inset(params IEnumerable<Node?> children) => Strip(ui, "ui/PanelInset", children);

        /// <summary>
        /// A raised strip, as in a list. For another background, set its Ground to the picture ui/RowGold, ui/RowOwn, ui/CardReady,
        /// ui/CardDone or ui/CardIce.
        /// </summary>
        public Row Card(params IEnumerable<Node?> children) => Strip(ui, "ui/Row", children);

        /// <summary>A card that can be pressed.</summary>
        public Tile CardButton(Action press, params IEnumerable<Node?> children) =>
            Pressing(new Tile(ui.Art["ui/Row"], Strip(ui, ground: null, children)) { FillsWidth = true }, press);

        /// <summary>The coloured background of a list. It fills the free space of the column that contains it.</summary>
        public Column Well(Theme theme, params IEnumerable<Node?> children) => new(Gap.Small, children)
        {
            Ground = ui.Art[theme.Well],
            Padding = new(Gap.Small, Gap.Small, Gap.Small, Gap.Tiny),
            Gravity = Gravity.Top,
            FillsWidth = true,
            FillsHeight = true,
        };

        /// <summary>A list of any length, whose rows are made as they come into view and may differ in kind and height.</summary>
        public Vexo_VerticleRecyclableScrollView<Column, T> List<T>(Func<T, Node> row, int perLine = 1, bool staysAtEnd = false) =>
            new(Gap.Small, () => new Column(Gap.None), (holder, item) => holder.Refill(row(item)))
            {
                Padding = new(Gap.Tiny / 2, Gap.Tiny),
                ColoumnCount = perLine,
                StaysAtEnd = staysAtEnd,
            };

        /// <summary>A few nodes below each other, which scroll if they don't fit.</summary>
        public ScrollView Scroll(params IEnumerable<Node?> children) =>
            new(new Column(Gap.Small, children) { Padding = Gap.Tiny }) { FillsWidth = true, FillsHeight = true };
    }

    /// <summary>Makes the node as large as the stage. For children of a layer, or of another node that covers the stage.</summary>
    public static T CoverStage<T>(this T node, Ui ui) where T : Node
    {
        node.Size = ui.Stage.Size;
        node.Pivot = Node.TopLeft;
        return node;
    }

    private static Row Strip(Ui ui, string? ground, IEnumerable<Node?> children) => new(Gap.Medium, children)
    {
        Ground = ground is null ? null : ui.Art[ground],
        Padding = new(Gap.Medium, Gap.Small, Gap.Medium, Gap.Small + 6),
        MinSize = new(0, 130),
        FillsWidth = true,
    };

    private static T Pressing<T>(T button, Action? press) where T : Button
    {
        button.Pressed += press;
        return button;
    }
}
