namespace Dornapel.Platform.Online;

/// <summary>How a call ended. Only after <see cref="Done"/> and <see cref="Unknown"/> can anything have been written.</summary>
public enum CloudStatus
{
    /// <summary>Something went wrong on the connection or at the host. This doesn't tell whether the document exists.</summary>
    Failed,

    Done,

    /// <summary>There is certainly no such document.</summary>
    Missing,

    /// <summary>Not allowed, or too large. Asking again does not help.</summary>
    Refused,

    /// <summary>No server can be reached.</summary>
    Offline,

    /// <summary>
    /// Others kept changing the documents that the transaction reads. When adding an account: it belongs to another player, or this player
    /// already has one of the same platform.
    /// </summary>
    Conflict,

    /// <summary>The write was sent, but never answered. It was stored once or not at all: read the document to find out.</summary>
    Unknown,
}
