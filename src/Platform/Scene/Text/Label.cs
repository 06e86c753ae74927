using System.Numerics;
using Dornapel.Platform.Art;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Text. By itself it is as large as its letters; given <see cref="Room"/>, or in a column or row of a known width, it breaks lines
/// to fit the width, then shrinks until everything fits.
/// </summary>
public class Label : Node
{
    /// <summary>What it says. Words from the table of texts follow a change of language.</summary>
    public Words Words
    {
        get;
        set
        {
            field = value;
            Read();
        }
    }

    /// <summary>What it says at this moment, without styles. What is set here stays the same in every language.</summary>
    public string Text { get => Passage.Text; set => Words = value; }

    public float FontSize { get; set => Reset(ref field, value); }

    /// <summary>The space that the text may fill. A part that is 0 is endless.</summary>
    public Vector2 Room { get; set => Reset(ref field, value); }

    /// <summary>Off: a long line shrinks rather than breaks, and at last ends in dots.</summary>
    public bool Wraps { get; set => Reset(ref field, value); } = true;

    /// <summary>How far the letters may shrink, as a share of their size.</summary>
    public float SmallestShare { get; set => Reset(ref field, value); } = 0.4f;

    public Align Align { get; set => Reset(ref field, value); }

    public Colour Colour { get; set => Set(ref field, value); } = Colour.White;

    /// <summary>The colour of what a text stresses.</summary>
    public Colour Stress { get; set => Set(ref field, value); } = Colour.Of("#d63a80");

    /// <summary>The rim round the letters, <see cref="OutlineWidth"/> units wide; it gets thinner where the letters shrink.</summary>
    public Colour Outline { get; set => Set(ref field, value); }

    public float OutlineWidth { get; set => Set(ref field, value); }

    /// <summary>How far below the letters their shadow lies; it has the colour of the outline.</summary>
    public float Shadow { get; set => Set(ref field, value); }

    public override float Width { set => Room = Room with { X = value }; }

    public override float Height { set => Room = Room with { Y = value }; }

    public override Vector2 Size
    {
        get
        {
            Lay();
            return size;
        }
        set => Room = value;
    }

    public int LineCount
    {
        get
        {
            Lay();
            return lineCount;
        }
    }

    /// <summary>How the text has come to lie in its room.</summary>
    public TextFit Fit
    {
        get
        {
            Lay();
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
    private (Vector2 Size, float Widest) offer;
    private Vector2 size;
    private TextFit fit;
    private int edition;
    private int lineCount;
    private bool isLaid;
    private float share = 1;

    public Label(Lettering lettering, Words text, float fontSize)
    {
        this.lettering = lettering;
        Words = text;
        FontSize = fontSize;
    }

    /// <summary>Lets all labels in a node read their words again.</summary>
    internal static void Reword(Node node)
    {
        (node as Label)?.Read();
        foreach (var child in node.Children) Reword(child);
    }

    protected internal override void Offer(Vector2 size, float widest) => Reset(ref offer, (size, widest));

    protected override void Paint(Painter painter)
    {
        Lay();
        var canvas = painter.Aim();
        if (Outline.Alpha > 0 && OutlineWidth > 0)
        {
            var rim = painter.Line(Outline, OutlineWidth * 2 * share);
            if (Shadow != 0) Draw(canvas, rim, Shadow * share);
            Draw(canvas, rim, 0);
        }
        else if (Outline.Alpha > 0 && Shadow != 0)
        {
            Draw(canvas, painter.Fill(Outline), Shadow);
        }
        foreach (var (letters, place, run) in pieces)
            canvas.DrawText(letters, place.X, place.Y, painter.Fill(run.Colour ?? (run.IsStressed ? Stress : Colour)));
        var side = FontSize * share * Passage.IconSize;
        foreach (var (picture, middle) in icons) painter.Draw(picture, middle.X, middle.Y, side, side);
    }

    private void Draw(SKCanvas canvas, SKPaint paint, float lower)
    {
        foreach (var (letters, place, _) in pieces) canvas.DrawText(letters, place.X, place.Y + lower, paint);
    }

    private void Read()
    {
        edition = Words.Edition;
        var runs = Words.Runs();
        if (!passage.Runs.SequenceEqual(runs)) Reset(ref passage, new Passage(runs));
    }

    private void Reset<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isLaid = false;
        Changed();
        Resized();
    }

    private void Lay()
    {
        var text = Passage;
        if (isLaid) return;
        isLaid = true;
        var room = new Vector2(offer.Size.X > 0 ? offer.Size.X : Room.X, offer.Size.Y > 0 ? offer.Size.Y : Room.Y);
        var widest = room.X > 0 ? room.X : offer.Widest > 0 ? offer.Widest : float.PositiveInfinity;
        var font = FontSize;
        var lines = Break();
        while (!Fits() && font > FontSize * SmallestShare)
        {
            font *= 0.95f;
            lines = Break();
        }
        var isWhole = Fits() && !lines.Skip(1).Any(line => text.SplitsWordAt(line.From));
        if (!Wraps && lines.Count == 1 && lines[0].Width > widest + 0.5f)
        {
            text = text.Cut(lettering, font, widest);
            lines = Break();
        }
        if (lines.Count > 1) lines = text.BreakEvenly(lettering, font, Wraps ? widest : float.PositiveInfinity, LongestWord());
        share = font / FontSize;
        lineCount = lines.Count;
        size = new(room.X > 0 ? room.X : lines.Max(line => line.Width), room.Y > 0 ? room.Y : lines.Count * font * Lettering.LineHeight);
        Set(text, lines, font);
        var letters = new Vector2(lines.Max(line => line.Width), lines.Count * font * Lettering.LineHeight);
        fit = new(font, new(LeftOf(letters.X), (size.Y - letters.Y) / 2), letters, isWhole);

        List<Passage.Line> Break() => text.Break(lettering, font, Wraps ? widest : float.PositiveInfinity, LongestWord());

        float LongestWord() => widest * font / FontSize / 0.7f;

        bool Fits() => (room.Y <= 0 || lines.Count * font * Lettering.LineHeight <= room.Y + 0.5f)
            && lines.TrueForAll(line => line.Width <= widest + 0.5f);
    }

    private float LeftOf(float width) => Align switch { Align.Left => 0, Align.Right => size.X - width, _ => (size.X - width) / 2 };

    private void Set(Passage text, List<Passage.Line> lines, float font)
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
                else if (lettering.Set(run.Text, font) is { } letters) pieces.Add((letters, new(x, top + Lettering.Baseline * font), run));
                x += Passage.WidthOf(run, lettering, font);
            }
            top += font * Lettering.LineHeight;
        }
    }
}
