namespace Dornapel.Platform.Online;

public enum WriteKind
{
    /// <summary>Replaces the document.</summary>
    Set,

    /// <summary>Changes some fields. Creates the document if it is missing.</summary>
    Merge,

    /// <summary>Changes some fields. Fails if the document is missing.</summary>
    Update,

    Delete,
}
