namespace Dornapel.Server;

/// <summary>A permission for one kind of write. It applies if all of its clauses hold.</summary>
/// <param name="Name">Describes the write in the log.</param>
/// <param name="Clauses">Checked in this order, so each may rely on those before it.</param>
public sealed record Permission<T>(string Name, params IReadOnlyList<Func<T, bool>> Clauses)
{
    /// <summary>Returns null if a permission applies, otherwise, for each permission, the first clause that doesn't hold.</summary>
    public static string? Refusal(IReadOnlyList<Permission<T>> permissions, T subject)
    {
        var refusals = new List<string>();
        foreach (var permission in permissions)
        {
            if (FirstRefusal(permission.Clauses, subject) is not { } clause) return null;
            refusals.Add($"{permission.Name}: {clause}");
        }
        return refusals.Count > 0 ? $"not {string.Join(", ", refusals)}" : "nobody may";
    }

    /// <summary>Returns the name of the first clause that doesn't hold.</summary>
    public static string? FirstRefusal(IReadOnlyList<Func<T, bool>> clauses, T subject) =>
        clauses.FirstOrDefault(clause => !clause(subject))?.Method.Name;
}
