using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// The chat of the player's team, and what can be done in it. The coins for a help or a gift are noted as due before the cloud is
/// asked, and paid once the message is seen to name the player: so a kill in between loses nothing.
/// </summary>
public sealed class TeamChat : IChatSource
{
    public const string NoMember = "Please refresh, You are not a member of this team";

    /// <summary>So long a request that has become full stays, for all to see.</summary>
    private const double FullRequestStays = 2;

    public ChatHandler Handler { get; }

    public Signal Changed => Manager.onTeamPanelChatModified;

    /// <summary>A help has brought the player coins.</summary>
    public Signal<Granted> Helped { get; }

    /// <summary>A team mate's gift has been paid to him.</summary>
    public Signal<Granted> GiftClaimed { get; }

    public bool IsLoaded => Manager.IsLoaded;

    /// <summary>Without the gifts that are not for the player.</summary>
    public IEnumerable<MessageTypesClass> Messages => Manager.GetChatMessageData().Where(IsForPlayer);

    public AskHeartTimer AskTimer { get; }

    public int LivesPerRequest => data.LivesPerRequest;

    /// <summary>The most that a gift pays, whatever its message says. The season pass sets it.</summary>
    public int GiftCoins { get; set; }

    private CurrentTeam_ChatManager Manager => social.CurrentTeam_ChatManager;

    private LBUserDetail Me => social.CurrentUser.User;

    private readonly SocialData social;
    private readonly TeamChatData data;
    private readonly StoredList due;
    private readonly StoredList claimedGifts;

    /// <summary>When the player has last joined the team, by its chat; null where that doesn't say so any more.</summary>
    private long? joined;

    public TeamChat(SocialData social, TeamChatData data)
    {
        this.social = social;
        this.data = data;
        GiftCoins = data.GiftCoins;
        Handler = new(social);
        Helped = new(social.Game.Log);
        GiftClaimed = new(social.Game.Log);
        due = new(social, "TeamChatCoinsDue");
        claimedGifts = new(social, "ClaimedTeamGifts");
        AskTimer = new(social.Game, TeamChatModuleCommonStringKeys.AskHeart_Timer, TimeSpan.FromHours(data.AskRestHours),
            () => Me.TeamLifeTime);
        Manager.onMessage.Listen(news =>
        {
            if (news.Kind != ChangeKind.Removed) Hear(news.Message);
        }, social.Life);
        Changed.Listen(() => joined = Messages.LastOrDefault(
            message => message.Messagetype == MessageType.JoinedTeamType && message.UserID == Me.ID)?.Messagetime, social.Life);
    }

    public string? Refusal(ChatDeed deed) => deed switch
    {
        _ when !social.CurrentUser.IsCurrentUserLoaded => "Try Again!",
        _ when Me.TeamID == "" => NoMember,
        ChatDeed.Ask when social.LifeReqSendGetFunctionality.GetLivesDocDataCount > data.MostWaitingLives =>
            "Your MailBox been Already Full!",
        ChatDeed.Help when social.Game.HeartRefillTimer.GetLife <= 0 => "Your Lfie is Empty!",
        _ => null,
    };

    public Task<bool> SendMessage(MessageType kind, string text) => Handler.SendMessage(kind, text);

    /// <summary>One write counts the help, gives the life and raises the counters of both players and the team.</summary>
    public Task<bool> SendHelpAndRequestMessage(MessageTypesClass request)
    {
        var now = social.Game.Calendar.Now;
        var me = Me.ID;
        return Earn(request, $"{KeyOf(request)}:{now.Ticks}", async (text, change) =>
        {
            if (request.UserID == me || ChatHandler.GetHeartCountFromStringFormat(text).With(me, now) is not { } helped) return null;
            if ((await TeamManager.Read(change, request.TeamID))?.MemberIds.Contains(request.UserID) != true) return null;
            await social.LifeReqSendGetFunctionality.AddLifeRequest(change, request.UserID);
            social.UserManager.CountHelp(change, request.UserID);
            change.Update(DocumentPaths.GetLBTeamData(request.TeamID), new() { [nameof(TeamDetail.Help)] = Fields.Increment(1) });
            return helped;
        });
    }

    public int AmountOf(MessageTypesClass gift) => Math.Clamp(ChatHandler.GetRiveZuraClaimMsg(gift.Message).Amount, 1, GiftCoins);

    /// <summary>Any member can write the text of a gift, so the store remembers as well.</summary>
    public bool IsClaimed(MessageTypesClass gift) =>
        ChatHandler.GetRiveZuraClaimMsg(gift.Message).Claimers.Contains(Me.ID) || claimedGifts.Contains(KeyOf(gift));

    public async Task<bool> ClaimRiveZura(MessageTypesClass gift) =>
        IsForPlayer(gift) && !IsClaimed(gift) && await Earn(gift, KeyOf(gift), (text, _) =>
        {
            var (kind, amount, claimers) = ChatHandler.GetRiveZuraClaimMsg(text);
            return Task.FromResult(
                claimers.Contains(Me.ID) ? null : ChatHandler.SetRiveZuraClaimUsersMsg(kind, amount, [.. claimers, Me.ID]));
        });

    public bool CanDeleteMessage(MessageTypesClass message) => message.UserID == Me.ID || social.CurrentTeam.I_Am_TeamLeader;

    /// <summary>For the leader alone, as the team's record is at this moment.</summary>
    public async Task<bool> ClearChatHistory() =>
        (await social.TeamManager.FetchTeam(Me.TeamID)).Value?.Leader == Me.ID && await Manager.DeleteChatTypeAllMessages();

    /// <summary>A gift is for those who are in the team when it is given.</summary>
    private bool IsForPlayer(MessageTypesClass message) => message.Messagetype != MessageType.RiveZuraType
        || message.Messagetime >= (joined ?? TimeUtils.DateTimeToSeconds(social.Game.Calendar.Now.AddMonths(-1)));

    private static string KeyOf(MessageTypesClass message) => $"{message.UserID}:{message.Messagetime}";

    private async Task<bool> Earn(MessageTypesClass message, string mark, Func<string, Transaction, Task<string?>> edit)
    {
        due.Add(mark);
        string? text = null;
        var isDone = await social.Team_Chat_Operations.ChangeMessage(message, async (old, change) => text = await edit(old, change));
        if (isDone) Hear(new(message.TeamID, message.UserID, message.Username, message.Messagetime, message.Messagetype, text));
        // A write whose answer was lost may have counted.
        else if (text is null) due.Remove(mark);
        return isDone;
    }

    private void Hear(MessageTypesClass message)
    {
        if (message.Messagetype == MessageType.RiveZuraType && ChatHandler.GetRiveZuraClaimMsg(message.Message).Claimers.Contains(Me.ID))
            Pay(KeyOf(message), AmountOf(message), GiftClaimed, claimedGifts);
        if (message.Messagetype != MessageType.RequestingHeartType) return;
        var request = ChatHandler.GetHeartCountFromStringFormat(message.Message);
        foreach (var ticks in request.HelpsOf(Me.ID)) Pay($"{KeyOf(message)}:{ticks}", data.HelpCoins, Helped);
        if (request.IsFull && message.UserID == Me.ID)
            social.Game.Clocks.Real.After(FullRequestStays, () => social.Run(Handler.DeleteMessage(message)), social.Life);
    }

    private void Pay(string mark, int coins, Signal<Granted> news, StoredList? paid = null)
    {
        var granted = social.Game.Rewards.Claim([new(RewardTypes.Coin, coins)], () => due.Contains(mark), () =>
        {
            due.Remove(mark);
            paid?.Add(mark);
        });
        if (granted is not null) news.Raise(granted);
    }
}
