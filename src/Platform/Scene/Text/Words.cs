using System.Globalization;
using System.Text.RegularExpressions;
using Dornapel.Platform.Art;

namespace Dornapel.Platform.Scene;

/// <summary>
/// A text to show: either an entry of the table with its values, which is looked up again in every language, or a string, which stays as
/// it is. Marks ([[name]], {name:one|many}, &lt;b&gt;stress&lt;/b&gt;) work only in the table. In a text that a player has written, they
/// are ordinary letters.
/// </summary>
public sealed partial class Words
{
    private const string IconLetter = "\ufffc";

    /// <summary>Changes whenever these words may read differently.</summary>
    internal int Edition
    {
        get
        {
            if (texts is not null) return texts.Edition;
            return values.Sum(value => (value.Value as Words)?.Edition ?? 0);
        }
    }

    /// <summary>The text to use if the table lacks the key.</summary>
    internal string? Otherwise { get; init; }

    /// <summary>The table of texts, or null for words that are shown as they are.</summary>
    private readonly Texts? texts;

    /// <summary>The style of these words, with their string or their key in the table.</summary>
    private readonly Run own;
    /// <summary>The values for the marks of a text in the table. Joined words have their parts here, without names.</summary>
    private readonly (string Name, object Value)[] values;

    /// <summary>The number of the only line to show, or null for all.</summary>
    private int? line;

    internal Words(Texts texts, string key, (string Name, object Value)[] values) : this(new(key), values) => this.texts = texts;

    private Words(Run own, params (string Name, object Value)[] values)
    {
        this.own = own;
        this.values = values;
    }

    public static implicit operator Words(string text) => Plain(text);

    public static implicit operator string(Words words) => words.ToString();

    /// <summary>A string that is shown as it is.</summary>
    public static Words Plain(string text) => new(new Run(text));

    /// <summary>A square picture within a text.</summary>
    public static Words Icon(Picture picture) => new(new Run(IconLetter, Icon: picture));

    /// <summary>Joins words. A sentence should be one text with values instead, because other languages have another word order.</summary>
    public static Words Join(params IEnumerable<Words> parts) => new(new Run(""), [.. parts.Select(part => ("", (object)part))]);

    /// <summary>Returns the marks that stand for a value in a text of the table, such as [[name]].</summary>
    public static IEnumerable<string> ValuesIn(string text) =>
        Marks().Matches(text).Where(mark => mark.Value[0] != '<' && !mark.Groups["one"].Success).Select(mark => mark.Value);

    /// <summary>The names of the values that choose between singular and plural in a text of the table.</summary>
    public static IEnumerable<string> CountsIn(string text) =>
        Marks().Matches(text).Where(mark => mark.Groups["one"].Success).Select(mark => mark.Groups["name"].Value);

    /// <summary>Whether a text of the table has a misspelt mark, which the player would see as it is written.</summary>
    public static bool HasBrokenMark(string text) => BrokenMark().IsMatch(Marks().Replace(text, ""));

    /// <summary>The same words in a colour of their own.</summary>
    public Words In(Colour colour) => new(new Run("", colour), ("", this));

    /// <summary>The same words in the colour that their label uses for stress.</summary>
    public Words Stressed() => new(new Run("", IsStressed: true), ("", this));

    /// <summary>A single line of these words, counted from 0, without styles.</summary>
    public Words Line(int number) => new(new Run(""), ("", this)) { line = number };

    /// <summary>The current text, without styles.</summary>
    public override string ToString() => string.Concat(Runs().Select(run => run.Text));

    internal List<Run> Runs()
    {
        var runs = new List<Run>();
        Write(runs, default);
        runs.RemoveAll(run => run.Text.Length == 0);
        return runs;
    }

    private static void Write(List<Run> runs, Run style, object? value)
    {
        if (value is Words words) words.Write(runs, style);
        else runs.Add(style with { Text = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "" });
    }

    private void Write(List<Run> runs, Run outer)
    {
        var style = new Run("", own.Colour ?? outer.Colour, own.IsStressed || outer.IsStressed);
        if (line is { } number)
        {
            runs.Add(style with { Text = $"{values[0].Value}".Split('\n').ElementAtOrDefault(number) ?? "" });
            return;
        }
        if (texts is null)
        {
            runs.Add(style with { Text = own.Text, Icon = own.Icon });
            foreach (var (_, part) in values) Write(runs, style, part);
            return;
        }
        if (Otherwise is not null && !texts.Has(own.Text))
        {
            runs.Add(style with { Text = Otherwise });
            return;
        }
        // Copies the text of the table, with a value in place of each mark.
        var text = texts.Find(own.Text);
        var from = 0;
        foreach (Match mark in Marks().Matches(text))
        {
            var isStress = mark.Value[0] == '<';
            // Words without values show the marks as they are written.
            if (!isStress && values.Length == 0) continue;
            runs.Add(style with { Text = text[from..mark.Index] });
            from = mark.Index + mark.Length;
            var value = Array.Find(values, candidate => candidate.Name == mark.Groups["name"].Value).Value;
            if (isStress) style = style with { IsStressed = mark.Value == "<b>" || outer.IsStressed };
            else if (mark.Groups["one"].Success) Write(runs, style, mark.Groups[texts.IsSingular($"{value}") ? "one" : "many"].Value);
            else Write(runs, style, value);
        }
        runs.Add(style with { Text = text[from..] });
    }

    [GeneratedRegex(@"\[\[(?<name>[^\]]+)\]\]|\{(?<name>\d)\}|\{(?<name>\w+):(?<one>[^|{}]*)\|(?<many>[^|{}]*)\}|</?b>")]
    private static partial Regex Marks();

    // A "<" before anything but a letter is part of the text, as in "< 5".
    [GeneratedRegex(@"[{}]|\[\[|\]\]|<[a-zA-Z/]")]
    private static partial Regex BrokenMark();
}
