namespace Dornapel.Platform.Online;

/// <summary>Decides who may do what. A host without rules, such as the one on a player's own device, trusts everybody.</summary>
public interface IRules
{
    /// <summary>A caller who may not read a document may not write it either.</summary>
    bool MayRead(Query query, DocumentTransaction transaction);

    /// <summary>
    /// Called when <see cref="MayRead"/> has returned false. Returns a function that picks the part of each document that the caller may
    /// still see, or null to refuse the query.
    /// </summary>
    Func<Document, Document?>? OutsiderView(Query query, Caller caller);

    /// <summary>Called when <see cref="MayRead"/> has returned true. Returns the part that the caller may see, or null for none.</summary>
    Document? Show(Document document, Caller caller);

    /// <summary>Puts the hidden part back after the caller has edited the visible one.</summary>
    Document? Complete(Document? before, Document? written, Caller caller);

    /// <summary>The fields that can be searched for any part of their text.</summary>
    IReadOnlyList<(string Collection, string Field)> Searched { get; }

    /// <summary>Returns updates that make room for this write, by deleting entries of other callers.</summary>
    IEnumerable<Write> MakeRoom(string path, DocumentTransaction transaction);

    /// <summary>Returns why the caller may not write what the transaction has put at the path; null if they may.</summary>
    string? Refusal(string path, DocumentTransaction transaction);
}
