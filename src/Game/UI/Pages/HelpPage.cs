using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Explains something in up to four pictures on a dark screen, with an arrow from each to the next.</summary>
public class HelpPage : BaseHintUIView
{
    protected const float PictureSize = 320;
    private const float Top = 265;
    private const float SideOffset = 250;
    private const double PartDelay = 0.25;

    private readonly List<Node> arrows = [];

    /// <param name="steps">The pictures, about 320 units large, and the text under each.</param>
    /// <param name="note">A node that is shown on a card at the bottom.</param>
    public HelpPage(Ui ui, Words title, Theme? theme, IReadOnlyList<(Node Picture, Words Words)> steps, Node? note = null) : base(ui)
    {
        theme ??= Theme.Pink;
        Body.Add(new Ribbon(ui, title, theme) { Place = new(Stage.Width / 2, 150), Order = 1 });
        var card = note is null ? null : new Column(Gap.None, note) { Ground = ui.Art[theme.Card], Width = 950, Padding = Gap.Medium };
        var bottom = Stage.Height - 190 - (card is null ? 0 : card.Height + Gap.Medium);

        var stepHeight = PictureSize + 140;
        var stepDistance = Math.Min(520, (bottom - Top - stepHeight) / Math.Max(1, steps.Count - 1));
        var firstY = (Top + bottom - stepDistance * (steps.Count - 1)) / 2;
        foreach (var (number, (picture, words)) in steps.Index())
        {
            // The steps alternate between left (-1) and right (1). A single one is in the middle.
            var side = number % 2 == 0 ? -1 : 1;
            if (steps.Count == 1) side = 0;
            var place = new Vector2(Stage.Width / 2 + side * SideOffset, firstY + number * stepDistance);
            Body.Add(Step(picture, words, theme)).Place = place;
            if (number < steps.Count - 1)
            {
                // The arrow ends above the next picture.
                var tail = new Vector2(Stage.Width / 2 - side * 36, place.Y + Math.Max(-80, stepDistance - 450));
                Body.Add(Arrow(-side)).Place = tail;
            }
        }
        if (card is not null) Body.Add(card).Place = new(Stage.Width / 2, bottom + Gap.Medium + card.Height / 2);
    }

    /// <param name="steps">The names of the pictures, and the text under each.</param>
    public HelpPage(Ui ui, Words title, Theme? theme, params IReadOnlyList<(string Picture, Words Words)> steps)
        : this(ui, title, theme, [.. steps.Select(step => ((Node)ui.Picture(step.Picture, PictureSize), step.Words))], note: null)
    {
    }

    /// <summary>A small board with a match on it, as the picture for beating levels.</summary>
    public static Node Board(Ui ui)
    {
        string[] sweets = ["Blue", "Yellow", "Green", "Red", "Red", "Red", "Purple", "Orange", "Blue"];
        var lines = sweets.Chunk(3).Select((line, number) => new Row(Gap.Tiny, line.Select(sweet => ui.Picture($"drops/{sweet}Color", 86)))
        {
            Fill = number == 1 ? Ink.Gold : Colour.None,
            Corner = 24,
            Padding = 4,
        });
        var tick = ui.Picture("ui/Checkmark", 140);
        tick.Floats = true;
        tick.Anchor = new(0.98f, 0.9f);
        return new Column(Gap.None, [.. lines, tick])
        {
            Ground = ui.Art["ui/CardCream"],
            Padding = new(Gap.Small, Gap.Small, Gap.Small, Gap.Medium),
        };
    }

    protected override double OnPlayObjectsPopInAnimations()
    {
        // The ribbon has the highest order, so it comes first.
        foreach (var (number, part) in Body.Children.OrderByDescending(part => part.Order).Index())
        {
            part.Scale = 0;
            part.Begin().Wait(number * PartDelay).Then().Grow(1, 0.3, arrows.Contains(part) ? AutoEase.QuadOut : AutoEase.BackOut);
        }
        return Body.Children.Count * PartDelay;
    }

    private Column Step(Node picture, Words words, Theme theme)
    {
        var holder = new Node { Size = new(PictureSize) };
        holder.Add(Ui.Rays(620, opacity: 0.55f, degreesASecond: -9));
        holder.Add(picture).Anchor = new(0.5f);
        var label = Ui.Heading(words, TypeSize.Large, theme);
        label.Room = new(480, 136);
        return new(Gap.None, holder, label);
    }

    /// <summary>An arrow that grows from its tail.</summary>
    private Node Arrow(int direction)
    {
        var arrow = new Node();
        arrow.Add(new Sprite(Ui.Art["ui/HelpArrow"]) { Size = new(190), Pivot = new(0.05f, 0.25f), Stretch = new(direction, 1) });
        arrows.Add(arrow);
        return arrow;
    }
}
