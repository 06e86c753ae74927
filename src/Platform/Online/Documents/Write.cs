namespace Dornapel.Platform.Online;

/// <summary>One change of one document.</summary>
public sealed record Write(WriteKind Kind, string Path, IReadOnlyList<FieldEdit> Edits)
{
    private const int MaxEdits = 10_000;

    /// <summary>Replaces the whole document.</summary>
    public static Write Set(string path, Fields fields) => new(WriteKind.Set, path, fields.ToEdits());

    /// <summary>Changes these fields and keeps the others. Creates the document if it is missing.</summary>
    public static Write Merge(string path, Fields fields) => new(WriteKind.Merge, path, fields.ToEdits());

    /// <summary>
    /// Changes these fields and keeps the others. If the document is missing, nothing is written, and the answer is Missing.
    /// </summary>
    public static Write Update(string path, Fields fields) => new(WriteKind.Update, path, fields.ToEdits());

    /// <summary>Deletes the document, but not the collections beneath it.</summary>
    public static Write Delete(string path) => new(WriteKind.Delete, path, []);

    internal bool IsWellFormed => Enum.IsDefined(Kind) && DocumentPath.IsDocument(Path) && Edits.Count <= MaxEdits
        && Edits.All(edit => edit is { IsWellFormed: true });

    internal Document? ApplyTo(Document? before, DateTime now)
    {
        if (Kind == WriteKind.Delete) return null;
        if (Kind == WriteKind.Set) before = null;
        var fields = before?.ToFields() ?? [];
        foreach (var edit in Edits) edit.ApplyTo(fields, before, now);
        // The transaction sets the version.
        return new(Path, Version: 0, fields.ToJson());
    }
}
