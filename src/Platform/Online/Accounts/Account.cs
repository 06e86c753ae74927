namespace Dornapel.Platform.Online;

/// <summary>An account that has signed in.</summary>
/// <param name="PlayerId">A decimal number that the host assigns.</param>
public sealed record Account(string PlayerId)
{
    /// <summary>The platform of a local account, which is only a key that this installation stores.</summary>
    public const string Local = "LOCAL";

    /// <summary>The platform of an id that belongs to this installation until an account joins it.</summary>
    public const string Device = "Device";

    /// <summary>This sign-in has created the player.</summary>
    public bool IsNew { get; init; }

    /// <summary>
    /// Stays the same whenever this account signs in, even at a host that has lost its documents and assigned another id.
    /// </summary>
    public string Fingerprint { get; init; } = "";

    /// <summary>
    /// When the player last deleted their data, in ticks; 0 for never. Any progress from before it must be deleted, on every device.
    /// </summary>
    public long DeletedAt { get; init; }

    /// <summary>From the provider, like the name and the picture. Empty for a local account.</summary>
    public string Email { get; init; } = "";

    public string Name { get; init; } = "";

    public string Picture { get; init; } = "";
}
