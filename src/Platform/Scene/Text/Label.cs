using System.Numerics;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Text. By itself it is as large as its letters; given <see cref="Room"/> it breaks lines to fit the width, then shrinks until
/// everything fits.
/// </summary>
public class Label : Node
{
    private const float SmallestShare = 0.4f;

    public string Text { get; set => Reset(ref field, value); }

    public float FontSize { get; set => Reset(ref field, value); }

    /// <summary>The space that the text may fill. A part that is 0 is endless.</summary>
    public Vector2 Room { get; set => Reset(ref field, value); }

    /// <summary>Off: a long line shrinks rather than breaks.</summary>
    public bool Wraps { get; set => Reset(ref field, value); } = true;

    public Align Align { get; set => Reset(ref field, value); }

    public Colour Colour { get; set => Set(ref field, value); } = Colour.White;

    /// <summary>The rim round the letters, <see cref="OutlineWidth"/> units wide; it gets thinner where the letters shrink.</summary>
    public Colour Outline { get; set => Set(ref field, value); }

    public float OutlineWidth { get; set => Set(ref field, value); }

    /// <summary>How far below the letters their shadow lies; it has the colour of the outline.</summary>
    public float Shadow { get; set => Set(ref field, value); }

    public override Vector2 Size
    {
        get
        {
            Lay();
            return base.Size;
        }
        set => Room = value;
    }

    public int LineCount
    {
        get
        {
            Lay();
            return lines.Count;
        }
    }

    private readonly Lettering lettering;
    private readonly List<(SKTextBlob Letters, Vector2 Place)> lines = [];
    private bool isLaid;
    private float share = 1;

    public Label(Lettering lettering, string text, float fontSize)
    {
        this.lettering = lettering;
        Text = text;
        FontSize = fontSize;
    }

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
        Draw(canvas, painter.Fill(Colour), 0);
    }

    private void Draw(SKCanvas canvas, SKPaint paint, float lower)
    {
        foreach (var (letters, place) in lines) canvas.DrawText(letters, place.X, place.Y + lower, paint);
    }

    private void Reset<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isLaid = false;
        Changed();
    }

    private void Lay()
    {
        if (isLaid) return;
        isLaid = true;
        Clear();
        var size = FontSize;
        var texts = Break(size);
        while (!Fits(texts, size) && size > FontSize * SmallestShare)
        {
            size *= 0.95f;
            texts = Break(size);
        }
        share = size / FontSize;
        var widths = texts.ConvertAll(text => lettering.WidthOf(text, size));
        var height = texts.Count * size * Lettering.LineHeight;
        var room = new Vector2(Room.X > 0 ? Room.X : widths.Max(), Room.Y > 0 ? Room.Y : height);
        base.Size = room;
        for (var i = 0; i < texts.Count; i++)
        {
            if (lettering.Set(texts[i], size) is not { } letters) continue;
            var free = room.X - widths[i];
            var x = Align switch { Align.Left => 0, Align.Right => free, _ => free / 2 };
            lines.Add((letters, new(x, (room.Y - height) / 2 + (i * Lettering.LineHeight + Lettering.Baseline) * size)));
        }
    }

    private bool Fits(List<string> texts, float size) =>
        (Room.Y <= 0 || texts.Count * size * Lettering.LineHeight <= Room.Y + 0.5f)
        && (Room.X <= 0 || texts.TrueForAll(text => lettering.WidthOf(text, size) <= Room.X + 0.5f));

    private List<string> Break(float size)
    {
        var broken = new List<string>();
        foreach (var paragraph in Text.Split('\n'))
        {
            if (!Wraps || Room.X <= 0)
            {
                broken.Add(paragraph);
                continue;
            }
            var line = "";
            foreach (var word in paragraph.Split(' '))
            {
                var longer = line.Length == 0 ? word : $"{line} {word}";
                if (line.Length > 0 && lettering.WidthOf(longer, size) > Room.X)
                {
                    broken.Add(line);
                    longer = word;
                }
                line = longer;
            }
            broken.Add(line);
        }
        return broken;
    }

    private void Clear()
    {
        foreach (var (letters, _) in lines) letters.Dispose();
        lines.Clear();
    }
}
