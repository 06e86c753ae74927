using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dornapel.Platform.Online;

/// <summary>
/// Selects documents of a collection, sorts them and limits their number. Without an order, or in a tie, they are sorted by id. Documents
/// without a whole number in a field of the order are left out. An order by <see cref="Written"/> leaves out only empty documents.
/// </summary>
public sealed record Query(string Collection) : IComparer<Document>
{
    /// <summary>The maximum number of documents that a query returns.</summary>
    public const int MaxLimit = 500;

    /// <summary>In <see cref="Order"/>, this name stands for the time of a document's last write.</summary>
    public const string Written = "_written";

    private const int MaxConditions = 6;

    /// <summary>Selects only the document with this id.</summary>
    public string? Id { get; init; }

    public IReadOnlyList<Filter> Filters { get; init; } = [];

    public IReadOnlyList<Ordering> Order { get; init; } = [];

    public int Limit { get; init; } = MaxLimit;

    /// <summary>Selects only ids after this one, to page through a collection that is larger than one answer.</summary>
    public string? After { get; init; }

    /// <summary>The fields that an index must begin with to serve this query. Those with an exact value come first.</summary>
    [JsonIgnore]
    public IEnumerable<string> IndexedFields =>
        Filters.OrderBy(filter => filter.Kind != FilterKind.Equal).Select(filter => filter.Field).Union(Order.Select(by => by.Field));

    /// <summary>Whether the query looks for a part of a text (<see cref="WherePart"/>).</summary>
    [JsonIgnore]
    public bool IsSearch => Filters.Any(filter => filter.Kind == FilterKind.Part);

    public static Query One(string path) => new(DocumentPath.CollectionOf(path)) { Id = DocumentPath.IdOf(path) };

    public Query WhereEqual(string field, string text) => Where(new(field, FilterKind.Equal, Text: text));

    public Query WhereEqual(string field, long number) => Where(new(field, FilterKind.Equal, number));

    public Query WhereGreater(string field, long number) => Where(new(field, FilterKind.Greater, number));

    public Query WhereLess(string field, long number) => Where(new(field, FilterKind.Less, number));

    /// <summary>The field must be an array that contains the text.</summary>
    public Query WhereContains(string field, string text) => Where(new(field, FilterKind.Contains, Text: text));

    /// <summary>
    /// The field's text must contain this part, in either letter case. Such a query allows nothing else but a limit, and no listeners. When
    /// more documents match than the limit, exact matches are sure to be among the results; the others are any that match.
    /// </summary>
    public Query WherePart(string field, string part) => Where(new(field, FilterKind.Part, Text: part));

    public Query OrderBy(string field) => this with { Order = [.. Order, new(field, IsDescending: false)] };

    public Query OrderByDescending(string field) => this with { Order = [.. Order, new(field, IsDescending: true)] };

    /// <summary>The documents that were written last come first.</summary>
    public Query NewestFirst() => OrderByDescending(Written);

    public Query Take(int count) => this with { Limit = Math.Clamp(count, 1, MaxLimit) };

    public int Compare(Document? x, Document? y)
    {
        foreach (var (field, isDescending) in Order)
        {
            var order = Nullable.Compare(NumberIn(x!, field), NumberIn(y!, field));
            if (order != 0) return isDescending ? -order : order;
        }
        return string.CompareOrdinal(x!.Path, y!.Path);
    }

    /// <summary>Equal queries have the same text.</summary>
    public override string ToString() =>
        Path ?? $"{Collection} {Fields.ToJson(Filters.Select(AsList))} {string.Join(' ', Order)} {Limit} {After}";

    internal string? Path => Id is null ? null : $"{Collection}/{Id}";

    internal bool IsWellFormed
    {
        get
        {
            var conditions = Filters.Count + Order.Count;
            if (!DocumentPath.IsCollection(Collection) || Limit is < 1 or > MaxLimit || conditions > MaxConditions) return false;
            // Neither an id nor a page can be combined with anything else.
            if (Id is not null && (conditions > 0 || !DocumentPath.IsName(Id))) return false;
            if (After is not null && (conditions > 0 || Id is not null || !DocumentPath.IsName(After))) return false;
            return Filters.All(filter => filter is { IsWellFormed: true, Field: not Written })
                && Order.All(by => DocumentPath.IsName(by?.Field))
                && (!IsSearch || conditions == 1);
        }
    }

    internal bool Matches(Document document) => (After is null || string.CompareOrdinal(document.Id, After) > 0)
        && Filters.All(filter => filter.Holds(document))
        && Order.All(by => by.Field == Written ? document.Keys.Any() : NumberIn(document, by.Field) is not null);

    internal static long? NumberIn(Document document, string field)
    {
        if (field == Written) return document.Version;
        return document[field] is { ValueKind: JsonValueKind.Number } value && value.TryGetInt64(out var number) ? number : null;
    }

    private Query Where(Filter filter) => this with { Filters = [.. Filters, filter] };

    private static object?[] AsList(Filter filter) => [filter.Field, (int)filter.Kind, filter.Number, filter.Text];
}
