using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// The chat of all players, and the lives that come by it. Since everybody's words reach every listener, it listens only while it is
/// shown. A life is a message there, and a copy in the asker's document of lives: that is what waits for him, until he has accepted it on
/// whichever device.
/// </summary>
public sealed class GlobalChatManager : IChatSource, ILifeSource
{
    private const int Kilobytes = 16;

    /// <summary>In seconds. A message from further ahead would stay the newest for ever.</summary>
    private const int MostAhead = 600;

    /// <summary>Who has said more makes room before all others do. A server sees to it.</summary>
    private const int ShareOfOneSender = 10;

    /// <summary>One write takes no more documents.</summary>
    private const int MostCleared = 200;

    /// <summary>Such writes of one game. What is left falls to the next who looks in.</summary>
    private const int MostRounds = 5;

    public Signal Changed { get; }

    public bool IsLoaded { get; private set; }

    /// <summary>The oldest first; those of one second as they came.</summary>
    public List<GlobalChatData> GetGlobalChatMessagesData => [.. currentGlobalChatData.Values.Where(IsPast).OrderBy(said => said.chatTime)];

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

    private HeartHelpsLocalDB? Helps
    {
        get
        {
            if (social.PlayerId != helpsOwner)
                field = (helpsOwner = social.PlayerId) is { } me ? HeartHelpsLocalDB.Load(social.Prefs, me) : null;
            return field;
        }
    }

    private readonly SocialData social;
    private readonly int mostMessages;
    private readonly OrderedDictionary<(string Sender, long Time), GlobalChatData> currentGlobalChatData = [];
    private string? helpsOwner;
    private bool isListening;

    public GlobalChatManager(SocialData social, GameFriendsManagerData data)
    {
        this.social = social;
        mostMessages = data.MaxGlobalMessages;
        Changed = new(social.Game.Log);
        AskTimer = new(social.Game, TeamChatModuleCommonStringKeys.AskHeart_TimerGlobalChat,
            TimeSpan.FromMinutes(data.LivesRequestRestTimeInMinutes), () => social.CurrentUser.User.GlobalLifetime);
        social.GlobalChatListener.onMessage.Listen(news => Hear(news.Message, news.Kind), social.Life);
        social.GlobalChatListener.onChanged.Listen(Heard, social.Life);
        social.LifeReqSendGetFunctionality.onLivesChanged.Listen(TakeCopies, social.Life);
        social.Game.Vexo_GameDelegates.onLeaderboardUserDataParsed.Listen(Refresh, social.Life);
        social.Game.Vexo_GameDelegates.onLogout.Listen(Clear, social.Life);
    }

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

    public string? Refusal(ChatDeed deed) => IsLoaded ? null : ToastMessage.PleaseWait;

    public string Trim(string text) => text.Trim();

    public Task<bool> SendMessage(MessageType kind, string text) => OnSendGlobalChatMessage(new("", social.Now, (int)kind, text));

    /// <summary>In the name of the player who is signed in, whoever the message says. True once it is stored.</summary>
    public async Task<bool> OnSendGlobalChatMessage(GlobalChatData said) => social.PlayerId is { } me && await social.Change(async change =>
    {
        var text = MessageTypesClass.Clean((MessageType)said.chatMessageType, said.chatMessage);
        await Post(change, said with { chatUserID = me, chatMessage = text });
        if (said.chatMessageType == (int)MessageType.RequestingHeartType)
            change.Stored += social.Game.Vexo_GameDelegates.Raise_RequestHeartHelp;
    });

    /// <summary>One write counts the help in the fresh request, and posts the message that is the life. It pays no coins.</summary>
    public async Task<bool> SendHelpAndRequestMessage(MessageTypesClass request)
    {
        if (social.PlayerId is not { } me || request.UserID == me) return false;
        var path = DocumentPaths.GetGlobalChatUserDoc(request.UserID);
        string? text = null;
        return await social.Change(async change =>
        {
            var asked = GlobalChatData.Read((await change.Read(path))?.Text(request.Key) ?? "");
            text = asked?.chatMessageType != (int)MessageType.RequestingHeartType ? null
                : ChatHandler.GetHeartCountFromStringFormat(asked.chatMessage).With(me, social.Game.Calendar.Now);
            if (text is null) return;
            change.Update(path, new() { [request.Key] = (asked! with { chatMessage = text }).ToJson() });
            var help = await Post(change, new(me, social.Now, (int)MessageType.HelpType, request.UserID));
            await social.LifeReqSendGetFunctionality.AddGlobalHelp(change, help);
            social.UserManager.CountHelp(change, request.UserID);
        }) && text is not null;
    }

    public void OnDeleteHeartHelpRequest(ReceivedLife life)
    {
        if (Helps is not { } helps || helps.savedHeartHelps.Find(help => LifeOf(help) == life) is not { } accepted) return;
        helps.savedHeartHelps.Remove(accepted);
        helps.usedHeartHelps.Add(accepted);
        helps.Save(social.Prefs, helpsOwner!);
        TakeCopies();
    }

    /// <summary>Takes back all that the player has said, for one who deletes his data.</summary>
    public async Task<bool> DeleteAll() => social.PlayerId is { } me
        && await social.Cloud.Delete(DocumentPaths.GetGlobalChatUserDoc(me)) is CloudStatus.Done or CloudStatus.Missing;

    private static ReceivedLife LifeOf(GlobalChatData help) => new(help.chatTime, help.chatUserID, "", HeartHelpSourceChat.GLOBAL_CHAT);

    private static async Task<GlobalChatData> Post(Transaction change, GlobalChatData message)
    {
        var path = DocumentPaths.GetGlobalChatUserDoc(message.chatUserID);
        var mine = await change.Read(path);
        var fields = SenderDocument.MakeRoom(mine, Kilobytes);
        var time = SenderDocument.FreeSecond(mine, message.chatTime);
        fields[SenderDocument.Key(time)] = (message with { chatTime = time }).ToJson();
        change.Merge(path, fields);
        return message with { chatTime = time };
    }

    private bool IsPast(GlobalChatData message) => message.chatTime <= social.Now + MostAhead;

    private void Hear(GlobalChatData message, ChangeKind kind)
    {
        if (kind == ChangeKind.Removed) currentGlobalChatData.Remove((message.chatUserID, message.chatTime));
        else currentGlobalChatData[(message.chatUserID, message.chatTime)] = message;
    }

    private void TakeCopies()
    {
        var document = social.LifeReqSendGetFunctionality;
        if (!document.IsMailsLoaded || Helps is not { } helps) return;
        var copies = document.GlobalHelps.ToLookup(copy => helps.usedHeartHelps.Contains(copy.Value));
        List<GlobalChatData> waiting = [.. copies[false].Select(copy => copy.Value)];
        if (!waiting.SequenceEqual(helps.savedHeartHelps))
        {
            helps.savedHeartHelps.Clear();
            helps.savedHeartHelps.AddRange(waiting);
            helps.Save(social.Prefs, helpsOwner!);
        }
        if (copies[true].Any()) social.Run(document.RemoveLifeRequests([.. copies[true].Select(copy => copy.Key)]));
    }

    private void Heard()
    {
        if (!IsLoaded && social.PlayerId is not null && GetGlobalChatMessagesData.Count > mostMessages) social.Run(DeleteOldMessages());
        IsLoaded = true;
        Changed.Raise();
    }

    // It reads the senders in the same change: a server lets a message be cleared when it is shown enough newer ones.
    private async Task DeleteOldMessages()
    {
        var hasMore = true;
        for (var round = 0; round < MostRounds && hasMore; round++)
            if (!await social.Change(Cut)) return;

        async Task Cut(Transaction change)
        {
            var senders = await change.Find(new Query(DocumentPaths.GetGlobalChatCollection).NewestFirst());
            var surplus = senders.SelectMany(sender => SenderDocument.Entries(sender).Where(entry => entry.Time < social.Now).Reverse()
                    .Select((entry, place) => (Sender: sender, entry.Time, IsInShare: place < ShareOfOneSender)))
                .OrderBy(entry => entry.IsInShare).ThenBy(entry => entry.Time).SkipLast(mostMessages)
                .GroupBy(entry => entry.Sender, entry => SenderDocument.Key(entry.Time)).ToList();
            hasMore = surplus.Count > MostCleared || (surplus.Count > 0 && senders.Count == Query.Most);
            foreach (var old in surplus.Take(MostCleared))
            {
                if (old.Count() == old.Key.Keys.Count()) change.Delete(old.Key.Path);
                else change.Update(old.Key.Path, new(old.Select(key => KeyValuePair.Create(key, (object?)Fields.Delete))));
            }
        }
    }

    private void Clear()
    {
        social.GlobalChatListener.RemoveGlobalChatListeners();
        currentGlobalChatData.Clear();
        isListening = IsLoaded = false;
        Changed.Raise();
    }
}
