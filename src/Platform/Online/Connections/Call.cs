using System.Text.Json.Serialization;

namespace Dornapel.Platform.Online;

/// <summary>A request from a game to its host. The calls of one connection are answered in their order.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "call")]
[JsonDerivedType(typeof(Hello), "hello")]
[JsonDerivedType(typeof(Find), "find")]
[JsonDerivedType(typeof(Commit), "commit")]
[JsonDerivedType(typeof(Listen), "listen")]
[JsonDerivedType(typeof(Unlisten), "unlisten")]
[JsonDerivedType(typeof(SignIn), "signIn")]
[JsonDerivedType(typeof(SignOut), "signOut")]
[JsonDerivedType(typeof(Online), "online")]
[JsonDerivedType(typeof(About), "about")]
public abstract record Call
{
    /// <summary>The number of the call. Its reply has the same number.</summary>
    public long Number { get; init; }

    /// <summary>The first call of a connection. It identifies the caller for as long as the connection lasts.</summary>
    public sealed record Hello(string? Session = null, string? StaffKey = null) : Call
    {
        // The secrets must not get into a log.
        public override string ToString() => nameof(Hello);
    }

    public sealed record Find(Query Query) : Call;

    /// <param name="Read">The versions that the writes are based on; 0 for a document that was missing.</param>
    /// <param name="Receipt">Of all commits with the same receipt, only one is stored.</param>
    public sealed record Commit(IReadOnlyList<Write> Writes, IReadOnlyDictionary<string, long>? Read = null, Guid? Receipt = null) : Call
    {
        /// <summary>Whether these writes delete the player's data. All of the player's sessions then end.</summary>
        public bool DeletesPlayer { get; init; }
    }

    public sealed record Listen(int Listener, Query Query) : Call;

    public sealed record Unlisten(int Listener) : Call;

    /// <param name="Proof">The provider's token, or the key of a local account.</param>
    /// <param name="Device">A secret of this installation.</param>
    /// <param name="Adds">Whether to add the account to the player of this connection. Otherwise the account signs in to its own
    /// player.</param>
    public sealed record SignIn(string Platform, string Proof, string Device, bool Adds = false) : Call
    {
        // The secrets must not get into a log.
        public override string ToString() => nameof(SignIn);
    }

    public sealed record SignOut : Call;

    /// <summary>Asks which of these players are connected.</summary>
    public sealed record Online(IReadOnlyList<string> Players) : Call;

    /// <summary>Asks for the time and the providers to sign in with.</summary>
    public sealed record About : Call;
}
