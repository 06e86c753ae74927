namespace Dornapel.Platform.Online;

/// <summary>Who may do what. A keeper without rules trusts everybody, as it may on a player's own machine.</summary>
public interface IRules
{
    /// <summary>Whoever may not read a document may not write it either.</summary>
    bool MayRead(Query query, Inquiry inquiry);

    /// <summary>What a caller who may not read gets of each document that he asks for once; null when he is refused.</summary>
    Func<Document, Document?>? Glimpse(Query query, Caller caller);

    /// <summary>As much of the document as the caller may see; null for none of it.</summary>
    Document? Show(Document document, Caller caller);

    /// <summary>A caller writes on what was shown. This puts back what was not.</summary>
    Document? Complete(Document? before, Document? written, Caller caller);

    /// <summary>The fields that are searched by any part of their text.</summary>
    IReadOnlyList<(string Collection, string Field)> Searched { get; }

    /// <summary>Updates that take away what others have written, so that there is room for what the inquiry has put there.</summary>
    IEnumerable<Write> MakeRoom(string path, Inquiry inquiry);

    /// <summary>Null when the caller may write what the inquiry has put there, else what speaks against it.</summary>
    string? Refusal(string path, Inquiry inquiry);
}
