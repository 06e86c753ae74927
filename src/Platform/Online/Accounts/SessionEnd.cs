namespace Dornapel.Platform.Online;

/// <summary>Why a session ended although the player did not sign out.</summary>
public enum SessionEnd
{
    /// <summary>The session has expired, or the account no longer belongs to the player.</summary>
    Over,

    /// <summary>The player has deleted their data since they signed in. What remains on this device must be deleted too.</summary>
    Deleted,
}
