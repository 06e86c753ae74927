namespace Dornapel.Server;

/// <summary>Shows only the caller's own entries among another player's friends and requests.</summary>
internal sealed class OwnFriendEntries : DocumentView
{
    public override Document Show(Document document, string? player) =>
        document.With(new() { [FriendList.Field] = (FriendList.In(document) ?? new()).About(player).ToString() });

    public override Document Complete(Document before, Document written, string? player)
    {
        var part = FriendList.In(written);
        var isOnlyAboutCaller = part?.Without(player) is { Friends: [], Requests: [] };
        // Emptying the document makes the rules refuse the write. Otherwise a caller could add entries about others, and learn from the
        // answer whether they are among the hidden ones.
        if (!isOnlyAboutCaller) return written.With([]);

        var fields = before.ToFields();
        fields[FriendList.Field] = (FriendList.In(before) ?? new()).With(player, part!).ToString();
        return written.With(fields);
    }
}
