using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>The chat of the player's team, kept current. It follows him by itself from team to team.</summary>
public sealed partial class CurrentTeam_ChatManager(SocialData social)
{
    /// <summary>After each round of news, and when the chat has been emptied.</summary>
    public Signal onTeamPanelChatModified { get; } = new(social.Game.Log);

    /// <summary>After a round of news that has brought a new message.</summary>
    public Signal onNewMsgAddUpdate { get; } = new(social.Game.Log);

    /// <summary>Each single change. A modified message is the same object as before.</summary>
    public Signal<(MessageTypesClass Message, ChangeKind Kind)> onMessage { get; } = new(social.Game.Log);

    /// <summary>The team that is listened to; empty for none.</summary>
    public string previousTeamChatID { get; private set; } = "";

    /// <summary>The chat's first news has come.</summary>
    public bool IsLoaded => chatlistener?.IsLoaded == true;

    private readonly Dictionary<(string Sender, long Time), MessageTypesClass> MyTeamChatHistory = [];
    private ChatFeed? chatlistener;
    private bool hasNews;

    /// <summary>Asking again for the same team changes nothing. Offline, it begins when the cloud is back.</summary>
    public void ListenMyTeamChat(string teamId)
    {
        if (social.APIHandler.IsCommingSoon || social.PlayerId is null) return;
        if (teamId == previousTeamChatID || !DocumentPath.IsName(teamId)) return;
        FlusOldChatPanel();
        previousTeamChatID = teamId;
        StartListener(teamId);
    }

    /// <summary>Stops listening, and forgets the messages.</summary>
    public void FlusOldChatPanel()
    {
        if (chatlistener is null) return;
        chatlistener.Dispose();
        chatlistener = null;
        ClearChatData();
    }

    /// <summary>As they are shown: the founding first, then all by their time, then the requests to join.</summary>
    public List<MessageTypesClass> GetChatMessageData()
    {
        var of = ShortChatHistory()
            .ToLookup(message => message.Messagetype is MessageType.StartNewTeamType or MessageType.RequestToJoinTeamType
                ? message.Messagetype : MessageType.ChatType);
        return [.. of[MessageType.StartNewTeamType].Take(1), .. of[MessageType.ChatType], .. of[MessageType.RequestToJoinTeamType]];
    }

    /// <summary>Takes a message off this game's list, ahead of the cloud's word.</summary>
    public void RemoveMessage(MessageTypesClass message)
    {
        if (MyTeamChatHistory.Remove((message.UserID, message.Messagetime))) onTeamPanelChatModified.Raise();
    }

    /// <summary>The leader clears the chat.</summary>
    public async Task<bool> DeleteChatTypeAllMessages()
    {
        if (!social.CurrentTeam.IsJoinedTheTeam) return false;
        var isDone = await social.Team_Chat_Operations.DeleteAllChatTypeMessages(social.CurrentTeam.Team.TeamID);
        if (isDone) social.Game.Vexo_GameDelegates.ShowToastMessage.Raise("Chat history has been deleted");
        return isDone;
    }

    private void OnCurrentTeamChatMsgUpdate(ChangeKind kind, LBUserDetail sender, long time, string value)
    {
        var heard = kind == ChangeKind.Removed ? null : MessageTypesClass.Read(previousTeamChatID, sender, time, value);
        var known = MyTeamChatHistory.GetValueOrDefault((sender.ID, time));
        if (heard is null) MyTeamChatHistory.Remove((sender.ID, time));
        else if (known is null) MyTeamChatHistory[(sender.ID, time)] = heard;
        else
        {
            known.Username = heard.Username;
            known.Messagetype = heard.Messagetype;
            known.Message = heard.Message;
        }
        hasNews |= known is null && heard is not null;
        if ((known ?? heard) is { } message)
            onMessage.Raise((message, heard is null ? ChangeKind.Removed : known is null ? ChangeKind.Added : ChangeKind.Modified));
    }

    private void RaiseOnTeamsPanelChatModified()
    {
        onTeamPanelChatModified.Raise();
        RaiseOnNewMsgUpdate();
    }

    private void StartListener(string teamId) =>
        chatlistener = new(social, DocumentPaths.GetLBTeamChatHistory(teamId), Team_Chat_Operations.MostSenders, OnCurrentTeamChatMsgUpdate,
            RaiseOnTeamsPanelChatModified, FlusOldChatPanel,
            async () => (await social.TeamManager.GetTeamFromServerByTeamID(teamId)).Value?.MemberIds ?? []);

    private void ClearChatData()
    {
        previousTeamChatID = "";
        hasNews = false;
        MyTeamChatHistory.Clear();
        onTeamPanelChatModified.Raise();
    }

    /// <summary>The oldest first.</summary>
    private IEnumerable<MessageTypesClass> ShortChatHistory() =>
        MyTeamChatHistory.Values.OrderBy(message => message.Messagetime).ThenBy(message => message.UserID, StringComparer.Ordinal);

    private void RaiseOnNewMsgUpdate()
    {
        if (hasNews) onNewMsgAddUpdate.Raise();
        hasNews = false;
    }
}
