namespace Dornapel.Platform.Online;

/// <summary>
/// Serves queries of a collection that require the first of these fields to equal something, and that order by all the others, in this
/// sequence, the highest first.
/// </summary>
public sealed record DocumentIndex(string Collection, params string[] Fields)
{
    /// <summary>
    /// Whether the only field is an array of texts, and queries ask for one of them. Use it only for small collections, because such a
    /// query looks at every document.
    /// </summary>
    public bool IsOfArray { get; init; }

    /// <summary>Whether the only field is a text, and queries ask for any part of it. A store needs no index for such queries.</summary>
    public bool IsOfSubstrings { get; init; }

    /// <summary>
    /// Whether the index leads straight to the query's result, in its order. Any other index would have to read everything that the filters
    /// leave.
    /// </summary>
    public bool Leads(Query query)
    {
        if (IsOfSubstrings || query.IsSearch) return IsOfSubstrings && query.IsSearch && query.Filters[0].Field == Fields[0];
        if (IsOfArray) return query.Order.Count == 0 && query.Filters is [{ Kind: FilterKind.Contains } only] && only.Field == Fields[0];
        var equal = query.Filters.Where(filter => filter.Kind == FilterKind.Equal).Select(filter => filter.Field).ToHashSet();
        var rest = Fields.Skip(equal.Count).ToList();
        var beginsWithEqual = equal.SetEquals(Fields.Take(equal.Count));
        var hasSameOrder = rest.SequenceEqual(query.Order.Select(by => by.Field)) && query.Order.All(by => by.IsDescending);
        return beginsWithEqual && hasSameOrder && query.Filters.All(filter => equal.Contains(filter.Field) || IsRangeOf(filter, rest));

        static bool IsRangeOf(Filter filter, List<string> fields) =>
            filter.Kind is FilterKind.Greater or FilterKind.Less && filter.Field == fields.FirstOrDefault();
    }

    /// <summary>A name that depends on the contents of the index, so that a changed index is built anew.</summary>
    public string Name => $"by_{Secrets.Hash($"{Collection} {string.Join(' ', Fields)}")[..16]}";
}
