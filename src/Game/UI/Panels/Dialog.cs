using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// A popup with a panel and a ribbon, in the middle of the surface. The panel is as high as its <see cref="Content"/>. If the dialog
/// doesn't fit on the surface, it shrinks as a whole.
/// </summary>
public class Dialog : Popup
{
    /// <summary>The height by which the ribbon and the cross extend above the panel.</summary>
    private const float Overhang = 70;

    /// <summary>Everything on the panel. A list in it needs a height: its own, or one given to this column.</summary>
    public Column Content { get; }

    /// <summary>Everything below the panel: a strip, an offer, a line of white letters.</summary>
    public Column Below { get; }

    /// <summary>The ribbon with the title. Null without a title.</summary>
    public Ribbon? Ribbon { get; }

    /// <summary>The cross in the corner. Null if the player has to choose.</summary>
    public Button? Cross { get; }

    public Theme Theme { get; }

    private readonly Node top;
    private Node? figure;

    /// <param name="title">The text on the ribbon. If it is empty, there is no ribbon.</param>
    public Dialog(Ui ui, Words title, Theme? theme = null, bool hasCross = true, float width = 900)
        : this(ui, new Column(Gap.None), title, theme ?? Theme.Pink, hasCross, width)
    {
    }

    private Dialog(Ui ui, Column whole, Words title, Theme theme, bool hasCross, float width)
        : base(ui, new Fitted(whole, Stage.Width, Stage.Height - 2 * Gap.Medium) { Place = new(Stage.Width / 2, Stage.Height / 2) })
    {
        Theme = theme;
        var hasTitle = title.ToString().Length > 0;
        top = whole.Add(new Node { Height = Overhang });
        Content = whole.Add(new Column(Gap.Medium + Gap.Tiny)
        {
            Ground = ui.Art[theme.Frame],
            Width = width,
            Padding = new(60, hasTitle ? 108 : Gap.Huge, 60, Gap.Huge + Gap.Tiny),
        });
        Below = whole.Add(new Column(Gap.Medium) { MaxWidth = Stage.Width - 2 * Gap.Medium, Padding = new(0, Gap.Medium, 0, 0) });
        if (hasTitle) Ribbon = Pin(new Ribbon(ui, title, theme) { MaxWidth = width - 260 }, anchorX: 0.5f, x: 0, y: -8);
        if (hasCross) Cross = Pin(ui.CloseButton(CloseButtonClick), anchorX: 1, x: -26, y: 24);
    }

    /// <summary>Puts a picture behind the panel's upper edge. It rises from there when the dialog opens.</summary>
    /// <param name="size">The length of the picture's longer side, or 0 to keep the picture's own size.</param>
    /// <param name="hiddenHeight">The height that the panel hides. Below 0 the picture floats above the panel.</param>
    public Sprite SetFigure(string picture, float size = 0, float hiddenHeight = 20) => SetFigure(Ui.Picture(picture, size), hiddenHeight);

    /// <inheritdoc cref="SetFigure(string, float, float)"/>
    public T SetFigure<T>(T node, float hiddenHeight = 20) where T : Node
    {
        figure?.Remove();
        figure = top.Add(node);
        node.Anchor = new(0.5f, 1);
        node.Place = new(0, hiddenHeight - node.Height * (1 - node.Pivot.Y));
        top.Height = Math.Max(Overhang, node.Height - hiddenHeight);
        return node;
    }

    /// <summary>Adds a question mark in the upper left corner.</summary>
    public Button AddHelp(Action open) => Pin(Ui.RoundButton("Help", "ui/Help", open), anchorX: 0, x: 26, y: 24);

    /// <summary>Adds an arrow in the upper left corner.</summary>
    public Button AddBack(Action back) => Pin(Ui.BackButton(back), anchorX: 0, x: 26, y: 24);

    /// <summary>The action of the cross.</summary>
    protected virtual void CloseButtonClick() => Close();

    protected override void OnTryClose() => (Cross ?? MainButtonIn(Body))?.Press();

    protected override void InAnimation()
    {
        base.InAnimation();
        if (figure is not null) Rise(figure);
        PopInParts();
    }

    /// <summary>Pops in everything on the panel and below it, from the top down.</summary>
    protected void PopInParts()
    {
        var wait = 0.06;
        foreach (var part in Content.Children.Concat(Below.Children).Where(part => !part.Floats))
        {
            var size = part.Stretch;
            var opacity = part.Opacity;
            part.Stretch = size * 0.6f;
            part.Opacity = 0;
            part.Begin().Wait(wait).Then().ScaleTo(size.X, size.Y, 0.24, AutoEase.BackOut).FadeTo(opacity, 0.1);
            wait += 0.03;
        }
    }

    private static Button? MainButtonIn(Node node) => !node.IsVisible ? null
        : node is Button { IsMain: true } main ? main
        : node.Children.Select(MainButtonIn).FirstOrDefault(button => button is not null);

    private void Rise(Node node)
    {
        var rest = node.Place;
        node.Y = rest.Y + Math.Min(top.Height, Content.Height) * 0.7f;
        node.Opacity = 0;
        node.Begin().Wait(0.12).Then().MoveTo(rest.X, rest.Y, 0.45, AutoEase.BackOut).FadeIn(0.08);
    }

    /// <summary>Puts a node on the panel's upper edge.</summary>
    /// <param name="anchorX">0 for the left corner, 1 for the right one.</param>
    private T Pin<T>(T node, float anchorX, float x, float y) where T : Node
    {
        node.Floats = true;
        node.Order = 1;
        node.Anchor = new(anchorX, 0);
        node.Place = new(x, y);
        return Content.Add(node);
    }
}
