namespace Dornapel.Platform.Online;

/// <summary>Why a session ended although the player did not sign out.</summary>
public enum SessionEnd
{
    /// <summary>The session has expired, or staff has taken the account off the player.</summary>
    Over,

    /// <summary>The player has deleted their data since. What remains on this device must be deleted too.</summary>
    Deleted,
}
