namespace Dornapel.Platform.Online;

/// <summary>Why a sign-in has come to nothing, for the player to read.</summary>
public enum SignInFault
{
    /// <summary>Something went wrong; the log says more.</summary>
    Failed,

    /// <summary>The player, or the provider, has said no in the browser.</summary>
    Declined,

    /// <summary>The provider or the server can't be reached.</summary>
    OutOfReach,

    /// <summary>The provider's certificate is not trusted.</summary>
    Untrusted,

    /// <summary>The server does not believe the provider's word.</summary>
    Refused,

    /// <summary>The account to be added has a game of its own.</summary>
    Taken,
}
