namespace Dornapel.Platform.Online;

/// <summary>The proof of identity with which a game signs its player in at a server.</summary>
/// <param name="Secret">The provider's token, or the key of a local account.</param>
/// <param name="Email">Like the name and the picture, used only if the server's answer lacks it.</param>
internal sealed record Proof(string Secret, string Email = "", string Name = "", string Picture = "")
{
    // The secret must not get into a log.
    public override string ToString() => nameof(Proof);
}
