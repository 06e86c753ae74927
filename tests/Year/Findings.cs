using System.Text.RegularExpressions;

namespace Dornapel.Tests.Year;

/// <summary>The results of one or more runs.</summary>
internal sealed partial class Findings
{
    private const int MaxKeyLength = 150;

    /// <summary>Each kind of fault once, with the steps that led to it.</summary>
    public List<string> Faults { get; } = [];

    public event Action<string>? Found;

    public Screens Screens { get; } = new();

    /// <summary>The number of times that each thing has happened, such as a warning, a payment or a kill of the game.</summary>
    public SortedDictionary<string, int> Counts { get; } = new(StringComparer.Ordinal);

    private readonly Lock gate = new();

    /// <summary>Counts an event. Returns true the first time. Numbers in the text make no difference.</summary>
    public bool Count(string what)
    {
        what = Digits().Replace(what.Split('\n')[0], "#");
        what = what[..Math.Min(what.Length, MaxKeyLength)];
        lock (gate)
        {
            var count = Counts.GetValueOrDefault(what) + 1;
            Counts[what] = count;
            return count == 1;
        }
    }

    public void Add(string fault, string story)
    {
        var isNew = Count($"FAULT {Preamble().Replace(fault, "")}");
        if (!isNew) return;

        lock (gate) Faults.Add($"{fault}\n{story}");
        Found?.Invoke($"{fault}\n{story}");
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();

    [GeneratedRegex("""^Step \d+, "[^"]*": (At action \d+, )?""")]
    private static partial Regex Preamble();
}
