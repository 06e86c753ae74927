namespace Dornapel.Server;

internal static class CommonClauses
{
    public static bool Anybody(Case it) => true;

    public static bool IsOneForPlayer(Case it) => it.Id is not null && it.Me is not null;

    public static bool IsMine(Case it) => it.Id is not null && it.Id == it.Me;

    public static bool IsNew(Case it) => it.Before is null;

    public static bool IsTakenAway(Case it) => it.After is null;

    public static bool HasShortNames(Case it) => it.IsShort(Case.MaxNameLength, "DisplayName", "Country", "TeamName");

    public static bool IsStampedNow(Case it) =>
        it.After is null || !it.Changed.Contains(Case.Stamp) || it.IsAboutNow(it.After.Long(Case.Stamp));

    /// <summary>The id must belong to a player. Otherwise the disk could be filled with documents for ids that nobody has.</summary>
    public static bool IsForPlayer(Case it) => it.Transaction.Before($"{Collections.Players}/{it.Id}") is not null;
}
