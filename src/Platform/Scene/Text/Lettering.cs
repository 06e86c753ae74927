using System.Globalization;
using System.Text;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Direction = HarfBuzzSharp.Direction;

namespace Dornapel.Platform.Scene;

/// <summary>
/// The game's typeface. All its digits have the same width, so that a running counter doesn't shake. Letters that it lacks, as in a
/// player's name, come from the system's typefaces.
/// </summary>
public sealed class Lettering : IDisposable
{
    /// <summary>The height of a line, as a share of the type size.</summary>
    public const float LineHeight = 1.2f;

    /// <summary>The distance from the top of a line to its baseline, as a share of the type size.</summary>
    internal const float Baseline = 0.94f;

    private static readonly string[] FontFolders = ["/usr/share/fonts", "/usr/local/share/fonts"];

    private readonly Face own;
    private readonly List<Face> borrowed = [];
    private readonly HashSet<int> lettersWithoutFace = [];

    /// <summary>The typefaces that <see cref="BorrowFrom"/> has added, by file.</summary>
    private readonly Dictionary<string, Face> added = [];

    public Lettering(string file) =>
        own = new Face(SKTypeface.FromFile(file) ?? throw new FileNotFoundException($"The typeface {file} is missing or broken.", file));

    /// <summary>
    /// Adds a typeface that is searched first for letters that the game's own lacks. Returns false if the file can't be read.
    /// </summary>
    public bool BorrowFrom(string file)
    {
        if (!added.TryGetValue(file, out var face))
        {
            if (SKTypeface.FromFile(file) is not { } typeface) return false;
            face = new(typeface);
            added[file] = face;
        }
        borrowed.Remove(face);
        borrowed.Insert(0, face);
        return true;
    }

    /// <summary>Whether the game's typeface, or a file added by <see cref="BorrowFrom"/>, has every letter of a text.</summary>
    public bool CanWrite(string text) => text.EnumerateRunes().All(letter =>
        own.Has(letter) || added.Values.Any(face => face.Has(letter))
        // Marks such as the soft hyphen are invisible.
        || Rune.GetUnicodeCategory(letter) == UnicodeCategory.Format);

    public float WidthOf(string text, float size)
    {
        var width = 0f;
        foreach (var piece in PiecesOf(text)) width += piece.Shape(x: 0, size).Width;
        return width;
    }

    /// <summary>
    /// Returns the horizontal spans of a part of a line. There are several if the direction of writing changes within the part. In a span
    /// that is written from right to left, From is greater than To.
    /// </summary>
    public IEnumerable<(float From, float To)> SpansOf(string text, int start, int end, float size)
    {
        var x = 0f;
        foreach (var piece in PiecesOf(text))
        {
            var width = piece.Shape(x: 0, size).Width;
            var startInPiece = Math.Max(start - piece.Start, 0);
            var endInPiece = Math.Min(end - piece.Start, piece.Text.Length);
            if (startInPiece < endInPiece) yield return (DistanceTo(startInPiece), DistanceTo(endInPiece));
            x += width;

            float DistanceTo(int indexInPiece)
            {
                var widthBefore = (piece with { Text = piece.Text[..indexInPiece] }).Shape(x: 0, size).Width;
                return piece.IsRightToLeft ? x + width - widthBefore : x + widthBefore;
            }
        }
    }

    /// <summary>Returns the distance from the start of a line to a caret that has this number of characters before it.</summary>
    public float PlaceOf(string text, int caret, float size) =>
        caret == 0 ? SpansOf(text, 0, 1, size).FirstOrDefault().From : SpansOf(text, caret - 1, caret, size).FirstOrDefault().To;

    public void Dispose()
    {
        own.Dispose();
        foreach (var face in borrowed) face.Dispose();
    }

    /// <summary>Returns the letters of one line, with the baseline starting at (0, 0), or null if there are none.</summary>
    internal SKTextBlob? Typeset(string text, float size)
    {
        using var builder = new SKTextBlobBuilder();
        var x = 0f;
        foreach (var piece in PiecesOf(text))
        {
            var shape = piece.Shape(x, size);
            builder.AddPositionedRun(Array.ConvertAll(shape.Codepoints, glyph => (ushort)glyph), piece.Face.Font, shape.Points);
            x += shape.Width;
        }
        return builder.Build();
    }

    /// <summary>Splits a line into pieces of one typeface and one direction. The leftmost piece comes first.</summary>
    private List<Piece> PiecesOf(string text)
    {
        var pieces = new List<Piece>(1);
        var levels = Directions.Levels(text);
        var start = 0;
        var position = 0;
        var face = own;
        foreach (var letter in text.EnumerateRunes())
        {
            var isCombining = position > 0 && Directions.IsCombining(text[position]);
            var nextFace = isCombining && face.Has(letter) ? face : FaceOf(letter);
            if (position > start && (nextFace != face || levels?[position] != levels?[start]))
            {
                pieces.Add(new(face, text[start..position], start, levels?[start] ?? 0));
                start = position;
            }
            face = nextFace;
            position += letter.Utf16SequenceLength;
        }
        if (position > start) pieces.Add(new(face, text[start..], start, levels?[start] ?? 0));
        if (levels is not null) Directions.Arrange(pieces, piece => piece.Level);
        return pieces;
    }

    private Face FaceOf(Rune letter)
    {
        if (own.Has(letter)) return own;
        if (borrowed.Find(face => face.Has(letter)) is { } known) return known;
        if (lettersWithoutFace.Contains(letter.Value)) return own;
        if ((SKFontManager.Default.MatchCharacter(letter.Value) ?? SearchFolders(letter)) is { } found)
        {
            borrowed.Add(new Face(found));
            return borrowed[^1];
        }
        lettersWithoutFace.Add(letter.Value);
        return own;
    }

    // Some systems have typefaces, but no service that finds them.
    private static SKTypeface? SearchFolders(Rune letter)
    {
        var files = FontFolders.Where(Directory.Exists)
            // The pattern stands for ttf, otf and ttc.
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
        public bool IsRightToLeft => Level % 2 == 1;

        public SKShaper.Result Shape(float x, float size) => Face.Shape(Text, x, size, IsRightToLeft);
    }

    private sealed class Face(SKTypeface typeface) : IDisposable
    {
        public SKFont Font { get; } = new(typeface) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };

        private readonly SKShaper shaper = new(typeface);

        // The shaper makes narrow and wide spaces from the usual one.
        public bool Has(Rune letter) =>
            Font.ContainsGlyph(letter.Value) || Rune.GetUnicodeCategory(letter) == UnicodeCategory.SpaceSeparator;

        public SKShaper.Result Shape(string text, float x, float size, bool isRightToLeft)
        {
            if (text.Length == 0) return new();
            Font.Size = size;
            using var buffer = new HarfBuzzSharp.Buffer { Direction = isRightToLeft ? Direction.RightToLeft : Direction.LeftToRight };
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
