using System.Globalization;

namespace Dornapel.Platform.Scene;

/// <summary>Words as they read at one moment, and how they break into lines.</summary>
internal sealed class Passage(IReadOnlyList<Run> runs)
{
    /// <summary>The side of a picture among the letters, as a share of the type size.</summary>
    public const float IconSize = 1.15f;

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
            var (first, last) = (Math.Max(from - start, 0), Math.Min(to - start, run.Text.Length));
            if (first < last) yield return run with { Text = run.Text[first..last] };
            start += run.Text.Length;
        }
    }

    /// <param name="longestWord">A word wider than this is broken anywhere: an address, or a script that has no spaces.</param>
    public List<Line> Break(Lettering lettering, float font, float widest, float longestWord)
    {
        var lines = new List<Line>();
        for (var from = 0; from <= Text.Length; from++)
        {
            var end = Next('\n', from, Text.Length);
            var width = Measure(lettering, font, from, end);
            while (width > widest && Fill(from, end) is var to && to < end)
            {
                lines.Add(new(from, to, Measure(lettering, font, from, to)));
                from = Text[to] == ' ' ? to + 1 : to;
                width = Measure(lettering, font, from, end);
            }
            lines.Add(new(from, end, width));
            from = end;
        }
        return lines;

        int Fill(int from, int end)
        {
            var to = Next(' ', from, end);
            if (Measure(lettering, font, from, to) > longestWord) return LettersWithin(lettering, font, from, to, widest);
            while (to < end && Next(' ', to + 1, end) is var further && Measure(lettering, font, from, further) <= widest) to = further;
            return to;
        }
    }

    /// <summary>As much as fits into one line, and dots.</summary>
    public Passage Cut(Lettering lettering, float font, float widest) =>
        new([.. Between(0, LettersWithin(lettering, font, 0, Text.Length, widest - lettering.WidthOf("...", font))), new("...")]);

    public bool SplitsWordAt(int place) => place > 0 && place < Text.Length && char.IsLetter(Text[place - 1]) && char.IsLetter(Text[place]);

    private int Next(char letter, int from, int end) => Text.IndexOf(letter, from, end - from) is >= 0 and var at ? at : end;

    // One letter at least, so that every line gets somewhere.
    private int LettersWithin(Lettering lettering, float font, int from, int end, float widest)
    {
        var to = After(from);
        while (to < end && Measure(lettering, font, from, After(to)) <= widest) to = After(to);
        return to;

        int After(int at) => at + StringInfo.GetNextTextElementLength(Text.AsSpan(at, end - at));
    }

    private float Measure(Lettering lettering, float font, int from, int to) => Between(from, to).Sum(run => WidthOf(run, lettering, font));

    public readonly record struct Line(int From, int To, float Width);
}
