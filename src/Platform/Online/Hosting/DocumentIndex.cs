namespace Dornapel.Platform.Online;

/// <summary>
/// An index for queries that filter by exact values of its first fields, and sort by all the others, the highest first.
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
    /// Whether the index leads straight to the query's result, in its order. Otherwise the store would read more documents than it returns.
    /// </summary>
    public bool Leads(Query query)
    {
        if (query.IsSearch != IsOfSubstrings) return false;
        if (query.IsSearch) return query.Filters[0].Field == Fields[0];
        if (IsOfArray) return query.Order.Count == 0 && query.Filters is [{ Kind: FilterKind.Contains } only] && only.Field == Fields[0];
        var exactFields = query.Filters.Where(filter => filter.Kind == FilterKind.Equal).Select(filter => filter.Field).ToHashSet();
        var sortFields = Fields.Skip(exactFields.Count).ToList();
        var beginsWithExactFields = exactFields.SetEquals(Fields.Take(exactFields.Count));
        var hasSameOrder = sortFields.SequenceEqual(query.Order.Select(by => by.Field)) && query.Order.All(by => by.IsDescending);
        return beginsWithExactFields && hasSameOrder
            && query.Filters.All(filter => exactFields.Contains(filter.Field) || IsRangeOf(filter, sortFields));

        static bool IsRangeOf(Filter filter, List<string> fields) =>
            filter.Kind is FilterKind.Greater or FilterKind.Less && filter.Field == fields.FirstOrDefault();
    }

    /// <summary>A name made from the collection and the fields. If they change, a new index is built.</summary>
    public string Name => $"by_{Secrets.Hash($"{Collection} {string.Join(' ', Fields)}")[..16]}";
}
