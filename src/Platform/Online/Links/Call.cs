using System.Text.Json.Serialization;

namespace Dornapel.Platform.Online;

/// <summary>All that a game can ask of whoever keeps the documents. The calls of one link are answered in their order.</summary>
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
    /// <summary>Comes back in the reply.</summary>
    public long Number { get; init; }

    /// <summary>The first call of a link says who calls, for as long as the link lasts.</summary>
    public sealed record Hello(string? Session = null, string? StaffKey = null) : Call
    {
        public override string ToString() => nameof(Hello);
    }

    public sealed record Find(Query Query) : Call;

    /// <param name="Read">The versions on which the writes were decided; 0 for a document that was missing.</param>
    /// <param name="Receipt">Of all commits with the same receipt, one counts.</param>
    public sealed record Commit(IReadOnlyList<Write> Writes, IReadOnlyDictionary<string, long>? Read = null, Guid? Receipt = null) : Call
    {
        /// <summary>These are the player's last writes: he deletes his data, and all his sessions end.</summary>
        public bool DeletesPlayer { get; init; }
    }

    public sealed record Listen(int Listener, Query Query) : Call;

    public sealed record Unlisten(int Listener) : Call;

    /// <param name="Proof">The provider's token, or the key of a local account.</param>
    /// <param name="Device">A secret of this installation.</param>
    /// <param name="Adds">The account joins the player whose link it is. Without it, an account is never anybody's but its own.</param>
    public sealed record SignIn(string Platform, string Proof, string Device, bool Adds = false) : Call
    {
        public override string ToString() => nameof(SignIn);
    }

    public sealed record SignOut : Call;

    /// <summary>Asks who of these players has a live link.</summary>
    public sealed record Online(IReadOnlyList<string> Players) : Call;

    /// <summary>Asks for the time and the ways to sign in.</summary>
    public sealed record About : Call;
}
