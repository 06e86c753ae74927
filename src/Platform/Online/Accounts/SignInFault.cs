namespace Dornapel.Platform.Online;

/// <summary>Why a sign-in failed.</summary>
public enum SignInFault
{
    /// <summary>Something went wrong; the log says more.</summary>
    Failed,

    /// <summary>The player has declined in the browser, or the provider doesn't let this player in.</summary>
    Declined,

    /// <summary>The provider or the server can't be reached.</summary>
    OutOfReach,

    /// <summary>The provider's certificate is not trusted.</summary>
    Untrusted,

    /// <summary>The server doesn't accept the provider's token.</summary>
    Refused,

    /// <summary>The account to be added belongs to another player, or the player already has one from the same provider.</summary>
    Taken,
}
