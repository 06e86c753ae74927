namespace Dornapel.Server;

internal static class CommonClauses
{
    public static bool Anybody(Case it) => true;

    public static bool IsOneForPlayer(Case it) => it.Id is not null && it.Me is not null;

    public static bool IsMine(Case it) => it.Id is not null && it.Id == it.Me;

    public static bool IsNew(Case it) => it.Before is null;

    public static bool IsTakenAway(Case it) => it.After is null;

    public static bool HasShortNames(Case it) => it.IsShort(Case.LongestName, "DisplayName", "Country", "TeamName");

    public static bool IsStampedNow(Case it) =>
        it.After is null || !it.Changed.Contains(Case.Stamp) || it.IsAboutNow(it.After.Long(Case.Stamp));

    /// <summary>Nothing is left for an id that nobody has, or the disk could be filled with it.</summary>
    public static bool IsForPlayer(Case it) => it.Inquiry.Before($"{Collections.Players}/{it.Id}") is not null;
}
