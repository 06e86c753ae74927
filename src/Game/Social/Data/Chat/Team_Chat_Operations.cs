using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>Writes and reads a team's chat: one document for each sender, one field for each message. Only single fields change.</summary>
public sealed partial class Team_Chat_Operations(SocialData social)
{
    /// <summary>A chat shows its members, and the latest senders up to this many: some have left, or ask to join.</summary>
    internal const int MostSenders = 100;

    private const int Kilobytes = 48;

    /// <summary>A crowd may go on writing while the chat is cleared.</summary>
    private const int MaxRounds = 10;

    private static readonly MessageType[] Talk =
    [
        MessageType.ChatType, MessageType.EmojiType, MessageType.ModifyTeamType, MessageType.LeaveType, MessageType.JoinedTeamType,
        MessageType.DemoteType, MessageType.PromoteType, MessageType.RequestInviteToJoinTeam,
    ];

    /// <summary>True once it is stored. Its time is then the second that it got: now if it had none, or the next free one.</summary>
    public async Task<bool> PostMessage(MessageTypesClass message)
    {
        message.Message = MessageTypesClass.Clean(message.Messagetype, message.Message);
        if (message.Messagetime == 0) message.Messagetime = social.Now;
        // A second request to join takes the place of the first.
        MessageType? clears = message.Messagetype == MessageType.RequestToJoinTeamType ? message.Messagetype : null;
        return message.Message != "" && await social.Change(async change =>
        {
            Post(change, message, await change.Read(PathOf(message)), clears);
            if (message.Messagetype == MessageType.RequestingHeartType)
                change.Stored += social.Game.Vexo_GameDelegates.Raise_RequestHeartHelp;
        });
    }

    /// <summary>Rewrites a message from its text of this very moment, so that two who help at once both count. True when it has.</summary>
    /// <param name="edit">Gives the new text, or null to leave it. It may add other writes, and may run more than once.</param>
    public async Task<bool> ChangeMessage(MessageTypesClass message, Func<string, Transaction, Task<string?>> edit)
    {
        string? text = null;
        return await social.Change(async change =>
        {
            var stored = (await change.Read(PathOf(message)))?.Text(message.Key).Split(':', 2);
            text = stored is [_, var old] ? await edit(old, change) : null;
            if (text is not null) change.Update(PathOf(message), new() { [message.Key] = $"{stored![0]}:{text}" });
        }) && text is not null;
    }

    public async Task<bool> DeleteMessage(MessageTypesClass message) => social.IsInReach
        && await social.Cloud.Update(PathOf(message), new() { [message.Key] = Fields.Delete }) is CloudStatus.Done or CloudStatus.Missing;

    /// <summary>
    /// In no order; null when it can't be read. Who is no member finds only the helps for him, and has
    /// <see cref="FetchOwnMessages"/>.
    /// </summary>
    public async Task<List<MessageTypesClass>?> FetchChatHistory(string teamID)
    {
        if (await FindSenders(teamID) is not { } senders) return null;
        return await social.LoadTeamUsers.LoadUsersData(senders.Select(sender => sender.Id))
            ? [.. senders.SelectMany(sender => MessagesIn(teamID, sender))] : null;
    }

    /// <summary>What the player has written to a team, his own or not; null when it can't be read.</summary>
    public async Task<List<MessageTypesClass>?> FetchOwnMessages(string teamID)
    {
        if (!social.IsInReach || social.PlayerId is not { } id) return null;
        var own = await social.Cloud.Read(DocumentPaths.GetChatUserDoc(teamID, id));
        return own.HasFailed ? null : own.IsThere ? [.. MessagesIn(teamID, own.Value)] : [];
    }

    /// <summary>A leader clears the chat. The founding, requests, helps and gifts stay.</summary>
    public Task<bool> DeleteAllChatTypeMessages(string teamID) => Clear(teamID, Talk);

    public Task<bool> DeleteAllRequestToJoinMessages(string teamID) => Clear(teamID, [MessageType.RequestToJoinTeamType]);

    /// <summary>Null when they can't be read.</summary>
    internal async Task<IReadOnlyList<Document>?> FindSenders(string teamID) => !social.IsInReach ? null
        : (await social.Cloud.Find(new Query(DocumentPaths.GetLBTeamChatHistory(teamID)).NewestFirst().Take(MostSenders))).Value;

    /// <summary>
    /// The senders whom the write that ends the team deletes. It has no room for all, so any others are deleted here: a later team may have
    /// the same id, and would read them. Null when it has failed.
    /// </summary>
    internal async Task<IReadOnlyList<Document>?> FindLastSenders(string teamID)
    {
        var all = new Query(DocumentPaths.GetLBTeamChatHistory(teamID)).Take(2 * MostSenders);
        while (social.IsInReach && (await social.Cloud.Find(all)).Value is { } senders)
        {
            if (senders.Count <= MostSenders) return senders;
            var others = senders.Skip(MostSenders).Select(sender => Write.Delete(sender.Path));
            if (await social.Cloud.Commit([.. others]) != CloudStatus.Done) break;
        }
        return null;
    }

    /// <param name="sender">The sender's document as the transaction has read it.</param>
    /// <param name="clears">The sender's messages of this kind go in the same write.</param>
    internal static void Post(Transaction change, MessageTypesClass message, Document? sender, MessageType? clears)
    {
        var fields = SenderDocument.MakeRoom(sender, Kilobytes);
        if (sender is not null && clears is { } kind)
            foreach (var (key, deletion) in Deletions(sender, [kind])) fields[key] = deletion;
        message.Messagetime = SenderDocument.FreeSecond(sender, message.Messagetime);
        fields[message.Key] = message.Value;
        change.Merge(PathOf(message), fields);
    }

    internal static void DeleteChat(Transaction change, IEnumerable<Document> senders)
    {
        foreach (var sender in senders) change.Delete(sender.Path);
    }

    private async Task<bool> Clear(string teamID, MessageType[] kinds)
    {
        var status = CloudStatus.Done;
        // Once the latest senders are cleared, others take their place. A sender who is missing has just taken back all their words.
        for (var round = 0; round < MaxRounds && status is CloudStatus.Done or CloudStatus.Missing; round++)
        {
            if (await FindSenders(teamID) is not { } senders) return false;
            var writes = senders.Select(sender => Write.Update(sender.Path, Deletions(sender, kinds))).Where(one => one.Edits.Count > 0)
                .ToList();
            if (writes.Count == 0) return true;
            status = await social.Cloud.Commit(writes);
        }
        return status == CloudStatus.Done;
    }

    private static Fields Deletions(Document sender, MessageType[] kinds)
    {
        var fields = new Fields();
        foreach (var (time, value) in SenderDocument.Entries(sender, int.MaxValue))
            if (MessageTypesClass.KindOf(value) is { } kind && kinds.Contains(kind)) fields[SenderDocument.Key(time)] = Fields.Delete;
        return fields;
    }

    private IEnumerable<MessageTypesClass> MessagesIn(string teamID, Document document) =>
        social.AllUsers.GetUserDetail(document.Id) is not { } sender ? [] : SenderDocument.Entries(document)
            .Select(entry => MessageTypesClass.Read(teamID, sender, entry.Time, entry.Value)).OfType<MessageTypesClass>();

    private static string PathOf(MessageTypesClass message) => DocumentPaths.GetChatUserDoc(message.TeamID, message.UserID);
}
