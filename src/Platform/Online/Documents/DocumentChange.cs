namespace Dornapel.Platform.Online;

/// <param name="Document">For a removal, the last version that this listener knew.</param>
/// <param name="Before">For a modification, the version that this listener knew before.</param>
public sealed record DocumentChange(ChangeKind Kind, Document Document, Document? Before = null);
