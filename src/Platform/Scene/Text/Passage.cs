using System.Globalization;

namespace Dornapel.Platform.Scene;

/// <summary>A text in its current language, and the rules by which it breaks into lines.</summary>
internal sealed class Passage(IReadOnlyList<Run> runs)
{
    /// <summary>The size of a picture in the text, as a share of the type size.</summary>
    public const float IconSize = 1.15f;

    /// <summary>The last line counts as short if it is below this share of the longest.</summary>
    private const float ShortLine = 0.6f;

    private const string Punctuation = "!?:;»%";

    public static readonly Passage Empty = new([]);

    public IReadOnlyList<Run> Runs => runs;

    public string Text { get; } = string.Concat(runs.Select(run => run.Text));

    public static float WidthOf(Run run, Lettering lettering, float font) =>
        run.Icon is null ? lettering.WidthOf(run.Text, font) : font * IconSize;

    public IEnumerable<Run> Between(int from, int to)
    {
        var start = 0;
        foreach (var run in runs)
        {
            var first = Math.Max(from - start, 0);
            var last = Math.Min(to - start, run.Text.Length);
            if (first < last) yield return run with { Text = run.Text[first..last] };
            start += run.Text.Length;
        }
    }

    /// <summary>Breaks the text so that the lines of each paragraph have similar lengths, and none holds a single short word.</summary>
    /// <inheritdoc cref="Break"/>
    public List<Line> BreakEvenly(Lettering lettering, float font, float maxWidth, float maxWordWidth)
    {
        var lines = new List<Line>();
        for (var from = 0; from <= Text.Length; from = lines[^1].To + 1)
        {
            var end = EndOfParagraph(from);
            var best = Fold(lettering, font, from, end, maxWidth, maxWordWidth);
            var longest = best.Max(line => line.Width);
            var endsInShortLine = best.Count > 1 && best[^1].Width < longest * ShortLine;

            // If the last line is short, searches for the smallest width that needs no more lines.
            var low = longest / 2;
            var high = longest;
            while (endsInShortLine && high - low > font / 2)
            {
                var middle = (low + high) / 2;
                var narrower = Fold(lettering, font, from, end, middle, maxWordWidth);
                var isGood = narrower.Count == best.Count && narrower.TrueForAll(line => line.Width <= longest);
                if (isGood)
                {
                    best = narrower;
                    high = middle;
                }
                else
                {
                    low = middle;
                }
            }
            lines.AddRange(best);
        }
        return lines;
    }

    /// <param name="maxWordWidth">A word wider than this is broken anywhere: an address, or a script that has no spaces.</param>
    public List<Line> Break(Lettering lettering, float font, float maxWidth, float maxWordWidth)
    {
        var lines = new List<Line>();
        for (var from = 0; from <= Text.Length; from = lines[^1].To + 1)
            lines.AddRange(Fold(lettering, font, from, EndOfParagraph(from), maxWidth, maxWordWidth));
        return lines;
    }

    /// <summary>Returns as much as fits into one line, followed by dots.</summary>
    public Passage Cut(Lettering lettering, float font, float maxWidth)
    {
        const string dots = "...";
        var end = LettersWithin(lettering, font, 0, Text.Length, maxWidth - lettering.WidthOf(dots, font));
        return new([.. Between(0, end), new(dots)]);
    }

    public bool SplitsWordAt(int place) => place > 0 && place < Text.Length && char.IsLetter(Text[place - 1]) && char.IsLetter(Text[place]);

    /// <summary>Breaks a part of the text into lines.</summary>
    private List<Line> Fold(Lettering lettering, float font, int from, int end, float maxWidth, float maxWordWidth)
    {
        var lines = new List<Line>();
        var width = Measure(lettering, font, from, end);
        while (width > maxWidth)
        {
            var to = EndOfLine();
            if (to >= end) break;
            lines.Add(new(from, to, Measure(lettering, font, from, to)));
            from = Text[to] == ' ' ? to + 1 : to;
            width = Measure(lettering, font, from, end);
        }
        lines.Add(new(from, end, width));
        return lines;

        int EndOfLine()
        {
            var to = NextGap(from, end);
            if (Measure(lettering, font, from, to) > maxWordWidth) return LettersWithin(lettering, font, from, to, maxWidth);
            while (to < end)
            {
                var further = NextGap(to + 1, end);
                if (Measure(lettering, font, from, further) > maxWidth) break;
                to = further;
            }
            return to;
        }
    }

    /// <summary>
    /// Returns the next place at which a line may end: a space, or after the hyphen of a long name. French has a space before some
    /// punctuation marks, and a line must not begin with one of those.
    /// </summary>
    private int NextGap(int from, int end)
    {
        for (var at = from; at < end; at++)
        {
            if (Text[at] == ' ' && !(at + 1 < end && Punctuation.Contains(Text[at + 1]))) return at;
            if (at > from + 1 && Text[at - 1] == '-' && char.IsLetter(Text[at - 2]) && char.IsLetter(Text[at])) return at;
        }
        return end;
    }

    private int EndOfParagraph(int from)
    {
        var lineBreak = Text.IndexOf('\n', from);
        return lineBreak >= 0 ? lineBreak : Text.Length;
    }

    // Returns the end of the letters that fit. It takes at least one, or breaking a narrow line would never end.
    private int LettersWithin(Lettering lettering, float font, int from, int end, float maxWidth)
    {
        var to = After(from);
        while (to < end && Measure(lettering, font, from, After(to)) <= maxWidth) to = After(to);
        return to;

        int After(int at) => at + StringInfo.GetNextTextElementLength(Text.AsSpan(at, end - at));
    }

    private float Measure(Lettering lettering, float font, int from, int to) => Between(from, to).Sum(run => WidthOf(run, lettering, font));

    public readonly record struct Line(int From, int To, float Width);
}
