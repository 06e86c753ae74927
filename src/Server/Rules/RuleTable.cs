using System.Text;
using static Dornapel.Server.Collections;

namespace Dornapel.Server;

/// <summary>Who may do what. What no row allows is refused; staff may do everything; nobody else writes without having signed in.</summary>
public sealed class RuleTable : IRules
{
    public static readonly IReadOnlyList<Rule> Rows =
    [
        new(Saves, 256, Read: Owner, Write: Owner),
        new(Bindings, 0, Read: Owner, Write: Nobody),
        new(Players, 32, Read: All, Veil: new PrivateFields(),
            Write: it => it.IsSoundPlayer && (it.IsMine || it.IsVisit || it.IsGiftCounted || it.IsAdmission || it.IsDismissal)),
        new(Teams, 4, Read: All,
            Write: it => it.IsSoundTeam && (it.Founds || it.Governs || it.Joins || it.Leaves || it.CountsForTeam || it.Disbands)),
        new(ChatRoots, 0, Read: it => it.IsOne, Write: it => it.After is null && it.Before?.Keys.Any() != true),
        new(TeamChat, 64, Read: it => it.IsInTeam || it.IsMine, Glimpse: new HelpsForCaller(),
            Write: it => it.EachMessage(one => one.IsOwnWord || one.AsksToJoin || one.IsHelp || one.IsLeadersDoing || one.IsOfDismissal)),
        new(Lives, 16, Read: it => it.IsOne && it.Me is not null, Veil: new OwnGifts(),
            Write: it => it.IsMine || (it.IsForPlayer && it.GivesLife)),
        new(Friends, 64, Read: it => it.IsOne && it.Me is not null, Veil: new OwnFriendEntries(),
            Write: it => it.IsMine || ((it.IsForPlayer || it.Before is not null) && it.SpeaksForSelf)),
        new(Friendships, 256, Read: it => it.IsOne && it.Me is not null, Veil: new OnlyTheTwo(), Write: it => it.IsAmongFriends),
        new(GlobalChat, 16, Read: All,
            Write: it => it.EachMessage(one => one.IsOwnGlobalWord || one.IsGlobalHelp || one.ClearsOldMessage || one.ClearsSurplus)),
        new(Inbox, 256, Read: All, Veil: new OnlyReceivers(), Write: it => it.Claims),
        new(StarGroups, 32, Read: All, Veil: new PrivateFields(), Write: it => it.IsMine && it.HasShortNames),
        new(Jackpot, 1, Read: it => it.Id == "SpinRootData", Write: it => it.After?.Text("UserId") == it.Me && it.HasShortNames),
        new(Bundles, 0, Read: All, Write: Nobody),
    ];

    /// <summary>A query may filter and order only by the first fields of one of these.</summary>
    public static readonly IReadOnlyList<DocumentIndex> Indexes =
    [
        new(Players, "ReachLevel"),
        new(Players, "Country", "ReachLevel"),
        new(Players, "DailyLeaderBoardDate", "DailyLeaderBoardScore"),
        new(Players, "WeeklyLeaderBoardDate", "WeeklyLeaderBoardScore"),
        new(Players, "Country", "DailyLeaderBoardDate", "DailyLeaderBoardScore"),
        new(Players, "Country", "WeeklyLeaderBoardDate", "WeeklyLeaderBoardScore"),
        new(Players, "LastUpdateTime", "ReachLevel"),
        new(Players, "DisplayName"),
        new(Players, "TeamID"),
        new(Teams, "TeamScore"),
        new(Teams, "Country", "TeamScore"),
        new(Teams, "TeamName"),
        new(Teams, "TrmScore"),
        new(Teams, "LastUpdateTime"),
        new(TeamChat, Query.Written),
        new(GlobalChat, Query.Written),
        new(Inbox, "sendTo") { IsOfArray = true },
        new(StarGroups, "ReachTruck"),
    ];

    public bool MayRead(Query query, Inquiry inquiry) =>
        IsIndexed(query) && (inquiry.Caller.IsStaff || RowOf(query.Collection)?.Read(new(query.Collection, query.Id, inquiry)) == true);

    public Func<Document, Document?>? Glimpse(Query query, Caller caller) =>
        query.Id is null && caller.Player is { } player && IsIndexed(query) && RowOf(query.Collection)?.Glimpse is { } veil
            ? document => veil.Show(document, player) : null;

    public bool MayWrite(string path, Inquiry inquiry)
    {
        if (inquiry.Caller.IsStaff) return true;
        var it = new Case(DocumentPath.CollectionOf(path), DocumentPath.IdOf(path), inquiry);
        return it.Me is not null && RowOf(it.Collection) is { } row
            && Size(it.After) <= Math.Max(row.Kilobytes << 10, Size(it.Before)) && row.Write(it);
    }

    public Document? Show(Document document, Caller caller) =>
        VeilOf(document, caller) is { } veil ? veil.Show(document, caller.Player) : document;

    public Document? Complete(Document? before, Document? written, Caller caller) =>
        before is not null && written is not null && VeilOf(before, caller) is { } veil
            ? veil.Complete(before, written, caller.Player) : written;

    private static bool All(Case it) => true;

    private static bool Owner(Case it) => it.IsMine;

    private static bool Nobody(Case it) => false;

    private static Rule? RowOf(string collection) => Rows.FirstOrDefault(row => Fits(row.Collection, collection));

    private static Veil? VeilOf(Document document, Caller caller) =>
        !caller.IsStaff && RowOf(DocumentPath.CollectionOf(document.Path))?.Veil is { } veil && !veil.IsLiftedFor(document, caller.Player)
            ? veil : null;

    private static bool IsIndexed(Query query) => query.IndexedFields.ToList() is var fields && (fields.Count == 0
        || Indexes.Any(index => Fits(index.Collection, query.Collection) && index.Fields.Take(fields.Count).SequenceEqual(fields)));

    internal static int Size(Document? document) => document is null ? 0 : Encoding.UTF8.GetByteCount(document.Body.GetRawText());
}
