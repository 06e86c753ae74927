namespace Dornapel.Platform.Online;

/// <summary>How a call ended. After anything but <see cref="Done"/> and <see cref="Unknown"/> nothing has been written.</summary>
public enum CloudStatus
{
    /// <summary>Something went wrong on the way or at the other end. It says nothing about the documents.</summary>
    Failed,

    Done,

    /// <summary>It is certain that there is no such document.</summary>
    Missing,

    /// <summary>Not allowed, or too large. Asking again does not help.</summary>
    Refused,

    /// <summary>No server is in reach.</summary>
    Offline,

    /// <summary>Others kept changing what the write had read.</summary>
    Conflict,

    /// <summary>The write was sent and its answer never came: it counts once or not at all. Read to find out.</summary>
    Unknown,
}
