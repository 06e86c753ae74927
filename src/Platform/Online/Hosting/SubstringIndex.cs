using System.Collections.Concurrent;

namespace Dornapel.Platform.Online;

/// <summary>
/// Finds documents by any part of a text, at a cost that depends only on the number of results. The index has a small document for each
/// ending of a text: ANNA, NNA, NA and A. Its id begins with the ending, so a search for NN finds the ids that begin with NN. Another
/// small document has the whole text, so that exact matches come first.
/// </summary>
internal sealed class SubstringIndex(LocalHost host)
{
    private const string Root = "_parts";
    private const int MaxTextLength = 40;
    private const int MaxFilledAtOnce = 100;

    private static readonly Document Empty = new("", 0, new Fields().ToJson());

    private readonly ConcurrentDictionary<string, Task> filled = [];

    private IReadOnlyList<(string Collection, string Field)> Searched => host.Rules?.Searched ?? [];

    /// <summary>Adds the documents that are older than the index. The first search waits for this.</summary>
    public async Task Fill()
    {
        foreach (var (collection, field) in Searched) await EnsureFilled(collection, field);
    }

    /// <summary>Returns the index entries that a write changes: usually none, because few writes change a searched text.</summary>
    public IEnumerable<Entry> Follow(Document? before, Entry written)
    {
        var collection = DocumentPath.CollectionOf(written.Path);
        return from searched in Searched
               where searched.Collection == collection
                   && (before?.Text(searched.Field) ?? "") != (written.Document?.Text(searched.Field) ?? "")
               let field = searched.Field
               let old = EntryPaths(before, collection, field).ToHashSet()
               let now = EntryPaths(written.Document, collection, field).ToHashSet()
               from path in old.Union(now)
               where !old.Contains(path) || !now.Contains(path)
               select new Entry(path, now.Contains(path) ? Empty with { Path = path, Version = written.Document!.Version } : null);
    }

    public async Task<IReadOnlyList<Document>> Find(Query query, CallContext context)
    {
        var collection = query.Collection;
        var filter = query.Filters[0];
        // A device on its own has few documents, and no rules that name the searched fields.
        if (host.Rules is null) return await GoThrough(query, context);
        await EnsureFilled(collection, filter.Field);
        var text = Fold(filter.Text!);
        // A document has an entry for each ending, so several of the entries found may lead to the same document.
        var maxEntries = Math.Min(4 * query.Limit, Query.MaxLimit);
        List<string> paths =
        [
            .. await FindPaths(WholeTextsPath(collection, filter.Field), $"{text}|", query.Limit),
            .. await FindPaths(EndingsPath(collection, filter.Field), text, maxEntries),
        ];
        var documents = await host.Store.Read([.. paths.Distinct().Take(query.Limit)], context);
        return [.. documents.Where(query.Matches).Order(query)];

        async Task<IEnumerable<string>> FindPaths(string root, string beginning, int limit)
        {
            var entries = await host.Store.Find(new(root) { After = beginning, Limit = limit }, context);
            return entries.Select(entry => entry.Id)
                .TakeWhile(id => id.StartsWith(beginning, StringComparison.Ordinal))
                .Select(id => $"{collection}/{id[(id.LastIndexOf('|') + 1)..]}");
        }
    }

    private static string EndingsPath(string collection, string field) => $"{Root}/{collection}/{field}";

    private static string WholeTextsPath(string collection, string field) => $"{EndingsPath(collection, field)}.whole";

    private static IEnumerable<string> EntryPaths(Document? document, string collection, string field)
    {
        var text = document?.Text(field) ?? "";
        if (text != "") yield return $"{WholeTextsPath(collection, field)}/{Fold(text)}|{document!.Id}";
        for (var i = 0; i < Math.Min(text.Length, MaxTextLength); i++)
            if (!char.IsLowSurrogate(text[i])) yield return $"{EndingsPath(collection, field)}/{Fold(text[i..])}|{document!.Id}";
    }

    // An id can contain neither a slash, nor the character \0, nor half a surrogate pair. So different texts may become the same here, and
    // a search also checks the text in the document itself.
    private static string Fold(string text)
    {
        if (text.Length > MaxTextLength)
        {
            var wouldSplitPair = char.IsHighSurrogate(text[MaxTextLength - 1]);
            text = text[..(wouldSplitPair ? MaxTextLength - 1 : MaxTextLength)];
        }
        return text.ToUpperInvariant().Replace('/', ' ').Replace('\0', ' ');
    }

    private async Task<IReadOnlyList<Document>> GoThrough(Query query, CallContext context)
    {
        var found = new List<Document>();
        var text = Fold(query.Filters[0].Text!);
        string? last = null;
        while (await host.Store.Find(new(query.Collection) { After = last }, context) is [.., var end] page)
        {
            found.AddRange(page.Where(query.Matches));
            last = end.Id;
        }
        // Exact matches must be among the results, so they come first until the limit has been applied.
        return [.. found.OrderByDescending(document => Fold(document.Text(query.Filters[0].Field)) == text).Take(query.Limit).Order(query)];
    }

    private async Task EnsureFilled(string collection, string field)
    {
        var filling = filled.GetOrAdd(EndingsPath(collection, field), _ => Fill(collection, field));
        try
        {
            await filling;
        }
        catch
        {
            filled.TryRemove(new(EndingsPath(collection, field), filling));
            throw;
        }
    }

    private async Task Fill(string collection, string field)
    {
        var store = host.Store;
        // Here, "whole" means that the index is complete.
        var completionMark = $"{Root}/{collection}.{field}.whole";
        if ((await store.Read([completionMark])).Count > 0) return;
        string? last = null;
        while (await store.Find(new(collection) { After = last }) is [.., var end] page)
        {
            foreach (var group in page.Chunk(MaxFilledAtOnce))
            {
                IReadOnlyList<Document> documents = group;
                // The store refuses the entries when one of the documents has changed meanwhile.
                while (!await Add(documents)) documents = await store.Read([.. group.Select(document => document.Path)]);
            }
            last = end.Id;
        }
        await store.Commit(
            expected: new Dictionary<string, long>(), [new(completionMark, Empty with { Path = completionMark, Version = 1 })]);

        Task<bool> Add(IReadOnlyList<Document> documents) =>
            store.Commit(
                documents.ToDictionary(document => document.Path, document => document.Version),
                [.. documents.SelectMany(EntriesOf)]);

        IEnumerable<Entry> EntriesOf(Document document) => EntryPaths(document, collection, field).Distinct()
            .Select(path => new Entry(path, Empty with { Path = path, Version = document.Version }));
    }
}
