namespace Dornapel.Server;

/// <summary>Of another player's friends and requests, only those that concern the caller.</summary>
internal sealed class OwnFriendEntries : Veil
{
    public override Document Show(Document document, string? player) =>
        document.With(new() { [FriendList.Field] = (FriendList.In(document) ?? new()).About(player).ToString() });

    public override Document Complete(Document before, Document written, string? player)
    {
        // What is no list, or speaks of third players, becomes a document that no rule allows. A right guess at an entry would pass.
        if (FriendList.In(written) is not { } part || part.Without(player) is not { Friends: [], Requests: [] }) return written.With([]);
        var fields = before.ToFields();
        fields[FriendList.Field] = (FriendList.In(before) ?? new()).With(player, part).ToString();
        return written.With(fields);
    }
}
