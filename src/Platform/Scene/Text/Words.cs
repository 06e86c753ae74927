using System.Globalization;
using System.Text.RegularExpressions;
using Dornapel.Platform.Art;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Something to say: a text of the table with its values, which is looked up anew in every language, or a string, which stays as it
/// is. Only the table is read for marks ([[name]], {name:one|many}, &lt;b&gt;stress&lt;/b&gt;): whatever a player has written is letters
/// and no more.
/// </summary>
public sealed partial class Words
{
    private const string IconLetter = "\ufffc";

    /// <summary>Changes whenever these words may read differently.</summary>
    internal int Edition => texts?.Edition ?? (values.Length == 0 ? 0 : values.Sum(value => (value.Value as Words)?.Edition ?? 0));

    /// <summary>What is said where the table lacks the key.</summary>
    internal string? Otherwise { get; init; }

    private readonly Texts? texts;
    private readonly Run own;
    private readonly (string Name, object Value)[] values;
    private int? line;

    internal Words(Texts texts, string key, (string Name, object Value)[] values) : this(new(key), values) => this.texts = texts;

    private Words(Run own, params (string Name, object Value)[] values)
    {
        this.own = own;
        this.values = values;
    }

    public static implicit operator Words(string text) => Plain(text);

    public static implicit operator string(Words words) => words.ToString();

    /// <summary>Letters that are shown as they are.</summary>
    public static Words Plain(string text) => new(new Run(text));

    /// <summary>A square picture among the letters.</summary>
    public static Words Icon(Picture picture) => new(new Run(IconLetter, Icon: picture));

    /// <summary>One after the other. A sentence is better one text with values: other languages have another order.</summary>
    public static Words Join(params IEnumerable<Words> parts) => new(new Run(""), [.. parts.Select(part => ("", (object)part))]);

    /// <summary>The places for values in a text of a table, as they are written there.</summary>
    public static IEnumerable<string> ValuesIn(string text) =>
        Marks().Matches(text).Where(mark => mark.Value[0] != '<' && !mark.Groups["one"].Success).Select(mark => mark.Value);

    /// <summary>The names of the values by which a text of a table chooses between singular and plural.</summary>
    public static IEnumerable<string> CountsIn(string text) =>
        Marks().Matches(text).Where(mark => mark.Groups["one"].Success).Select(mark => mark.Groups["name"].Value);

    /// <summary>The same words in a colour of their own.</summary>
    public Words In(Colour colour) => new(new Run("", colour), ("", this));

    /// <summary>The same words in the colour in which their label stresses.</summary>
    public Words Stressed() => new(new Run("", IsStressed: true), ("", this));

    /// <summary>Only one of their lines, from 0, without its styles.</summary>
    public Words Line(int number) => new(new Run(""), ("", this)) { line = number };

    /// <summary>How they read now, without styles.</summary>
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
        var text = texts.Find(own.Text);
        var from = 0;
        foreach (Match mark in Marks().Matches(text))
        {
            var isStress = mark.Value[0] == '<';
            if (!isStress && values.Length == 0) continue;
            runs.Add(style with { Text = text[from..mark.Index] });
            from = mark.Index + mark.Length;
            var value = Array.Find(values, value => value.Name == mark.Groups["name"].Value).Value;
            if (isStress) style = style with { IsStressed = mark.Value == "<b>" || outer.IsStressed };
            else if (mark.Groups["one"].Success) Write(runs, style, mark.Groups[texts.IsSingular($"{value}") ? "one" : "many"].Value);
            else Write(runs, style, value);
        }
        runs.Add(style with { Text = text[from..] });
    }

    [GeneratedRegex(@"\[\[(?<name>[^\]]+)\]\]|\{(?<name>\d)\}|\{(?<name>\w+):(?<one>[^|{}]*)\|(?<many>[^|{}]*)\}|</?b>")]
    private static partial Regex Marks();
}
