namespace Dornapel.Platform.Online;

/// <summary>Serves the queries of a collection that filter and order by the first of these fields, in this order.</summary>
public sealed record DocumentIndex(string Collection, params string[] Fields)
{
    /// <summary>
    /// Its one field holds an array of texts, to be asked what it contains. Only for a small collection: each is looked at.
    /// </summary>
    public bool IsOfArray { get; init; }

    /// <summary>Says what the index holds, so that a changed one is made anew.</summary>
    public string Name => $"by_{Secrets.Hash($"{Collection} {string.Join(' ', Fields)}")[..16]}";
}
