using System.Text.Json;

namespace Dornapel.Server;

/// <summary>What a rule judges: who asks for which documents, or turns which into what. Its questions are the words of the table.</summary>
/// <param name="id">Null when the whole collection is asked for.</param>
public sealed partial class Case(string collection, string? id, Inquiry inquiry)
{
    private const string Stamp = "LastUpdateTime";
    private const int LongestName = 100;
    private const int LongestSlogan = 500;
    private const int MostVisitors = 100;
    private const int MostGiftsOfOneGiver = 20;

    public string Collection => collection;

    public string? Id => id;

    public string? Me => inquiry.Caller.Player;

    public Document? Before => inquiry.Before($"{collection}/{id}");

    public Document? After => inquiry.After($"{collection}/{id}");

    public bool IsOne => id is not null;

    public bool IsMine => IsOne && id == Me;

    public bool HasShortNames =>
        IsShort(LongestName, "DisplayName", "Country", "TeamName") && IsShort(LongestSlogan, "UserBio", "TeamDESC");

    public bool IsSoundPlayer => HasShortNames && AreNumbers(Stamp, "Request") && KeepsToOneTeam;

    /// <summary>Nothing is left for an id that nobody has, or the disk could be filled with it.</summary>
    public bool IsForPlayer => inquiry.Before($"{Collections.Players}/{id}") is not null;

    /// <summary>The caller joins the end of those who have looked at a profile. The newest hundred stay.</summary>
    public bool IsVisit => ChangesOnly("ViewedUsers", Stamp) && Ids(Before, "ViewedUsers") is var seen && !seen.Contains(Me)
        && After!.Text("ViewedUsers") == string.Join(',', seen.Append(Me).TakeLast(MostVisitors));

    /// <summary>One more life has been received.</summary>
    public bool IsGiftCounted => ChangesOnly("Request", Stamp) && After!.Long("Request") == Before!.Long("Request") + 1;

    /// <summary>Adds gifts in the caller's own name, and takes nothing away.</summary>
    public bool GivesLife => After is { } after && Changed.Count > 0 && after.Keys.Count(IsMyGift) <= MostGiftsOfOneGiver
        && Changed.All(key => Before?.Has(key) != true && IsTime(key) && IsMyGift(key) && IsShort(2 * LongestName, key));

    /// <summary>A receiver joins those who have claimed a message.</summary>
    public bool Claims => ChangesOnly("claimedBy") && OnlyReceivers.IsFor(Before!, Me)
        && After!.Texts("claimedBy").SequenceEqual(Before!.Texts("claimedBy").Union([Me]));

    /// <summary>In another's list of friends, the caller has one request at most, and one entry if he was asked.</summary>
    public bool SpeaksForSelf => After is not null && Changed.All(key => key == FriendList.Field)
        && FriendList.In(After) is { } after && (Before?.Has(FriendList.Field) == true ? FriendList.In(Before) : new()) is { } before
        && after.Without(Me).ToString() == before.Without(Me).ToString()
        && after.About(Me) is { Friends.Count: <= 1, Requests.Count: <= 2 } mine && mine.ToString().Length < 6 * LongestName
        && mine.Requests.Except(before.Requests).All(request => request.SentFromUser == Me && request.SentToUser == id)
        && mine.Friends.Except(before.Friends).All(_ => before.HasRequest(id, Me));

    /// <summary>One of the two writes, and puts no words into the other's mouth.</summary>
    public bool IsAmongFriends => (Friendship.In(Before), Friendship.In(After)) switch
    {
        ({ } before, null) => After is null && before.Joins(Me),
        (null, { } after) => Before is null && after.Joins(Me) && after.AddsOnlyWordsOf(Me, []) && Consents(after.FriendIds),
        ({ } before, { } after) => before.Joins(Me) && after.FriendIds.SequenceEqual(before.FriendIds)
            && after.AddsOnlyWordsOf(Me, before.GameFriendChatDatas),
        _ => Before is null && After is null,
    };

    /// <summary>The fields that the write adds, alters or takes away.</summary>
    private List<string> Changed => field ??= Differences();

    private List<string> Differences()
    {
        var (before, after) = (Before?.ToFields() ?? [], After?.ToFields() ?? []);
        return [.. before.Keys.Union(after.Keys).Where(key => !before.TryGetValue(key, out var old) || !after.TryGetValue(key, out var now)
            || ((JsonElement)old!).GetRawText() != ((JsonElement)now!).GetRawText())];
    }

    /// <summary>The other of the two has asked the caller, or has him as his friend in this very friendship.</summary>
    private bool Consents(List<string> two) => two.Find(other => other != Me && DocumentPath.IsName(other)) is { } other
        && FriendList.In(inquiry.Before($"{Collections.Friends}/{other}")) is { } his
        && (his.HasRequest(other, Me) || his.Friends.Contains(new(Me!, id!)));

    private bool ChangesOnly(params string[] keys) => Before is not null && After is not null && Changed.All(keys.Contains);

    private bool IsShort(int longest, params string[] keys) => After is null || keys.All(key => After[key].ToString().Length <= longest);

    // A text of digits reads as a number too, but may be padded until the document is full, and takes it off every sorted list.
    private bool AreNumbers(params string[] keys) => After is null || keys.Intersect(Changed).All(key =>
        After[key] is { ValueKind: JsonValueKind.Number } number && number.TryGetInt64(out _));

    private bool IsMyGift(string key) => OwnGifts.IsFrom(Me, After!, key);

    // Only what a game reads as a second: anything else it would never show, and so never clear away.
    private static bool IsTime(string key) => key.Length <= 11 && key[0] != '0' && key.All(char.IsAsciiDigit);

    private static string[] Ids(Document? document, string key) =>
        document?.Text(key).Split([',', ' '], StringSplitOptions.RemoveEmptyEntries) ?? [];
}
