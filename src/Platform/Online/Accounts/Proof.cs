namespace Dornapel.Platform.Online;

/// <summary>What a game shows a server to sign its player in.</summary>
/// <param name="Secret">The provider's token, or the key of a local account.</param>
/// <param name="Email">Like the name and the picture, what the provider says to the game alone: not all write it into the token.</param>
internal sealed record Proof(string Secret, string Email = "", string Name = "", string Picture = "")
{
    public override string ToString() => nameof(Proof);
}
