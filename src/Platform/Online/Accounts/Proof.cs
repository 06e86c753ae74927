namespace Dornapel.Platform.Online;

/// <summary>The proof of identity with which a game signs its player in at a server.</summary>
/// <param name="Secret">The provider's token, or the key of a local account.</param>
/// <param name="Email">The provider's answer to the game, like the name and the picture: not every provider puts them into the
/// token.</param>
internal sealed record Proof(string Secret, string Email = "", string Name = "", string Picture = "")
{
    public override string ToString() => nameof(Proof);
}
