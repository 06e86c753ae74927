using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// The chat of all players, and the lives that they send there. Every message reaches every listener, so the game listens only while the
/// chat is shown. A life is a message in the chat, with a copy in the receiver's document of lives. The copy stays there until the
/// receiver has accepted it on one of their devices.
/// </summary>
public sealed class GlobalChatManager : IChatSource, ILifeSource
{
    /// <summary>The maximum size of one sender's document.</summary>
    private const int MaxKilobytes = 16;

    /// <summary>
    /// The number of seconds that a message may lie in the future. Later messages are hidden, because they would stay the newest for ever.
    /// </summary>
    private const int MaxSecondsAhead = 600;

    /// <summary>Each sender's newest messages, up to this number, are cleared last. A server enforces this order.</summary>
    private const int ShareOfOneSender = 10;

    /// <summary>The maximum number of documents in one write.</summary>
    private const int MaxDocumentsInWrite = 200;

    /// <summary>The maximum number of writes to clear old messages. The next player who opens the chat clears the rest.</summary>
    private const int MaxRounds = 5;

    public Signal Changed { get; }

    public bool IsLoaded { get; private set; }

    /// <summary>The messages of the chat, the oldest first. Messages of the same second keep the order in which they arrived.</summary>
    public List<GlobalChatData> GetGlobalChatMessagesData =>
        [.. currentGlobalChatData.Values.Where(HasPlausibleTime).OrderBy(said => said.chatTime)];

    public IEnumerable<MessageTypesClass> Messages =>
        GetGlobalChatMessagesData.Select(message => message.ToShown()).OfType<MessageTypesClass>();

    public AskHeartTimer AskTimer { get; }

    public int LivesPerRequest => 5;

    public IEnumerable<ReceivedLife> heartHelpsChats => Helps?.savedHeartHelps.Select(LifeOf) ?? [];

    public bool IsShown
    {
        get;
        set
        {
            field = value;
            if (value) InitializeGlobalChatManager();
            else if (isListening) Clear();
        }
    }

    /// <summary>The lives that the signed-in player has received here. Null if nobody is signed in.</summary>
    private HeartHelpsLocalDB? Helps
    {
        get
        {
            if (social.PlayerId == helpsOwner) return field;
            helpsOwner = social.PlayerId;
            field = helpsOwner is null ? null : HeartHelpsLocalDB.Load(social.Prefs, helpsOwner);
            return field;
        }
    }

    private readonly SocialData social;
    private readonly int maxMessages;
    private readonly OrderedDictionary<(string Sender, long Time), GlobalChatData> currentGlobalChatData = [];
    private string? helpsOwner;
    private bool isListening;

    public GlobalChatManager(SocialData social, GameFriendsManagerData data)
    {
        this.social = social;
        maxMessages = data.MaxGlobalMessages;
        Changed = new(social.Game.Log);
        AskTimer = new(social.Game, TeamChatModuleCommonStringKeys.AskHeart_TimerGlobalChat,
            TimeSpan.FromMinutes(data.LivesRequestRestTimeInMinutes), () => social.CurrentUser.User.GlobalLifetime);
        social.GlobalChatListener.onMessage.Listen(change => Apply(change.Message, change.Kind), social.Life);
        social.GlobalChatListener.onChanged.Listen(OnChanged, social.Life);
        social.LifeReqSendGetFunctionality.onLivesChanged.Listen(TakeCopies, social.Life);
        social.Game.Vexo_GameDelegates.onLeaderboardUserDataParsed.Listen(Refresh, social.Life);
        social.Game.Vexo_GameDelegates.onLogout.Listen(Clear, social.Life);
    }

    /// <summary>Starts to listen to the chat.</summary>
    public void InitializeGlobalChatManager()
    {
        if (isListening || social.APIHandler.IsCommingSoon) return;
        isListening = true;
        social.GlobalChatListener.ListenGlobalChatData();
    }

    public void Refresh()
    {
        if (IsShown) InitializeGlobalChatManager();
    }

    public string? Refusal(ChatAction action) => IsLoaded ? null : ToastMessage.PleaseWait;

    public string Trim(string text) => text.Trim();

    public Task<bool> SendMessage(MessageType kind, string text) =>
        OnSendGlobalChatMessage(new(chatUserID: "", social.Now, (int)kind, text));

    /// <summary>Sends a message as the signed-in player, whatever sender it names. Returns true once it is stored.</summary>
    public async Task<bool> OnSendGlobalChatMessage(GlobalChatData message)
    {
        if (social.PlayerId is not { } me) return false;
        return await social.Change(async change =>
        {
            var text = MessageTypesClass.Clean((MessageType)message.chatMessageType, message.chatMessage);
            await Post(change, message with { chatUserID = me, chatMessage = text });
            if (message.chatMessageType == (int)MessageType.RequestingHeartType)
                change.Stored += social.Game.Vexo_GameDelegates.Raise_RequestHeartHelp;
        });
    }

    /// <summary>Counts the help in the stored request and posts the life, in one write. The player gets no coins for the help.</summary>
    public async Task<bool> SendHelpAndRequestMessage(MessageTypesClass request)
    {
        if (social.PlayerId is not { } me || request.UserID == me) return false;
        var path = DocumentPaths.GetGlobalChatUserDoc(request.UserID);
        var isCounted = false;
        var isStored = await social.Change(async change =>
        {
            // After a conflict with another write, this runs again.
            isCounted = false;
            var asked = GlobalChatData.Read((await change.Read(path))?.Text(request.Key) ?? "");
            if (asked is not { chatMessageType: (int)MessageType.RequestingHeartType }) return;
            var newText = ChatHandler.GetHeartCountFromStringFormat(asked.chatMessage).With(me, social.Game.Calendar.Now);
            if (newText is null) return;

            isCounted = true;
            change.Update(path, new() { [request.Key] = (asked with { chatMessage = newText }).ToJson() });
            var help = await Post(change, new(me, social.Now, (int)MessageType.HelpType, chatMessage: request.UserID));
            await social.LifeReqSendGetFunctionality.AddGlobalHelp(change, help);
            social.UserManager.CountHelp(change, request.UserID);
        });
        return isStored && isCounted;
    }

    /// <summary>Stores that the player has accepted a life.</summary>
    public void OnDeleteHeartHelpRequest(ReceivedLife life)
    {
        if (Helps is not { } helps) return;
        if (helps.savedHeartHelps.Find(help => LifeOf(help) == life) is not { } accepted) return;
        helps.savedHeartHelps.Remove(accepted);
        helps.usedHeartHelps.Add(accepted);
        helps.Save(social.Prefs, helpsOwner!);
        TakeCopies();
    }

    /// <summary>Deletes everything that the player has written, when they delete their data.</summary>
    public async Task<bool> DeleteAll() => social.PlayerId is { } me
        && await social.Cloud.Delete(DocumentPaths.GetGlobalChatUserDoc(me)) is CloudStatus.Done or CloudStatus.Missing;

    private static ReceivedLife LifeOf(GlobalChatData help) =>
        new(help.chatTime, help.chatUserID, GiverName: "", HeartHelpSourceChat.GLOBAL_CHAT);

    private static async Task<GlobalChatData> Post(Transaction change, GlobalChatData message)
    {
        var path = DocumentPaths.GetGlobalChatUserDoc(message.chatUserID);
        var ownDocument = await change.Read(path);
        var fields = SenderDocument.MakeRoom(ownDocument, MaxKilobytes);
        var time = SenderDocument.FreeSecond(ownDocument, message.chatTime);
        fields[SenderDocument.Key(time)] = (message with { chatTime = time }).ToJson();
        change.Merge(path, fields);
        return message with { chatTime = time };
    }

    private bool HasPlausibleTime(GlobalChatData message) => message.chatTime <= social.Now + MaxSecondsAhead;

    private void Apply(GlobalChatData message, ChangeKind kind)
    {
        if (kind == ChangeKind.Removed) currentGlobalChatData.Remove((message.chatUserID, message.chatTime));
        else currentGlobalChatData[(message.chatUserID, message.chatTime)] = message;
    }

    /// <summary>Takes over the lives that wait in the player's document, and deletes from it those that were accepted.</summary>
    private void TakeCopies()
    {
        var document = social.LifeReqSendGetFunctionality;
        if (!document.IsMailsLoaded || Helps is not { } helps) return;
        List<string> acceptedKeys =
            [.. document.GlobalHelps.Where(copy => helps.usedHeartHelps.Contains(copy.Value)).Select(copy => copy.Key)];
        List<GlobalChatData> waiting = [.. document.GlobalHelps.Values.Where(help => !helps.usedHeartHelps.Contains(help))];
        if (!waiting.SequenceEqual(helps.savedHeartHelps))
        {
            helps.savedHeartHelps.Clear();
            helps.savedHeartHelps.AddRange(waiting);
            helps.Save(social.Prefs, helpsOwner!);
        }
        if (acceptedKeys.Count > 0) social.Run(document.RemoveLifeRequests(acceptedKeys));
    }

    private void OnChanged()
    {
        if (!IsLoaded && social.PlayerId is not null && GetGlobalChatMessagesData.Count > maxMessages) social.Run(DeleteOldMessages());
        IsLoaded = true;
        Changed.Raise();
    }

    private async Task DeleteOldMessages()
    {
        var hasMore = true;
        for (var round = 0; round < MaxRounds && hasMore; round++)
        {
            var isStored = await social.Change(DeleteSurplus);
            if (!isStored) return;
        }

        async Task DeleteSurplus(Transaction change)
        {
            // A server allows clearing a message only if the same transaction has read enough newer ones.
            var senders = await change.Find(new Query(DocumentPaths.GetGlobalChatCollection).NewestFirst());
            var entries = senders.SelectMany(sender => SenderDocument.Entries(sender).Where(entry => entry.Time < social.Now).Reverse()
                .Select((entry, newerCount) => (Sender: sender, entry.Time, IsInShare: newerCount < ShareOfOneSender)));
            var inClearingOrder = entries.OrderBy(entry => entry.IsInShare).ThenBy(entry => entry.Time);
            var surplus = inClearingOrder.SkipLast(maxMessages);
            var keysBySender = surplus.GroupBy(entry => entry.Sender, entry => SenderDocument.Key(entry.Time)).ToList();
            // A query that returns its maximum may have left out more senders.
            hasMore = keysBySender.Count > MaxDocumentsInWrite || (keysBySender.Count > 0 && senders.Count == Query.MaxLimit);
            foreach (var keys in keysBySender.Take(MaxDocumentsInWrite))
            {
                var sender = keys.Key;
                if (keys.Count() == sender.Keys.Count()) change.Delete(sender.Path);
                else change.Update(sender.Path, new(keys.Select(key => KeyValuePair.Create(key, (object?)Fields.Delete))));
            }
        }
    }

    private void Clear()
    {
        social.GlobalChatListener.RemoveGlobalChatListeners();
        currentGlobalChatData.Clear();
        isListening = false;
        IsLoaded = false;
        Changed.Raise();
    }
}
