namespace Dornapel.Server;

/// <summary>One way in which something is allowed: all of its clauses hold.</summary>
/// <param name="Name">What somebody does who goes this way.</param>
/// <param name="Clauses">They are asked in this order, so each may rely on those before it.</param>
public sealed record Way<T>(string Name, params IReadOnlyList<Func<T, bool>> Clauses)
{
    /// <summary>Null when one of the ways is open, else the clause that closes each.</summary>
    public static string? Refusal(IReadOnlyList<Way<T>> ways, T it)
    {
        var refusals = new List<string>();
        foreach (var way in ways)
        {
            if (FirstRefusal(way.Clauses, it) is not { } clause) return null;
            refusals.Add($"{way.Name}: {clause}");
        }
        return refusals.Count > 0 ? $"not {string.Join(", ", refusals)}" : "nobody may";
    }

    /// <summary>The name of the first clause that doesn't hold.</summary>
    public static string? FirstRefusal(IReadOnlyList<Func<T, bool>> clauses, T it) =>
        clauses.FirstOrDefault(clause => !clause(it))?.Method.Name;
}
