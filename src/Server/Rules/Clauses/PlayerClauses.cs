using System.Globalization;

namespace Dornapel.Server;

/// <summary>The rules for players' records, gifts, the inbox, star groups and the jackpot.</summary>
internal static class PlayerClauses
{
    private const string Visitors = "ViewedUsers";
    private const int MaxVisitors = 100;

    /// <summary>The maximum length of a gift's text, which contains the giver's id and name.</summary>
    private const int MaxGiftLength = 2 * Access.MaxNameLength;

    /// <summary>The field with the number of lives that a player has received.</summary>
    private const string LivesReceived = "Request";

    public static bool HasValidNumbers(Access access) => access.AreNumbers(Access.Stamp, LivesReceived);

    public static bool ChangesOnlyVisitors(Access access) => access.ChangesOnly(Visitors);

    /// <summary>The caller is added at the end of the profile's visitors. Only the latest hundred stay.</summary>
    public static bool AddsOnlySelfToVisitors(Access access)
    {
        var visitors = Access.Ids(access.Before, Visitors);
        if (visitors.Contains(access.Me)) return false;
        return access.After!.Text(Visitors) == string.Join(',', visitors.Append(access.Me).TakeLast(MaxVisitors));
    }

    public static bool ChangesOnlyLivesReceived(Access access) => access.ChangesOnly(LivesReceived);

    public static bool CountsOneLife(Access access) => access.After!.Long(LivesReceived) == access.Before!.Long(LivesReceived) + 1;

    public static bool GivesOneLife(Access access) => GivesLifeTo(access, access.Id);

    public static bool OnlyAddsGiftsOfCaller(Access access) => access.Changed.All(key => access.Before?.Has(key) != true
        && OwnGifts.IsFrom(access.Me, access.After!, key) && access.IsShort(MaxGiftLength, key));

    public static bool DatesNewGiftsNow(Access access) => access.Changed.All(key => access.IsAboutNow(Access.TimeOf(key)));

    public static bool HasFewGiftsOfCaller(Access access) => GiftsFrom(access.Me, access.After) <= OwnGifts.MaxOfOneGiver;

    /// <summary>Help in the global chat is copied to the asker's lives, as a gift. A second copy would give them no life.</summary>
    public static bool CopiesNoHelpTwice(Access access)
    {
        var times = access.Changed.Select(key => TimeOfGlobalHelp(access, key)).OfType<long>();
        return times.All(time => access.New.Keys.Count(key => TimeOfGlobalHelp(access, key) == time) == 1);
    }

    /// <summary>Whether the same write gives the asker a life. One life can't count for two helps, even in different chats.</summary>
    internal static bool GivesLifeFor(object help, Access chat, string? asker)
    {
        // The first help that is checked takes the life for itself.
        var helpWithLife = chat.Transaction.Once((nameof(GivesLifeFor), asker), () => help);
        return helpWithLife == help && GivesLifeTo(chat, asker);
    }

    /// <summary>Whether the write gives the receiver a life, or the receiver has no room for another.</summary>
    private static bool GivesLifeTo(Access access, string? receiver)
    {
        var path = $"{Collections.Lives}/{receiver}";
        var before = access.Transaction.Before(path);
        var giftsBefore = GiftsFrom(access.Me, before);
        return giftsBefore >= OwnGifts.MaxOfOneGiver || OwnGifts.IsFull(before)
            || GiftsFrom(access.Me, access.Transaction.After(path)) > giftsBefore;
    }

    /// <summary>Limits the groups to ten. Otherwise a player could fill the disk with groups of their own.</summary>
    public static bool IsOneOfTenGroups(Access access) =>
        Enumerable.Range(0, 10).Any(number => access.Collection == Collections.StarGroups.Replace("*", $"StartLeaqueID_{number}"));

    public static bool ChangesOnlyClaimers(Access access) => access.ChangesOnly("claimedBy");

    public static bool IsSentToCaller(Access access) => OnlyReceivers.IsFor(access.Before!, access.Me);

    public static bool AddsOnlySelfToClaimers(Access access) =>
        access.After!.Texts("claimedBy").SequenceEqual(access.Before!.Texts("claimedBy").Union([access.Me]));

    /// <summary>
    /// Returns the time of the help in the global chat that a gift stands for, or null for any other gift. Help is stored as "GIVER::TIME",
    /// other gifts as "GIVER:NAME". The gift of a player named ":3" looks like help, so the time must also be near the gift's own.
    /// </summary>
    private static long? TimeOfGlobalHelp(Access lives, string key)
    {
        var gift = lives.After!.Text(key);
        var start = $"{lives.Me}::";
        if (!gift.StartsWith(start, StringComparison.Ordinal)) return null;
        if (!long.TryParse(gift[start.Length..], CultureInfo.InvariantCulture, out var time)) return null;
        return Access.AreClose(time, Access.TimeOf(key)) ? time : null;
    }

    private static int GiftsFrom(string? giver, Document? lives) => lives?.Keys.Count(key => OwnGifts.IsFrom(giver, lives, key)) ?? 0;

    public static bool IsJackpot(Access access) => access.Id == "SpinRootData";

    public static bool NamesCallerAsWinner(Access access) => access.After?.Text("UserId") == access.Me;
}
