using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>The chat of the player's team, kept up to date. It follows the player from team to team.</summary>
public sealed partial class CurrentTeam_ChatManager(SocialData social)
{
    /// <summary>Raised when the messages have changed, once for each batch of changes.</summary>
    public Signal onTeamPanelChatModified { get; } = new(social.Game.Log);

    /// <summary>Raised after a batch of changes with a new message.</summary>
    public Signal onNewMsgAddUpdate { get; } = new(social.Game.Log);

    /// <summary>Raised for each change. A modified message is the same object as before.</summary>
    public Signal<(MessageTypesClass Message, ChangeKind Kind)> onMessage { get; } = new(social.Game.Log);

    /// <summary>The id of the team whose chat is followed now, despite the property's name. Empty if no chat is followed.</summary>
    public string previousTeamChatID { get; private set; } = "";

    /// <summary>Whether the existing messages have been loaded.</summary>
    public bool IsLoaded => chatlistener?.IsLoaded == true;

    private readonly Dictionary<(string Sender, long Time), MessageTypesClass> MyTeamChatHistory = [];
    private ChatFeed? chatlistener;
    private bool hasNews;

    /// <summary>
    /// Follows a team's chat. A second call with the same team changes nothing. Offline, the listener starts when the cloud is back.
    /// </summary>
    public void ListenMyTeamChat(string teamId)
    {
        if (social.APIHandler.IsCommingSoon || social.PlayerId is null) return;
        if (teamId == previousTeamChatID || !DocumentPath.IsName(teamId)) return;
        FlusOldChatPanel();
        previousTeamChatID = teamId;
        StartListener(teamId);
    }

    /// <summary>Stops following the chat, and removes its messages.</summary>
    public void FlusOldChatPanel()
    {
        if (chatlistener is null) return;
        chatlistener.Dispose();
        chatlistener = null;
        ClearChatData();
    }

    /// <summary>The messages as shown: the team's founding first, requests to join last, and between them all others, by time.</summary>
    public List<MessageTypesClass> GetChatMessageData()
    {
        var sortedMessages = ShortChatHistory();
        // Everything except these two types belongs to the middle.
        var groups = sortedMessages.ToLookup(message =>
            message.Messagetype is MessageType.StartNewTeamType or MessageType.RequestToJoinTeamType
                ? message.Messagetype
                : MessageType.ChatType);
        return
        [
            .. groups[MessageType.StartNewTeamType].Take(1),
            .. groups[MessageType.ChatType],
            .. groups[MessageType.RequestToJoinTeamType],
        ];
    }

    /// <summary>Removes a message from the local list at once, without waiting for the cloud.</summary>
    public void RemoveMessage(MessageTypesClass message)
    {
        if (MyTeamChatHistory.Remove((message.UserID, message.Messagetime))) onTeamPanelChatModified.Raise();
    }

    /// <summary>Deletes all ordinary messages, for the team's leader.</summary>
    public async Task<bool> DeleteChatTypeAllMessages()
    {
        if (!social.CurrentTeam.IsJoinedTheTeam) return false;
        var isDone = await social.Team_Chat_Operations.DeleteAllChatTypeMessages(social.CurrentTeam.Team.TeamID);
        if (isDone) social.Game.Vexo_GameDelegates.ShowToastMessage.Raise("Chat history has been deleted");
        return isDone;
    }

    private void OnCurrentTeamChatMsgUpdate(ChangeKind kind, LBUserDetail sender, long time, string value)
    {
        var key = (sender.ID, time);
        var known = MyTeamChatHistory.GetValueOrDefault(key);
        var message = kind == ChangeKind.Removed ? null : MessageTypesClass.Read(previousTeamChatID, sender, time, value);
        if (message is null)
        {
            MyTeamChatHistory.Remove(key);
            if (known is not null) onMessage.Raise((known, ChangeKind.Removed));
        }
        else if (known is null)
        {
            MyTeamChatHistory[key] = message;
            hasNews = true;
            onMessage.Raise((message, ChangeKind.Added));
        }
        else
        {
            known.Username = message.Username;
            known.Messagetype = message.Messagetype;
            known.Message = message.Message;
            onMessage.Raise((known, ChangeKind.Modified));
        }
    }

    private void RaiseOnTeamsPanelChatModified()
    {
        onTeamPanelChatModified.Raise();
        RaiseOnNewMsgUpdate();
    }

    private void StartListener(string teamId) =>
        chatlistener = new(social, DocumentPaths.GetLBTeamChatHistory(teamId), Team_Chat_Operations.MaxSenders,
            onChange: OnCurrentTeamChatMsgUpdate, onBatchEnd: RaiseOnTeamsPanelChatModified, onRefused: FlusOldChatPanel,
            findMembers: async () => (await social.TeamManager.GetTeamFromServerByTeamID(teamId)).Value?.MemberIds ?? []);

    private void ClearChatData()
    {
        previousTeamChatID = "";
        hasNews = false;
        MyTeamChatHistory.Clear();
        onTeamPanelChatModified.Raise();
    }

    /// <summary>All messages, the oldest first.</summary>
    private IEnumerable<MessageTypesClass> ShortChatHistory() =>
        MyTeamChatHistory.Values.OrderBy(message => message.Messagetime).ThenBy(message => message.UserID, StringComparer.Ordinal);

    private void RaiseOnNewMsgUpdate()
    {
        if (hasNews) onNewMsgAddUpdate.Raise();
        hasNews = false;
    }
}
