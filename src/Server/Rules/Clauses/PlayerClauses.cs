using System.Globalization;

namespace Dornapel.Server;

/// <summary>The rules for changes by others to a player's record, gifts and messages.</summary>
internal static class PlayerClauses
{
    private const string Visitors = "ViewedUsers";
    private const int MaxVisitors = 100;

    public static bool HasSoundNumbers(Case it) => it.AreNumbers(Case.Stamp, "Request");

    public static bool ChangesOnlyVisitors(Case it) => it.ChangesOnly(Visitors);

    /// <summary>The caller is added at the end of the profile's visitors. Only the latest hundred stay.</summary>
    public static bool AddsOnlySelfToVisitors(Case it) => Case.Ids(it.Before, Visitors) is var seen && !seen.Contains(it.Me)
        && it.After!.Text(Visitors) == string.Join(',', seen.Append(it.Me).TakeLast(MaxVisitors));

    public static bool ChangesOnlyLivesReceived(Case it) => it.ChangesOnly("Request");

    public static bool CountsOneLife(Case it) => it.After!.Long("Request") == it.Before!.Long("Request") + 1;

    public static bool GivesOneLife(Case it) => GivesLifeTo(it, it.Id);

    public static bool OnlyAddsGiftsOfCaller(Case it) => it.Changed.All(key => it.Before?.Has(key) != true
        && OwnGifts.IsFrom(it.Me, it.After!, key) && it.IsShort(2 * Case.MaxNameLength, key));

    public static bool HasNewGiftsFromNow(Case it) => it.Changed.All(key => it.IsAboutNow(Case.SecondOf(key)));

    public static bool HasFewGiftsOfCaller(Case it) => GiftsFrom(it.Me, it.After) <= OwnGifts.MaxOfOneGiver;

    /// <summary>A game counts help in the global chat and all of its copies as one life.</summary>
    public static bool CopiesNoHelpTwice(Case it) => it.Changed.Select(key => HelpCopied(it, key)).OfType<long>()
        .All(help => it.New.Keys.Count(key => HelpCopied(it, key) == help) == 1);

    /// <summary>The same write must give the asker a life. That life can't count for other help too, in any chat.</summary>
    internal static bool GivesLifeFor(object help, Case chat, string? asker) =>
        chat.Transaction.Once((nameof(GivesLifeFor), asker), () => help) == help && GivesLifeTo(chat, asker);

    private static bool GivesLifeTo(Case it, string? receiver)
    {
        var path = $"{Collections.Lives}/{receiver}";
        var before = it.Transaction.Before(path);
        var had = GiftsFrom(it.Me, before);
        return had >= OwnGifts.MaxOfOneGiver || OwnGifts.IsFull(before) || GiftsFrom(it.Me, it.Transaction.After(path)) > had;
    }

    /// <summary>Limits the groups to ten. Otherwise a player could fill the disk with groups of their own.</summary>
    public static bool IsOneOfTenGroups(Case it) =>
        Enumerable.Range(0, 10).Any(number => it.Collection == Collections.StarGroups.Replace("*", $"StartLeaqueID_{number}"));

    public static bool ChangesOnlyClaimers(Case it) => it.ChangesOnly("claimedBy");

    public static bool IsSentToCaller(Case it) => OnlyReceivers.IsFor(it.Before!, it.Me);

    public static bool AddsOnlySelfToClaimers(Case it) =>
        it.After!.Texts("claimedBy").SequenceEqual(it.Before!.Texts("claimedBy").Union([it.Me]));

    /// <summary>
    /// "7::1766851200" copies what player 7 has said in the global chat in about that second. Somebody may also have the name ":3".
    /// </summary>
    private static long? HelpCopied(Case lives, string key) =>
        (lives.After!.Text(key), $"{lives.Me}::") is var (gift, start) && gift.StartsWith(start, StringComparison.Ordinal)
        && long.TryParse(gift[start.Length..], CultureInfo.InvariantCulture, out var second)
        && Case.AreClose(second, Case.SecondOf(key)) ? second : null;

    private static int GiftsFrom(string? giver, Document? lives) => lives?.Keys.Count(key => OwnGifts.IsFrom(giver, lives, key)) ?? 0;

    public static bool IsJackpot(Case it) => it.Id == "SpinRootData";

    public static bool NamesCallerAsWinner(Case it) => it.After?.Text("UserId") == it.Me;
}
