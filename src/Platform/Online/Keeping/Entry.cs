namespace Dornapel.Platform.Online;

/// <summary>What a store is to hold at a path: a document, perhaps only until some moment, or nothing.</summary>
public sealed record Entry(string Path, Document? Document, DateTime? Expires = null);
