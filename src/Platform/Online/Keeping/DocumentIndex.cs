namespace Dornapel.Platform.Online;

/// <summary>
/// Serves the queries of a collection that ask for the first of these fields to equal something, and order by all others in this
/// order, the highest first.
/// </summary>
public sealed record DocumentIndex(string Collection, params string[] Fields)
{
    /// <summary>
    /// Its one field holds an array of texts, to be asked what it contains. Only for a small collection: each is looked at.
    /// </summary>
    public bool IsOfArray { get; init; }

    /// <summary>Its one field holds a text, to be asked for any part of it. A store needs no index for that.</summary>
    public bool IsOfParts { get; init; }

    /// <summary>
    /// The index leads straight to what the query gives, in its order. Any other would first have to read all that its filters leave.
    /// </summary>
    public bool Leads(Query query)
    {
        if (IsOfParts || query.IsSearch) return IsOfParts && query.IsSearch && query.Filters[0].Field == Fields[0];
        if (IsOfArray) return query.Order.Count == 0 && query.Filters is [{ Kind: FilterKind.Contains } only] && only.Field == Fields[0];
        var equal = query.Filters.Where(filter => filter.Kind == FilterKind.Equal).Select(filter => filter.Field).ToHashSet();
        var rest = Fields.Skip(equal.Count).ToList();
        return equal.SetEquals(Fields.Take(equal.Count)) && rest.SequenceEqual(query.Order.Select(by => by.Field))
            && query.Order.All(by => by.IsDescending)
            && query.Filters.All(filter => equal.Contains(filter.Field)
                || (filter.Kind is FilterKind.Greater or FilterKind.Less && filter.Field == rest.FirstOrDefault()));
    }

    /// <summary>Says what the index holds, so that a changed one is made anew.</summary>
    public string Name => $"by_{Secrets.Hash($"{Collection} {string.Join(' ', Fields)}")[..16]}";
}
