namespace Dornapel.Platform.Online;

/// <summary>Why a session has ended that its player has not ended himself.</summary>
public enum SessionEnd
{
    /// <summary>It has grown too old, or staff has taken the account off the player.</summary>
    Over,

    /// <summary>The player has deleted his data since: what is left of it elsewhere is to go too.</summary>
    Deleted,
}
