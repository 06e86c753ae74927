namespace Dornapel.Platform.Online;

/// <param name="Document">For a removal, the last that was known of it.</param>
/// <param name="Before">What this listener knew of a modified document.</param>
public sealed record DocumentChange(ChangeKind Kind, Document Document, Document? Before = null);
