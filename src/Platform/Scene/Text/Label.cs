using System.Numerics;
using Dornapel.Platform.Art;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// A text. By default it is as large as its letters. Given <see cref="Room"/>, or in a column or row of a known width, it breaks into
/// lines to fit the width, and then shrinks until everything fits.
/// </summary>
public class Label : Node
{
    /// <summary>The words to show. Those from the table of texts follow a change of language.</summary>
    public Words Words
    {
        get;
        set
        {
            field = value;
            Read();
        }
    }

    /// <summary>The current text, without styles. A string that is set here stays the same in every language.</summary>
    public string Text { get => Passage.Text; set => Words = value; }

    public float FontSize { get; set => SetForLayout(ref field, value); }

    /// <summary>The width and height that the text may fill; 0 for no limit.</summary>
    public Vector2 Room { get; set => SetForLayout(ref field, value); }

    /// <summary>Whether long lines break. Otherwise they shrink, and end in dots if that isn't enough.</summary>
    public bool Wraps { get; set => SetForLayout(ref field, value); } = true;

    /// <summary>Keeps the text on a single line of at most this width.</summary>
    public float SingleLineWidth
    {
        set
        {
            Wraps = false;
            Width = value;
        }
    }

    /// <summary>The smallest size to which the letters may shrink, as a share of <see cref="FontSize"/>.</summary>
    public float MinFontScale { get; set => SetForLayout(ref field, value); } = 0.4f;

    /// <summary>A word is broken only if it would be too long even at this share of <see cref="FontSize"/>.</summary>
    public float MinWordScale { get; set => SetForLayout(ref field, value); } = 0.7f;

    public Align Align { get; set => SetForLayout(ref field, value); }

    public Colour Colour { get; set => Set(ref field, value); } = Colour.White;

    /// <summary>The colour of stressed words.</summary>
    public Colour Stress { get; set => Set(ref field, value); } = Colour.Of("#d63a80");

    /// <summary>The colour of the rim around the letters.</summary>
    public Colour Outline { get; set => Set(ref field, value); }

    /// <summary>The width of the rim in units. The rim gets thinner when the letters shrink.</summary>
    public float OutlineWidth { get; set => Set(ref field, value); }

    /// <summary>The distance from the letters down to their shadow, which has the colour of the outline.</summary>
    public float Shadow { get; set => Set(ref field, value); }

    public override float Width { set => Room = Room with { X = value }; }

    public override float Height { set => Room = Room with { Y = value }; }

    public override Vector2 Size
    {
        get
        {
            LayOut();
            return size;
        }
        set => Room = value;
    }

    public int LineCount
    {
        get
        {
            LayOut();
            return lineCount;
        }
    }

    /// <summary>The layout of the text in its room.</summary>
    public TextFit Fit
    {
        get
        {
            LayOut();
            return fit;
        }
    }

    private Passage Passage
    {
        get
        {
            if (edition != Words.Edition) Read();
            return passage;
        }
    }

    private readonly Lettering lettering;
    private readonly List<(SKTextBlob Letters, Vector2 Place, Run Run)> pieces = [];
    private readonly List<(Picture Picture, Vector2 Middle)> icons = [];
    private Passage passage = Passage.Empty;
    private (Vector2 Size, float MaxWidth) offer;
    private Vector2 size;
    private TextFit fit;
    private int edition;
    private int lineCount;
    private bool isLaidOut;
    /// <summary>The present size of the letters, as a share of <see cref="FontSize"/>.</summary>
    private float fontScale = 1;

    public Label(Lettering lettering, Words text, float fontSize)
    {
        this.lettering = lettering;
        Words = text;
        FontSize = fontSize;
    }

    /// <summary>Makes all labels in a node read their words again.</summary>
    internal static void Reword(Node node)
    {
        (node as Label)?.Read();
        foreach (var child in node.Children) Reword(child);
    }

    protected internal override void Offer(Vector2 size, float maxWidth) => SetForLayout(ref offer, (size, maxWidth));

    protected override void Paint(Painter painter)
    {
        LayOut();
        var canvas = painter.LocalCanvas();
        if (Outline.Alpha > 0 && OutlineWidth > 0)
        {
            var rim = painter.LinePaint(Outline, OutlineWidth * 2 * fontScale);
            if (Shadow != 0) Draw(canvas, rim, Shadow * fontScale);
            Draw(canvas, rim, distanceDown: 0);
        }
        else if (Outline.Alpha > 0 && Shadow != 0)
        {
            Draw(canvas, painter.FillPaint(Outline), Shadow);
        }
        foreach (var (letters, place, run) in pieces)
            canvas.DrawText(letters, place.X, place.Y, painter.FillPaint(run.Colour ?? (run.IsStressed ? Stress : Colour)));
        var side = FontSize * fontScale * Passage.IconSize;
        foreach (var (picture, middle) in icons) painter.Draw(picture, middle.X, middle.Y, side, side);
    }

    private void Draw(SKCanvas canvas, SKPaint paint, float distanceDown)
    {
        foreach (var (letters, place, _) in pieces) canvas.DrawText(letters, place.X, place.Y + distanceDown, paint);
    }

    private void Read()
    {
        edition = Words.Edition;
        var runs = Words.Runs();
        if (!passage.Runs.SequenceEqual(runs)) SetForLayout(ref passage, new Passage(runs));
    }

    /// <summary>Sets a property on which the layout depends.</summary>
    private void SetForLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isLaidOut = false;
        Changed();
        Resized();
    }

    private void LayOut()
    {
        // Reads changed words, which resets isLaidOut.
        var text = Passage;
        if (isLaidOut) return;
        isLaidOut = true;
        var room = new Vector2(offer.Size.X > 0 ? offer.Size.X : Room.X, offer.Size.Y > 0 ? offer.Size.Y : Room.Y);
        var maxWidth = float.PositiveInfinity;
        if (room.X > 0) maxWidth = room.X;
        else if (offer.MaxWidth > 0) maxWidth = offer.MaxWidth;

        // The letters shrink until everything fits.
        var font = FontSize;
        var lines = Break();
        while (!Fits() && font > FontSize * MinFontScale)
        {
            font *= 0.95f;
            lines = Break();
        }
        var isWhole = Fits() && !lines.Skip(1).Any(line => text.SplitsWordAt(line.From));

        if (!Wraps && lines.Count == 1 && lines[0].Width > maxWidth + 0.5f)
        {
            text = text.Cut(lettering, font, maxWidth);
            lines = Break();
        }
        if (lines.Count > 1) lines = text.BreakEvenly(lettering, font, Wraps ? maxWidth : float.PositiveInfinity, MaxWordWidth());
        fontScale = font / FontSize;
        lineCount = lines.Count;
        size = new(room.X > 0 ? room.X : lines.Max(line => line.Width), room.Y > 0 ? room.Y : lines.Count * font * Lettering.LineHeight);
        PlaceLetters(text, lines, font);
        var letters = new Vector2(lines.Max(line => line.Width), lines.Count * font * Lettering.LineHeight);
        fit = new(font, new(LeftOf(letters.X), (size.Y - letters.Y) / 2), letters, isWhole);

        List<Passage.Line> Break() => text.Break(lettering, font, Wraps ? maxWidth : float.PositiveInfinity, MaxWordWidth());

        float MaxWordWidth() => maxWidth * font / FontSize / MinWordScale;

        bool Fits() => (room.Y <= 0 || lines.Count * font * Lettering.LineHeight <= room.Y + 0.5f)
            && lines.TrueForAll(line => line.Width <= maxWidth + 0.5f);
    }

    private float LeftOf(float width) => Align switch { Align.Left => 0, Align.Right => size.X - width, _ => (size.X - width) / 2 };

    private void PlaceLetters(Passage text, List<Passage.Line> lines, float font)
    {
        foreach (var (letters, _, _) in pieces) letters.Dispose();
        pieces.Clear();
        icons.Clear();
        var top = (size.Y - lines.Count * font * Lettering.LineHeight) / 2;
        foreach (var line in lines)
        {
            var x = LeftOf(line.Width);
            foreach (var run in text.Between(line.From, line.To))
            {
                if (run.Icon is { } icon) icons.Add((icon, new(x + font * Passage.IconSize / 2, top + font * Lettering.LineHeight / 2)));
                else if (lettering.Typeset(run.Text, font) is { } letters)
                    pieces.Add((letters, new(x, top + Lettering.Baseline * font), run));
                x += Passage.WidthOf(run, lettering, font);
            }
            top += font * Lettering.LineHeight;
        }
    }
}
