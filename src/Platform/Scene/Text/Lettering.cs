using System.Text;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Dornapel.Platform.Scene;

/// <summary>
/// The game's typeface. Letters that it lacks, as in a player's name, are borrowed from the system. Its figures all have the
/// same width, so that a counting number stands still.
/// </summary>
public sealed class Lettering : IDisposable
{
    /// <summary>The height of a line, as a share of the type size.</summary>
    public const float LineHeight = 1.2f;

    /// <summary>From the top of a line down to the foot of its letters.</summary>
    internal const float Baseline = 0.94f;

    private static readonly string[] FontFolders = ["/usr/share/fonts", "/usr/local/share/fonts"];

    private readonly Face own;
    private readonly List<Face> borrowed = [];
    private readonly HashSet<int> unknown = [];

    public Lettering(string file) =>
        own = new Face(SKTypeface.FromFile(file) ?? throw new FileNotFoundException($"The typeface {file} is missing or broken.", file));

    /// <summary>Whether the game's own typeface has every letter of a text.</summary>
    public bool CanWrite(string text) => text.EnumerateRunes().All(own.Has);

    public float WidthOf(string text, float size)
    {
        var width = 0f;
        foreach (var (face, run) in Runs(text)) width += face.Shape(run, 0, size).Width;
        return width;
    }

    public void Dispose()
    {
        own.Dispose();
        foreach (var face in borrowed) face.Dispose();
    }

    /// <summary>The letters of one line, standing on (0, 0); null when there are none.</summary>
    internal SKTextBlob? Set(string text, float size)
    {
        using var builder = new SKTextBlobBuilder();
        var x = 0f;
        foreach (var (face, run) in Runs(text))
        {
            var shape = face.Shape(run, x, size);
            builder.AddPositionedRun(Array.ConvertAll(shape.Codepoints, glyph => (ushort)glyph), face.Font, shape.Points);
            x += shape.Width;
        }
        return builder.Build();
    }

    /// <summary>Pieces of a text that one typeface can write.</summary>
    private IEnumerable<(Face Face, string Text)> Runs(string text)
    {
        var (start, end) = (0, 0);
        var face = own;
        foreach (var letter in text.EnumerateRunes())
        {
            var next = FaceOf(letter);
            if (next != face && end > start)
            {
                yield return (face, text[start..end]);
                start = end;
            }
            face = next;
            end += letter.Utf16SequenceLength;
        }
        if (end > start) yield return (face, text[start..]);
    }

    private Face FaceOf(Rune letter)
    {
        if (own.Has(letter)) return own;
        if (borrowed.Find(face => face.Has(letter)) is { } known) return known;
        if (unknown.Contains(letter.Value)) return own;
        if ((SKFontManager.Default.MatchCharacter(letter.Value) ?? SearchFolders(letter)) is { } found)
        {
            borrowed.Add(new Face(found));
            return borrowed[^1];
        }
        unknown.Add(letter.Value);
        return own;
    }

    // The system may have typefaces and yet nobody to ask for them.
    private static SKTypeface? SearchFolders(Rune letter)
    {
        var files = FontFolders.Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*.?t?", SearchOption.AllDirectories))
            .OrderByDescending(file => file.Contains("Sans", StringComparison.Ordinal) && file.Contains("-Bold.", StringComparison.Ordinal))
            .ThenBy(file => file, StringComparer.Ordinal);
        foreach (var file in files)
        {
            if (SKTypeface.FromFile(file) is not { } typeface) continue;
            using var font = new SKFont(typeface);
            if (font.ContainsGlyph(letter.Value)) return typeface;
            typeface.Dispose();
        }
        return null;
    }

    private sealed class Face(SKTypeface typeface) : IDisposable
    {
        public SKFont Font { get; } = new(typeface) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };

        private readonly SKShaper shaper = new(typeface);

        public bool Has(Rune letter) => Font.ContainsGlyph(letter.Value);

        public SKShaper.Result Shape(string text, float x, float size)
        {
            Font.Size = size;
            return shaper.Shape(text, x, 0, Font);
        }

        public void Dispose()
        {
            shaper.Dispose();
            Font.Dispose();
            typeface.Dispose();
        }
    }
}
