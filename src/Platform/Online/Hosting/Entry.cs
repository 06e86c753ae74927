namespace Dornapel.Platform.Online;

/// <summary>The new content of a path in a store: a document, which may expire, or nothing.</summary>
public sealed record Entry(string Path, Document? Document, DateTime? Expires = null);
