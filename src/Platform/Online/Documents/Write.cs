namespace Dornapel.Platform.Online;

/// <summary>One change of one document.</summary>
public sealed record Write(WriteKind Kind, string Path, IReadOnlyList<FieldEdit> Edits)
{
    private const int MostEdits = 10_000;

    /// <summary>The document becomes these fields and no others.</summary>
    public static Write Set(string path, Fields fields) => new(WriteKind.Set, path, fields.ToEdits());

    /// <summary>Other fields stay; a document that is missing is made.</summary>
    public static Write Merge(string path, Fields fields) => new(WriteKind.Merge, path, fields.ToEdits());

    /// <summary>Other fields stay; when the document is missing, that is the answer, and nothing is written.</summary>
    public static Write Update(string path, Fields fields) => new(WriteKind.Update, path, fields.ToEdits());

    /// <summary>The collections beneath the document stay.</summary>
    public static Write Delete(string path) => new(WriteKind.Delete, path, []);

    internal bool IsSound => Enum.IsDefined(Kind) && DocumentPath.IsDocument(Path) && Edits.Count <= MostEdits
        && Edits.All(edit => edit is { IsSound: true });

    internal Document? ApplyTo(Document? before, DateTime now)
    {
        if (Kind == WriteKind.Delete) return null;
        if (Kind == WriteKind.Set) before = null;
        var fields = before?.ToFields() ?? [];
        foreach (var edit in Edits) edit.ApplyTo(fields, before, now);
        return new(Path, 0, fields.ToJson());
    }
}
