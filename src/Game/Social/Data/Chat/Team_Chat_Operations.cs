using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Reads and writes the chats of teams. Each sender has a document, with a field for each message, and only single fields are written.
/// </summary>
public sealed partial class Team_Chat_Operations(SocialData social)
{
    /// <summary>A chat shows the messages of this many latest senders, and of all members.</summary>
    internal const int MaxSenders = 100;

    private const int MaxKilobytesOfSender = 48;

    /// <summary>The maximum number of failed attempts to clear a chat while others delete their messages.</summary>
    private const int MaxAttempts = 10;

    private static readonly MessageType[] OrdinaryTypes =
    [
        MessageType.ChatType, MessageType.EmojiType, MessageType.ModifyTeamType, MessageType.LeaveType, MessageType.JoinedTeamType,
        MessageType.DemoteType, MessageType.PromoteType, MessageType.RequestInviteToJoinTeam,
    ];

    /// <summary>
    /// Posts a message. Returns true once it is stored. A message without a time gets the current one. If the sender already has a message
    /// of that second, the next free second is taken.
    /// </summary>
    public async Task<bool> PostMessage(MessageTypesClass message)
    {
        message.Message = MessageTypesClass.Clean(message.Messagetype, message.Message);
        if (message.Messagetime == 0) message.Messagetime = social.Now;
        if (message.Message == "") return false;

        // A second request to join replaces the first.
        MessageType? clears = message.Messagetype == MessageType.RequestToJoinTeamType ? message.Messagetype : null;
        return await social.Change(async change =>
        {
            var sender = await change.Read(PathOf(message));
            Post(change, message, sender, clears);
            if (message.Messagetype == MessageType.RequestingHeartType)
                change.Stored += social.Game.Vexo_GameDelegates.Raise_RequestHeartHelp;
        });
    }

    /// <summary>
    /// Changes a message based on its current text in the cloud, so that two players who help at the same time both count. Returns whether
    /// it was changed.
    /// </summary>
    /// <param name="edit">Returns the new text, or null to keep the old one. It may add other writes, and may be called repeatedly.</param>
    public async Task<bool> ChangeMessage(MessageTypesClass message, Func<string, Transaction, Task<string?>> edit)
    {
        string? newText = null;
        var isStored = await social.Change(async change =>
        {
            newText = null;
            var sender = await change.Read(PathOf(message));
            if (sender?.Text(message.Key).Split(':', 2) is not [var kind, var oldText]) return;
            newText = await edit(oldText, change);
            if (newText is not null) change.Update(PathOf(message), new() { [message.Key] = $"{kind}:{newText}" });
        });
        return isStored && newText is not null;
    }

    public async Task<bool> DeleteMessage(MessageTypesClass message)
    {
        if (!social.IsInReach) return false;
        var status = await social.Cloud.Update(PathOf(message), new() { [message.Key] = Fields.Delete });
        return status is CloudStatus.Done or CloudStatus.Missing;
    }

    /// <summary>
    /// Reads all messages of the latest senders, in no particular order. Null on failure. The server shows players outside the team only
    /// the lives that they were given. <see cref="FetchOwnMessages"/> reads their own messages.
    /// </summary>
    public async Task<List<MessageTypesClass>?> FetchChatHistory(string teamID)
    {
        if (await FindSenders(teamID) is not { } senders) return null;
        var hasLoadedUsers = await social.LoadTeamUsers.LoadUsersData(senders.Select(sender => sender.Id));
        return hasLoadedUsers ? [.. senders.SelectMany(sender => MessagesIn(teamID, sender))] : null;
    }

    /// <summary>Reads the player's own messages in the chat of any team. Null on failure.</summary>
    public async Task<List<MessageTypesClass>?> FetchOwnMessages(string teamID)
    {
        if (!social.IsInReach || social.PlayerId is not { } id) return null;
        var own = await social.Cloud.Read(DocumentPaths.GetChatUserDoc(teamID, id));
        if (own.HasFailed) return null;
        return own.IsThere ? [.. MessagesIn(teamID, own.Value)] : [];
    }

    /// <summary>Clears the chat, for a leader. Messages about the team's founding, requests, lives and gifts stay.</summary>
    public Task<bool> DeleteAllChatTypeMessages(string teamID) => Clear(teamID, OrdinaryTypes);

    public Task<bool> DeleteAllRequestToJoinMessages(string teamID) => Clear(teamID, [MessageType.RequestToJoinTeamType]);

    /// <summary>Reads the documents of the latest senders. Null on failure.</summary>
    internal async Task<IReadOnlyList<Document>?> FindSenders(string teamID)
    {
        if (!social.IsInReach) return null;
        var latestSenders = new Query(DocumentPaths.GetLBTeamChatHistory(teamID)).NewestFirst().Take(MaxSenders);
        return (await social.Cloud.Find(latestSenders)).Value;
    }

    /// <summary>
    /// Returns the senders' documents to delete in the transaction that ends the team. That transaction has limited room, so surplus
    /// documents are deleted here. If they stayed, a later team with the same id would show them. Null on failure.
    /// </summary>
    internal async Task<IReadOnlyList<Document>?> FindSendersToDelete(string teamID)
    {
        var query = new Query(DocumentPaths.GetLBTeamChatHistory(teamID)).Take(2 * MaxSenders);
        while (social.IsInReach && (await social.Cloud.Find(query)).Value is { } senders)
        {
            if (senders.Count <= MaxSenders) return senders;
            var deletions = senders.Skip(MaxSenders).Select(sender => Write.Delete(sender.Path));
            if (await social.Cloud.Commit([.. deletions]) != CloudStatus.Done) break;
        }
        return null;
    }

    /// <param name="sender">The sender's document, as the transaction has read it.</param>
    /// <param name="clears">The sender's other messages of this type are deleted in the same write.</param>
    internal static void Post(Transaction change, MessageTypesClass message, Document? sender, MessageType? clears)
    {
        var fields = SenderDocument.MakeRoom(sender, MaxKilobytesOfSender);
        if (sender is not null && clears is { } kind)
        {
            foreach (var (key, deletion) in Deletions(sender, [kind])) fields[key] = deletion;
        }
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
        var page = new Query(DocumentPaths.GetLBTeamChatHistory(teamID)).Take(MaxSenders);
        var failedAttempts = 0;
        while (failedAttempts < MaxAttempts)
        {
            if (!social.IsInReach || (await social.Cloud.Find(page)).Value is not { } senders) return false;
            var writes = senders.Select(sender => Write.Update(sender.Path, Deletions(sender, kinds)))
                .Where(write => write.Edits.Count > 0).ToList();
            var status = writes.Count == 0 ? CloudStatus.Done : await social.Cloud.Commit(writes);
            if (status == CloudStatus.Missing)
            {
                // A sender has just deleted all of their messages, so the page is read again.
                failedAttempts++;
                continue;
            }
            if (status != CloudStatus.Done) return false;
            if (senders.Count < MaxSenders) return true;
            page = page with { After = senders[^1].Id };
        }
        return false;
    }

    private static Fields Deletions(Document sender, MessageType[] kinds)
    {
        var fields = new Fields();
        foreach (var (time, value) in SenderDocument.Entries(sender, max: int.MaxValue))
        {
            if (MessageTypesClass.KindOf(value) is { } kind && kinds.Contains(kind)) fields[SenderDocument.Key(time)] = Fields.Delete;
        }
        return fields;
    }

    private IEnumerable<MessageTypesClass> MessagesIn(string teamID, Document document)
    {
        if (social.AllUsers.GetUserDetail(document.Id) is not { } sender) return [];
        return SenderDocument.Entries(document)
            .Select(entry => MessageTypesClass.Read(teamID, sender, entry.Time, entry.Value)).OfType<MessageTypesClass>();
    }

    private static string PathOf(MessageTypesClass message) => DocumentPaths.GetChatUserDoc(message.TeamID, message.UserID);
}
