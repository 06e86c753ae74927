namespace Dornapel.Platform.Online;

/// <summary>Serves the queries of a collection that filter and order by the first of these fields, in this order.</summary>
public sealed record DocumentIndex(string Collection, params string[] Fields)
{
    /// <summary>Says what the index holds, so that a changed one is made anew.</summary>
    public string Name => $"by_{Secrets.Hash($"{Collection} {string.Join(' ', Fields)}")[..16]}";
}
