namespace Dornapel.Platform.Online;

/// <summary>The documents that the queries of one collection hold. Queries with the same document share it.</summary>
internal sealed class DocumentCache
{
    private readonly Dictionary<string, (Document Document, int Holders)> held = [];

    /// <summary>Returns the document, or the copy that is already here if it has the same version.</summary>
    public Document Take(Document document)
    {
        var (here, holders) = held.GetValueOrDefault(document.Path);
        if (here?.Version != document.Version) here = document;
        held[document.Path] = (here, holders + 1);
        return here;
    }

    public void Return(Document document)
    {
        var (here, holders) = held[document.Path];
        if (holders > 1) held[document.Path] = (here, holders - 1);
        else held.Remove(document.Path);
    }
}
