namespace Dornapel.Server;

/// <summary>Shows a friendship only to the two friends.</summary>
internal sealed class OnlyTheTwo : DocumentView
{
    public override bool ShowsAllTo(Document document, string? player) => Friendship.In(document)?.Includes(player) == true;

    public override Document? Show(Document document, string? player) => null;
}
