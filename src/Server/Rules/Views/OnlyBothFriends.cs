namespace Dornapel.Server;

/// <summary>Shows a private chat only to its two friends.</summary>
internal sealed class OnlyBothFriends : DocumentView
{
    public override bool ShowsAllTo(Document document, string? player) => Friendship.In(document)?.Includes(player) == true;

    public override Document? Show(Document document, string? player) => null;
}
