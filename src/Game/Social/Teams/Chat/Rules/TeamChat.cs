using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// The chat of the player's team. The coins for a help or a gift are stored as due before the cloud is asked, and paid once the message
/// names the player. Nothing is lost if the game is killed in between.
/// </summary>
public sealed class TeamChat : IChatSource
{
    public const string NoMember = "Please refresh, You are not a member of this team";

    /// <summary>The time for which a full request stays visible.</summary>
    private const double SecondsToShowFullRequest = 2;

    public ChatHandler Handler { get; }

    public Signal Changed => Manager.onTeamPanelChatModified;

    /// <summary>Raised when a help has earned the player coins.</summary>
    public Signal<Granted> Helped { get; }

    /// <summary>Raised when a teammate's gift has been paid to the player.</summary>
    public Signal<Granted> GiftClaimed { get; }

    public bool IsLoaded => Manager.IsLoaded;

    /// <summary>The messages, without gifts that are not for the player.</summary>
    public IEnumerable<MessageTypesClass> Messages => Manager.GetChatMessageData().Where(IsForPlayer);

    public AskHeartTimer AskTimer { get; }

    public int LivesPerRequest => data.LivesPerRequest;

    /// <summary>The maximum that a gift pays, whatever its message says. Set by the season pass.</summary>
    public int GiftCoins { get; set; }

    private CurrentTeam_ChatManager Manager => social.CurrentTeam_ChatManager;

    private LBUserDetail Me => social.CurrentUser.User;

    private readonly SocialData social;
    private readonly TeamChatData data;
    private readonly StoredList coinsDue;
    private readonly StoredList claimedGifts;

    /// <summary>The time in seconds at which the player last joined the team. Null if the chat has no notice of it any more.</summary>
    private long? joinTime;

    public TeamChat(SocialData social, TeamChatData data)
    {
        this.social = social;
        this.data = data;
        GiftCoins = data.GiftCoins;
        Handler = new(social);
        Helped = new(social.Game.Log);
        GiftClaimed = new(social.Game.Log);
        coinsDue = new(social, "TeamChatCoinsDue");
        claimedGifts = new(social, "ClaimedTeamGifts");
        AskTimer = new(social.Game, TeamChatModuleCommonStringKeys.AskHeart_Timer, TimeSpan.FromHours(data.AskRestHours),
            () => Me.TeamLifeTime);
        Manager.onMessage.Listen(change =>
        {
            if (change.Kind != ChangeKind.Removed) HandleMessage(change.Message);
        }, social.Life);
        Changed.Listen(UpdateJoinTime, social.Life);
    }

    public string? Refusal(ChatAction action) => action switch
    {
        _ when !social.CurrentUser.IsCurrentUserLoaded => "Try Again!",
        _ when Me.TeamID == "" => NoMember,
        ChatAction.AskForLives when social.LifeReqSendGetFunctionality.GetLivesDocDataCount > data.MaxWaitingLives =>
            "Your MailBox been Already Full!",
        ChatAction.GiveLife when social.Game.HeartRefillTimer.GetLife <= 0 => "Your Lfie is Empty!",
        _ => null,
    };

    public Task<bool> SendMessage(MessageType kind, string text) => Handler.SendMessage(kind, text);

    /// <summary>Counts the help, gives the life and raises the counters of both players and the team, all in one write.</summary>
    public Task<bool> SendHelpAndRequestMessage(MessageTypesClass request)
    {
        var now = social.Game.Calendar.Now;
        var helperId = Me.ID;
        return ChangeForCoins(request, $"{KeyOf(request)}:{now.Ticks}", async (text, change) =>
        {
            if (request.UserID == helperId) return null;
            if (ChatHandler.GetHeartCountFromStringFormat(text).With(helperId, now) is not { } helped) return null;
            var team = await TeamManager.Read(change, request.TeamID);
            if (team is null || !team.MemberIds.Contains(request.UserID)) return null;

            await social.LifeReqSendGetFunctionality.AddLifeRequest(change, request.UserID);
            social.UserManager.CountHelp(change, request.UserID);
            change.Update(DocumentPaths.GetLBTeamData(request.TeamID), new() { [nameof(TeamDetail.Help)] = Fields.Increment(1) });
            return helped;
        });
    }

    public int AmountOf(MessageTypesClass gift) => Math.Clamp(ChatHandler.GetRiveZuraClaimMsg(gift.Message).Amount, 1, GiftCoins);

    /// <summary>
    /// Whether the player has claimed a gift. Any member can change a gift's text, so claimed gifts are remembered outside the chat, too.
    /// </summary>
    public bool IsClaimed(MessageTypesClass gift) =>
        ChatHandler.GetRiveZuraClaimMsg(gift.Message).Claimers.Contains(Me.ID) || claimedGifts.Contains(KeyOf(gift));

    public async Task<bool> ClaimRiveZura(MessageTypesClass gift)
    {
        if (!IsForPlayer(gift) || IsClaimed(gift)) return false;
        return await ChangeForCoins(gift, KeyOf(gift), (text, _) =>
        {
            var (kind, amount, claimers) = ChatHandler.GetRiveZuraClaimMsg(text);
            return Task.FromResult(
                claimers.Contains(Me.ID) ? null : ChatHandler.SetRiveZuraClaimUsersMsg(kind, amount, [.. claimers, Me.ID]));
        });
    }

    public bool CanDeleteMessage(MessageTypesClass message) => message.UserID == Me.ID || social.CurrentTeam.I_Am_TeamLeader;

    /// <summary>Clears the chat. Only the team's current leader can do this.</summary>
    public async Task<bool> ClearChatHistory()
    {
        var team = await social.TeamManager.FetchTeam(Me.TeamID);
        if (team.Value?.Leader != Me.ID) return false;
        return await Manager.DeleteChatTypeAllMessages();
    }

    /// <summary>
    /// Whether a message is meant for the player. A gift is only for the players who are in the team when it is given. If the player's join
    /// time is unknown, they see the gifts of the last month.
    /// </summary>
    private bool IsForPlayer(MessageTypesClass message)
    {
        if (message.Messagetype != MessageType.RiveZuraType) return true;
        var since = joinTime ?? TimeUtils.DateTimeToSeconds(social.Game.Calendar.Now.AddMonths(-1));
        return message.Messagetime >= since;
    }

    private static string KeyOf(MessageTypesClass message) => $"{message.UserID}:{message.Messagetime}";

    private void UpdateJoinTime()
    {
        var joining = Messages.LastOrDefault(message => message.Messagetype == MessageType.JoinedTeamType && message.UserID == Me.ID);
        joinTime = joining?.Messagetime;
    }

    /// <summary>Stores the coins that will be due for a change of a message, and then changes the message's text.</summary>
    /// <param name="dueId">Identifies these coins.</param>
    /// <param name="edit">Returns the new text, or null to change nothing.</param>
    private async Task<bool> ChangeForCoins(MessageTypesClass message, string dueId, Func<string, Transaction, Task<string?>> edit)
    {
        coinsDue.Add(dueId);
        string? text = null;
        var isDone = await social.Team_Chat_Operations.ChangeMessage(message, async (old, change) =>
        {
            text = await edit(old, change);
            return text;
        });
        if (isDone) HandleMessage(new(message.TeamID, message.UserID, message.Username, message.Messagetime, message.Messagetype, text));
        // Without a new text, nothing was stored. With one, it may have been stored although the answer was lost, so the coins stay due.
        else if (text is null) coinsDue.Remove(dueId);
        return isDone;
    }

    private void HandleMessage(MessageTypesClass message)
    {
        if (message.Messagetype == MessageType.RiveZuraType && ChatHandler.GetRiveZuraClaimMsg(message.Message).Claimers.Contains(Me.ID))
            Pay(KeyOf(message), AmountOf(message), GiftClaimed, claimedGifts);
        if (message.Messagetype != MessageType.RequestingHeartType) return;

        var request = ChatHandler.GetHeartCountFromStringFormat(message.Message);
        foreach (var ticks in request.HelpsOf(Me.ID)) Pay($"{KeyOf(message)}:{ticks}", data.HelpCoins, Helped);

        if (request.IsFull && message.UserID == Me.ID)
            social.Game.Clocks.Real.After(SecondsToShowFullRequest, () => social.Run(Handler.DeleteMessage(message)), social.Life);
    }

    private void Pay(string dueId, int coins, Signal<Granted> paid, StoredList? paidIds = null)
    {
        var granted = social.Game.Rewards.Claim([new(RewardTypes.Coin, coins)], isDue: () => coinsDue.Contains(dueId), mark: () =>
        {
            coinsDue.Remove(dueId);
            paidIds?.Add(dueId);
        });
        if (granted is not null) paid.Raise(granted);
    }
}
