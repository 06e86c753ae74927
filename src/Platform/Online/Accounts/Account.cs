namespace Dornapel.Platform.Online;

/// <summary>Who has signed in.</summary>
/// <param name="PlayerId">A decimal number, drawn where the documents are kept.</param>
public sealed record Account(string PlayerId)
{
    /// <summary>The platform of an account that is only a key which this installation keeps.</summary>
    public const string Local = "LOCAL";

    /// <summary>The platform of an id that belongs to this installation until an account joins it.</summary>
    public const string Device = "Device";

    /// <summary>The id was drawn for this sign-in.</summary>
    public bool IsNew { get; init; }

    /// <summary>The same whenever this account signs in, even at a host that has lost its documents and drawn another id.</summary>
    public string Fingerprint { get; init; } = "";

    /// <summary>When the player last deleted his data, in ticks; 0 for never. A game from before it is gone, wherever it lies.</summary>
    public long DeletedAt { get; init; }

    /// <summary>What the provider says of the person; empty for a local account.</summary>
    public string Email { get; init; } = "";

    public string Name { get; init; } = "";

    public string Picture { get; init; } = "";
}
