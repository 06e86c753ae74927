namespace Dornapel.Platform.Online;

/// <summary>How a call ended. After anything but <see cref="Done"/> and <see cref="Unknown"/> nothing has been written.</summary>
public enum CloudStatus
{
    /// <summary>Something went wrong on the connection or at the host. The document may or may not exist.</summary>
    Failed,

    Done,

    /// <summary>There is certainly no such document.</summary>
    Missing,

    /// <summary>Not allowed, or too large. Asking again does not help.</summary>
    Refused,

    /// <summary>No server can be reached.</summary>
    Offline,

    /// <summary>Others kept changing the documents that the transaction reads, or the account is taken.</summary>
    Conflict,

    /// <summary>The write was sent, but never answered. It was stored once or not at all: read the document to find out.</summary>
    Unknown,
}
