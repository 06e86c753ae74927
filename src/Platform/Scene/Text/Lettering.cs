using System.Text;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Direction = HarfBuzzSharp.Direction;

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
    private readonly Dictionary<string, Face> named = [];

    public Lettering(string file) =>
        own = new Face(SKTypeface.FromFile(file) ?? throw new FileNotFoundException($"The typeface {file} is missing or broken.", file));

    /// <summary>From now on the letters that the game's typeface lacks come first from this file. False when it can't be read.</summary>
    public bool BorrowFrom(string file)
    {
        if (!named.TryGetValue(file, out var face))
        {
            if (SKTypeface.FromFile(file) is not { } typeface) return false;
            face = named[file] = new(typeface);
        }
        borrowed.Remove(face);
        borrowed.Insert(0, face);
        return true;
    }

    /// <summary>Whether the game's own typeface, or a file that was named, has every letter of a text.</summary>
    public bool CanWrite(string text) => text.EnumerateRunes().All(letter => own.Has(letter) || named.Values.Any(face => face.Has(letter)));

    public float WidthOf(string text, float size)
    {
        var width = 0f;
        foreach (var piece in Runs(text)) width += piece.Shape(0, size).Width;
        return width;
    }

    /// <summary>Where a part of a line stands: in several spans where the line changes its direction. Each runs as it is read.</summary>
    public IEnumerable<(float From, float To)> SpansOf(string text, int from, int to, float size)
    {
        var x = 0f;
        foreach (var piece in Runs(text))
        {
            var width = piece.Shape(0, size).Width;
            var first = Math.Max(from - piece.Start, 0);
            var last = Math.Min(to - piece.Start, piece.Text.Length);
            if (first < last) yield return (At(first), At(last));
            x += width;

            float At(int place) => (piece with { Text = piece.Text[..place] }).Shape(0, size).Width is var before && piece.IsLeftward
                ? x + width - before : x + before;
        }
    }

    /// <summary>Where a caret stands that has so many codes of a line before it.</summary>
    public float PlaceOf(string text, int caret, float size) =>
        caret == 0 ? SpansOf(text, 0, 1, size).FirstOrDefault().From : SpansOf(text, caret - 1, caret, size).FirstOrDefault().To;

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
        foreach (var piece in Runs(text))
        {
            var shape = piece.Shape(x, size);
            builder.AddPositionedRun(Array.ConvertAll(shape.Codepoints, glyph => (ushort)glyph), piece.Face.Font, shape.Points);
            x += shape.Width;
        }
        return builder.Build();
    }

    /// <summary>The pieces of a line that one typeface can write in one direction, from the left.</summary>
    private List<Piece> Runs(string text)
    {
        var pieces = new List<Piece>(1);
        var levels = Directions.Levels(text);
        var start = 0;
        var end = 0;
        var face = own;
        foreach (var letter in text.EnumerateRunes())
        {
            var next = end > 0 && Directions.Clings(text[end]) && face.Has(letter) ? face : FaceOf(letter);
            if (end > start && (next != face || levels?[end] != levels?[start]))
            {
                pieces.Add(new(face, text[start..end], start, levels?[start] ?? 0));
                start = end;
            }
            face = next;
            end += letter.Utf16SequenceLength;
        }
        if (end > start) pieces.Add(new(face, text[start..], start, levels?[start] ?? 0));
        if (levels is not null) Directions.Arrange(pieces, piece => piece.Level);
        return pieces;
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

    private readonly record struct Piece(Face Face, string Text, int Start, int Level)
    {
        public bool IsLeftward => Level % 2 == 1;

        public SKShaper.Result Shape(float x, float size) => Face.Shape(Text, x, size, IsLeftward);
    }

    private sealed class Face(SKTypeface typeface) : IDisposable
    {
        public SKFont Font { get; } = new(typeface) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };

        private readonly SKShaper shaper = new(typeface);

        public bool Has(Rune letter) => Font.ContainsGlyph(letter.Value);

        public SKShaper.Result Shape(string text, float x, float size, bool isLeftward)
        {
            if (text.Length == 0) return new();
            Font.Size = size;
            using var buffer = new HarfBuzzSharp.Buffer { Direction = isLeftward ? Direction.RightToLeft : Direction.LeftToRight };
            buffer.AddUtf16(text);
            buffer.GuessSegmentProperties();
            return shaper.Shape(buffer, x, 0, Font);
        }

        public void Dispose()
        {
            shaper.Dispose();
            Font.Dispose();
            typeface.Dispose();
        }
    }
}
