/*
 * Decides for each collection who may read and write its documents, by looking up the first
 * fitting row of a static table and asking that row's clauses. Reads pass through MayRead, which
 * also demands a fitting index, and each document then goes through Show, which may cut it down to
 * what the caller may see. A write takes the reverse path: Complete merges the hidden parts back
 * in, and Refusal judges the result. Complete has to come first, because some views answer a
 * forbidden edit with an emptied document and leave it to the rules to refuse it. The table itself
 * holds no state that changes; what is known about a write comes from the transaction.
 */
using static Dornapel.Server.ChatClauses;
using static Dornapel.Server.Collections;
using static Dornapel.Server.CommonClauses;
using static Dornapel.Server.FriendClauses;
using static Dornapel.Server.GlobalChatClauses;
using static Dornapel.Server.PlayerClauses;
using static Dornapel.Server.TeamChatClauses;
using static Dornapel.Server.TeamClauses;

namespace Dornapel.Server;

/// <summary>
/// Decides who may do what. Anything that no row allows is refused. Staff may do everything; others must sign in to write.
/// </summary>
public sealed class RuleTable : IRules
{
    // Players can't write to a collection with a limit of 0 KB.
    public static readonly IReadOnlyList<Rule> Rows =
    [
        new(Saves, MaxKilobytes: 256, Read: IsMine) { MaxFields = 5000, Writes = [new("the owner's", IsMine)] },
        // The saved games other than the current one.
        new(OtherSaves, MaxKilobytes: 256, Read: IsMine) { MaxFields = 5000, Writes = [new("the owner's", IsMine)] },
        new(Bindings, MaxKilobytes: 0, Read: IsMine),
        new(Players, MaxKilobytes: 8, Read: Anybody)
        {
            View = new PrivateFields(),
            Always = [HasShortNames, HasValidNumbers, IsStampedNow, KeepsToOneTeam],
            Writes =
            [
                new("the owner's", IsMine),
                new("a visit", ChangesOnlyVisitors, AddsOnlySelfToVisitors),
                new("a life given", ChangesOnlyLivesReceived, CountsOneLife, GivesOneLife),
                new("an admission to a team or a dismissal", ChangesTeam, StartsScoresAtZero),
            ],
        },
        new(Teams, MaxKilobytes: 4, Read: Anybody)
        {
            Always =
            [
                HasShortNames, HasRoomForAll, ListsEachMemberOnce, KeepsItsId, HasNumericCounters, CountsMembersRight, IsStampedNow,
                HasMemberAsLeader, HasMemberOrNobodyAsCoLeader, IsTeamOfJoiningPlayers,
            ],
            Writes =
            [
                new("a founding", IsNew, HasOnlyCaller, HasNoCoLeader),
                new("the leader's", WasLedByCaller, AdmitsOnlyPlayersWithRequest),
                new("a dismissal by the co-leader",
                    WasCoLedByCaller, ChangesOnlyMembersCountersAndCoLeader, NobodyJoins, AppointsNoCoLeader),
                new("a joining", ChangesOnlyMembersAndCounters, WasOpenToAll, OnlyCallerJoins, NobodyLeaves),
                new("a leaving", ChangesOnlyMembersAndCounters, OnlyCallerLeaves, NobodyJoins),
                new("a member's help or score", ChangesOnlyMembersAndCounters, NobodyJoins, NobodyLeaves, HadCaller),
                new("a correction of the number of members", ChangesOnlyNumberOfMembers),
                new("the end of an empty team", DeletesDocument, HadNobodyElse),
            ],
        },
        new(TeamChat, MaxKilobytes: 64, Read: IsOfMyTeamOrMine)
        {
            OutsiderView = new HelpsForCaller(),
            MakeRoom = RequestsThatGiveWay,
            Always = [SaysSomethingOrKeepsAll, DatesNewMessagesNow, HasShortMessages],
            Messages =
            [
                new("a member's own", IsCallersMessage, IsDeletedOrOfMember, IsNoGiftOrHasPass),
                new("a request to join", IsCallersMessage, AsksToJoin, IsForExistingTeam, IsAmongFewRequests),
                new("a help", WasRequestForLives, AddsOnlyOwnHelp, GivesSenderLife),
                new("a claim", WasGift, AddsOnlyOwnClaim),
                new("a life collected", DeletesMessage, WasHelpForCaller),
                new("cleared by the leader", IsOfTeamLedByCaller, DeletesMessage),
                new("a leader's notice", IsOfTeamLedByCaller, IsNewMessage, IsOfMember, IsNoticeAboutMember),
                new("a notice of a dismissal", IsOfDismissedMember, IsNewMessage, IsNoticeOfLeaving),
                new("cleared by a dismissal", IsOfDismissedMember, DeletesMessage, WasRequestForLivesOrMakesRoom),
            ],
        },
        new(Lives, OwnGifts.MaxKilobytes, Read: IsSignedInAndReadsOneDocument)
        {
            View = new OwnGifts(),
            Writes =
            [
                new("the owner's", IsMine),
                new("a gift", IsForPlayer, OnlyAddsGiftsOfCaller, DatesNewGiftsNow, HasFewGiftsOfCaller, CopiesNoHelpTwice),
            ],
        },
        new(Friends, MaxKilobytes: 64, Read: IsSignedInAndReadsOneDocument)
        {
            MaxFields = 1,
            View = new OwnFriendEntries(),
            Writes =
            [
                new("the owner's", IsMine),
                new("the caller's entry", IsForPlayerOrWasThere, HasValidLists, KeepsWhatConcernsOthers, HasFewEntriesOfCaller,
                    AddsOnlyRequestsOfCaller, BecomesFriendOnlyWhenAsked),
            ],
        },
        new(Friendships, MaxKilobytes: 256, Read: IsSignedInAndReadsOneDocument)
        {
            MaxFields = 1,
            View = new OnlyBothFriends(),
            Always = [IsShortWithoutMessages, AddsOnlyShortMessages, AddsOnlyMessagesFromNow, AddsOnlyOwnMessagesAndOneHelp],
            Writes =
            [
                new("a beginning", IsNew, IsOfCaller, IsListedByOtherFriend),
                new("a message", WasOfCaller, KeepsBothFriends),
                new("an end", DeletesDocument, WasOfCallerOrNotThere),
            ],
        },
        new(GlobalChat, MaxKilobytes: 16, Read: Anybody)
        {
            Always = [SaysSomethingOrKeepsAll, DatesNewMessagesNow, HasShortMessages],
            Messages =
            [
                new("the sender's own", IsCallersMessage, IsDeletedOrInOwnName),
                new("a help", IsRequestWithOwnHelp, GivesSenderLife),
                // Players may delete others' messages after a day. Before that, 200 messages must remain, and messages beyond a sender's
                // latest ten go first.
                new("a removal of an old one", DeletesMessage, IsOld),
                new("a removal of one of too many by one sender", DeletesMessage, LeavesChatFull, IsBeyondSendersShare),
                new("a removal of one of too many", DeletesMessage, IsPushedOutByNewer),
            ],
        },
        new(Inbox, MaxKilobytes: 256, Read: Anybody)
        {
            View = new OnlyReceivers(),
            Writes = [new("a claim", ChangesOnlyClaimers, IsSentToCaller, AddsOnlySelfToClaimers)],
        },
        new(StarGroups, MaxKilobytes: 8, Read: Anybody)
        {
            View = new PrivateFields(),
            Writes = [new("the owner's", IsMine, IsOneOfTenGroups, HasShortNames)],
        },
        new(Jackpot, MaxKilobytes: 1, Read: Anybody) { Writes = [new("a win", IsJackpot, NamesCallerAsWinner, HasShortNames)] },
        new(Bundles, MaxKilobytes: 0, Read: Anybody),
    ];

    /// <summary>
    /// Queries may filter and order only by the first fields of one of these indexes. For a player's query, the index must also have the
    /// results in the right order: see <see cref="DocumentIndex.Leads"/>.
    /// </summary>
    public static readonly IReadOnlyList<DocumentIndex> Indexes =
    [
        new(Players, "ReachLevel"),
        new(Players, "Country", "ReachLevel"),
        new(Players, "DailyLeaderBoardDate", "DailyLeaderBoardScore"),
        new(Players, "WeeklyLeaderBoardDate", "WeeklyLeaderBoardScore"),
        new(Players, "Country", "DailyLeaderBoardDate", "DailyLeaderBoardScore"),
        new(Players, "Country", "WeeklyLeaderBoardDate", "WeeklyLeaderBoardScore"),
        new(Players, "LastUpdateTime", "ReachLevel"),
        new(Players, "DisplayName") { IsOfSubstrings = true },
        new(Players, "TeamID"),
        new(Teams, "TeamScore"),
        new(Teams, "Country", "TeamScore"),
        new(Teams, "TeamName") { IsOfSubstrings = true },
        new(Teams, "TeamID") { IsOfSubstrings = true },
        new(Teams, "Member", "RequiredLevel"),
        new(Teams, "TrmScore"),
        new(Teams, "LastUpdateTime"),
        new(TeamChat, Query.Written),
        new(GlobalChat, Query.Written),
        new(Inbox, "sendTo") { IsOfArray = true },
        new(StarGroups, "ReachTruck"),
    ];

    /// <summary>
    /// Needs both an index that serves the query and a row whose Read clause holds. A collection
    /// without a row gives null, which is not true, so only staff can read it.
    /// </summary>
    public bool MayRead(Query query, DocumentTransaction transaction)
    {
        // This comes before the question about staff, so that staff can't run a query without an
        // index either.
        if (!IsIndexed(query, transaction.Caller)) return false;
        return transaction.Caller.IsStaff || RowOf(query.Collection)?.Read(new(query.Collection, query.Id, transaction)) == true;
    }

    /// <summary>
    /// Gives a function that picks what the caller may still see in a collection's documents, or
    /// null if there is no such exception. The function in turn returns null for a document with
    /// nothing for the player; in a team's chat that is one without a "HelpType:" text that ends in
    /// the player's id.
    /// </summary>
    public Func<Document, Document?>? OutsiderView(Query query, Caller caller)
    {
        // The exception is only for queries over a collection, not for one document by its id, and
        // it needs a player's id to compare with. The index is checked here again because this
        // method doesn't rely on MayRead.
        if (query.Id is not null || caller.Player is not { } player || !IsIndexed(query, caller)) return null;
        return RowOf(query.Collection)?.OutsiderView is { } view ? document => view.Show(document, player) : null;
    }

    /// <summary>
    /// The collections and fields with an index of substrings, taken from the indexes so that the
    /// two can't drift apart. With the present ones: DisplayName of players, and TeamName and
    /// TeamID of teams. Only the first field of such an index counts.
    /// </summary>
    public IReadOnlyList<(string Collection, string Field)> Searched { get; } =
        [.. Indexes.Where(index => index.IsOfSubstrings).Select(index => (index.Collection, index.Fields[0]))];

    /// <summary>
    /// Returns null if the write is allowed, else the reason against it. The cheap, general checks
    /// come first, and the clauses of the row last.
    /// </summary>
    public string? Refusal(string path, DocumentTransaction transaction)
    {
        // Staff skips the limits of size and fields too, so it can write where the limit is 0 KB
        // and where no row fits.
        if (transaction.Caller.IsStaff) return null;
        var write = AccessOf(path, transaction);
        if (write.Me is null) return "nobody has signed in";
        if (RowOf(write.Collection) is not { } row) return "no rule is about it";
        // A document that is over a limit already may still change, but not grow.
        if (Size(write.After) > Math.Max(row.MaxKilobytes << 10, Size(write.Before))) return $"more than {row.MaxKilobytes} KB";
        // Works like the limit of size: with a limit of 5000, a document that already has 5200
        // fields may be written with 5200, but not with 5201.
        if (write.New.Count > Math.Max(row.MaxFields, write.Old.Count)) return $"more than {row.MaxFields} fields";
        // By now the caller has signed in and the document is within its limits, so the clauses
        // need not check either.
        return row.Refusal(write);
    }

    /// <summary>
    /// The further writes that the row wants so that this one fits; none if the collection has no
    /// row.
    /// </summary>
    public IEnumerable<Write> MakeRoom(string path, DocumentTransaction transaction) =>
        RowOf(DocumentPath.CollectionOf(path))?.MakeRoom(AccessOf(path, transaction)) ?? [];

    /// <summary>
    /// Null means that the caller sees nothing of the document. Without a view the whole document
    /// is returned, even if no row fits its collection, so this doesn't replace MayRead.
    /// </summary>
    public Document? Show(Document document, Caller caller) =>
        ViewOf(document, caller) is { } view ? view.Show(document, caller.Player) : document;

    /// <summary>Returns the document to store, with the parts that the caller was not shown. Null deletes it.</summary>
    public Document? Complete(Document? before, Document? written, Caller caller)
    {
        // A new document has no hidden parts to put back, and a deletion leaves nothing to put
        // them into.
        if (before is null || written is null) return written;
        // A chat keeps no empty documents, because a crowd could fill it with them.
        if (!written.Keys.Any() && RowOf(DocumentPath.CollectionOf(before.Path))?.Messages.Count > 0) return null;
        // The view is chosen by the stored document, not by the written one, so a caller can't
        // change which view applies by what he writes. For example, a visitor gets a player's
        // record without EmailId and sends it back without it; storing that as it is would erase
        // the field, so the view restores it.
        return ViewOf(before, caller) is { } view ? view.Complete(before, written, caller.Player) : written;
    }

    /// <summary>
    /// The key joins the type's name to the path, so each path in a transaction has its own access,
    /// apart from other things kept under that path.
    /// </summary>
    private static Access AccessOf(string path, DocumentTransaction transaction) =>
        transaction.Once((nameof(Access), path), () => new Access(DocumentPath.CollectionOf(path), DocumentPath.IdOf(path), transaction));

    /// <summary>
    /// The first fitting row wins, so the order matters if a collection fits several. Null means
    /// that no row is about it.
    /// </summary>
    private static Rule? RowOf(string collection) => Rows.FirstOrDefault(row => Fits(row.Collection, collection));

    /// <summary>
    /// Returns the view that stands between the caller and the document, or null if the caller
    /// deals with the whole of it. Show and Complete both ask here, so what is hidden on reading is
    /// also what is put back on writing.
    /// </summary>
    private static DocumentView? ViewOf(Document document, Caller caller)
    {
        // Staff sees whole documents, so what it writes is stored without anything put back, and
        // it can change or remove hidden fields.
        if (caller.IsStaff) return null;
        var view = RowOf(DocumentPath.CollectionOf(document.Path))?.View;
        // By default a view shows all to the player whose id the document has. Such an owner can
        // therefore also change the fields that others don't see.
        return view is null || view.ShowsAllTo(document, caller.Player) ? null : view;
    }

    /// <summary>
    /// Keeps callers from queries that would have to search a collection without the help of an
    /// index.
    /// </summary>
    private static bool IsIndexed(Query query, Caller caller)
    {
        var fields = query.IndexedFields.ToList();
        // A query that neither filters nor orders by a field needs no index.
        if (fields.Count == 0) return true;
        var indexes = Indexes.Where(index => Fits(index.Collection, query.Collection));
        // For staff it is enough that the fields are the first ones of an index, in the same
        // order: Country alone fits the index of Country and ReachLevel, but ReachLevel before
        // Country doesn't. A query with more fields than the index has doesn't fit either.
        // Searches, and all queries of players, must pass the stricter test of Leads.
        return caller.IsStaff && !query.IsSearch
            ? indexes.Any(index => index.Fields.Take(fields.Count).SequenceEqual(fields))
            : indexes.Any(index => index.Leads(query));
    }

    /// <summary>
    /// A missing document counts as 0 bytes, so a new one is measured against the row's limit
    /// alone, and a deletion is never too large.
    /// </summary>
    internal static int Size(Document? document) => document?.Size ?? 0;
}
