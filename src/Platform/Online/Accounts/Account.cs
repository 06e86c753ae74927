namespace Dornapel.Platform.Online;

/// <summary>An account that has signed in.</summary>
/// <param name="PlayerId">A decimal number that the host assigns.</param>
public sealed record Account(string PlayerId)
{
    /// <summary>The sign-in platform of an account that has no provider, only a key that this installation stores.</summary>
    public const string Local = "LOCAL";

    /// <summary>The sign-in platform of a player who has never created an account. Only this installation identifies them.</summary>
    public const string Device = "Device";

    /// <summary>Whether this sign-in has created the player.</summary>
    public bool IsNew { get; init; }

    /// <summary>
    /// Identifies the account. It stays the same at every sign-in, even at a host that has lost its documents and assigned another player
    /// id.
    /// </summary>
    public string Fingerprint { get; init; } = "";

    /// <summary>
    /// The time at which the player last deleted their data, in ticks; 0 for never. Any progress from before it must be deleted, on every
    /// device.
    /// </summary>
    public long DeletedAt { get; init; }

    /// <summary>The e-mail address from the provider, which also gives the name and the picture. Empty for a local account.</summary>
    public string Email { get; init; } = "";

    public string Name { get; init; } = "";

    public string Picture { get; init; } = "";
}
