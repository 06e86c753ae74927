using static Dornapel.Server.TeamClauses;

namespace Dornapel.Server;

/// <summary>The rules of a team's chat. A message there is its kind, a colon, and its text.</summary>
internal static class TeamChatClauses
{
    private const string RequestToJoin = "RequestToJoinTeamType";
    private const string RequestForLives = "RequestingHeartType";
    private const string Gift = "RiveZuraType";
    private const string Founding = "StartNewTeamType";
    private const string Left = "LeaveType";
    private const int MaxRequestsToJoin = 3;
    private const int MaxAskers = 60;
    private const int AskersKeptPerGroup = 15;

    /// <summary>A game shows the messages of all members, and those of the latest senders up to this number.</summary>
    private const int MaxSenders = 100;

    private const int MessagesInCrowdedDocument = 100;
    private const int BytesInCrowdedDocument = 32 << 10;

    public static bool IsOfMyTeamOrMine(Access access) => Members(TeamOf(access)).Contains(access.Me) || CommonClauses.IsMine(access);

    public static bool IsOfMember(Message message) => message.Chat.Once(BelongsToMember);

    /// <summary>Players may always take back their own messages.</summary>
    public static bool IsDeletedOrOfMember(Message message) => message.New is null || IsOfMember(message);

    public static bool AsksToJoin(Message message) => Kind(message.New) == RequestToJoin;

    public static bool IsForExistingTeam(Message message) => TeamOf(message.Chat) is not null;

    public static bool IsAmongFewRequests(Message message) => message.Chat.Once(RequestsToJoin) <= MaxRequestsToJoin;

    /// <summary>Only a player who has bought the season pass can post a gift.</summary>
    public static bool IsNoGiftOrHasPass(Message message) => Kind(message.New) != Gift
        || message.Chat.Transaction.After($"{Collections.Players}/{message.Chat.Id}")?.Flag("IsPurchasedRiveZura") == true;

    public static bool WasRequestForLives(Message message) => Kind(message.Old) == RequestForLives;

    public static bool AddsOnlyOwnHelp(Message message) => Kind(message.New) == RequestForLives
        && HelpText.IsWithHelpOf(message.Chat.Me, Text(message.Old!), Text(message.New!), message.Chat.DaysSince(message.Time));

    public static bool WasGift(Message message) => Kind(message.Old) == Gift;

    /// <summary>
    /// A gift such as "Coin/50/1,2" names the reward, its amount, and the players who have claimed it. Nobody may be added twice: the next
    /// player's game would drop the duplicate, so the server would refuse that player's claim.
    /// </summary>
    public static bool AddsOnlyOwnClaim(Message message)
    {
        if (Kind(message.New) != Gift) return false;
        if (Text(message.Old!).Split('/') is not [var reward, var amount, var claimers]) return false;
        if (Text(message.New!).Split('/') is not [var newReward, var newAmount, var newClaimers]) return false;
        var caller = message.Chat.Me;
        return (newReward, newAmount) == (reward, amount)
            && !Ids(claimers).Contains(caller) && Ids(newClaimers).SequenceEqual(Ids(claimers).Append(caller));
    }

    public static bool WasHelpForCaller(Message message) => message.Old == $"HelpType:{message.Chat.Me}";

    public static bool IsOfTeamLedByCaller(Message message) => TeamOf(message.Chat)?.Text("Leader") == message.Chat.Me;

    public static bool IsNoticeAboutMember(Message message) => Kind(message.New) is "JoinedTeamType" or "PromoteType" or "DemoteType";

    /// <summary>The same write removes this sender from the team. Only the leader and the co-leader may do that.</summary>
    public static bool IsOfDismissedMember(Message message) => message.Chat.Once(DismissesSender);

    public static bool IsNoticeOfLeaving(Message message) => Kind(message.New) == Left;

    /// <summary>
    /// A dismissal may delete the member's requests for lives. It may also delete the oldest messages in a crowded document, to make room
    /// for the notice of the dismissal. Otherwise, members with a full document could never be dismissed.
    /// </summary>
    public static bool WasRequestForLivesOrMakesRoom(Message message) => Kind(message.Old) == RequestForLives
        || (message.Chat.Once(WasCrowded) && message.Time < message.Chat.Once(OldestRemaining));

    /// <summary>
    /// A team keeps a limited number of requests to join. When there are more, these stay: the latest, those that have waited longest, and
    /// those of the oldest accounts. So a crowd of strangers can neither block all others nor push them all out.
    /// </summary>
    public static IEnumerable<Write> RequestsThatGiveWay(Access chat)
    {
        if (!chat.Changed.Any(key => AsksToJoin(new(chat, key)))) return [];

        var asking = chat.Transaction.Find(new Query(chat.Collection).NewestFirst().Take(MaxSenders))
            .Where(sender => sender.Id != chat.Id && RequestsIn(sender).Any()).ToList();
        if (asking.Count < MaxAskers) return [];

        // Accounts have ascending numbers.
        var byAge = asking.OrderBy(sender => sender.Id.Length).ThenBy(sender => sender.Id, StringComparer.Ordinal);
        var stay = asking.Take(AskersKeptPerGroup).Concat(asking.TakeLast(AskersKeptPerGroup)).Concat(byAge.Take(AskersKeptPerGroup));
        return asking.Except(stay).Select(sender =>
        {
            var deletions = RequestsIn(sender).Select(key => KeyValuePair.Create(key, (object?)Fields.Delete));
            return Write.Update(sender.Path, new(deletions));
        });
    }

    /// <summary>The same write must delete the request. Otherwise a player who has left could be taken in again and again.</summary>
    internal static bool UsesUpRequestToJoin(Access team, string player)
    {
        var chat = new Access(Collections.ChatOf(team.Id!), player, team.Transaction);
        var hadRequest = chat.Old.Keys.Any(key => Kind(new Message(chat, key).Old) == RequestToJoin);
        return hadRequest && RequestsToJoin(chat) == 0;
    }

    private static Document? TeamOf(Access chat) => Team(IdOfTeam(chat), chat.Transaction.Before);

    // The team's id is the last but one part of the collection's path.
    private static string IdOfTeam(Access chat) => DocumentPath.IdOf(DocumentPath.CollectionOf(chat.Collection));

    private static bool BelongsToMember(Access chat) => IsOwnerListedBy(chat, IdOfTeam(chat));

    private static bool DismissesSender(Access chat)
    {
        var wasMember = Members(TeamOf(chat)).Contains(chat.Id);
        return wasMember && !BelongsToMember(chat);
    }

    private static int RequestsToJoin(Access chat) => chat.New.Keys.Count(key => AsksToJoin(new(chat, key)));

    private static IEnumerable<string> RequestsIn(Document sender) => sender.Keys.Where(key => Kind(sender.Text(key)) == RequestToJoin);

    private static bool WasCrowded(Access chat) =>
        chat.Old.Count >= MessagesInCrowdedDocument || RuleTable.Size(chat.Before) > BytesInCrowdedDocument;

    /// <summary>
    /// Returns the time of the oldest message that stays. The team's founding, requests for lives and gifts don't count, because they stay
    /// however old they are.
    /// </summary>
    private static long OldestRemaining(Access chat) => chat.New.Keys.Where(chat.Old.ContainsKey).Select(key => new Message(chat, key))
        .Where(kept => Kind(kept.Old) is not (Founding or RequestForLives or Gift))
        .Select(kept => kept.Time).DefaultIfEmpty(long.MaxValue).Min();

    private static string[] Ids(string text) => text.Split(',', StringSplitOptions.RemoveEmptyEntries);

    private static string Text(string message) => message[(message.IndexOf(':') + 1)..];

    private static string? Kind(string? message) => message?.Split(':', 2) is [var kind, _] ? kind : null;
}
