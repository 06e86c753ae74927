namespace Dornapel.Server;

internal static class CommonClauses
{
    public static bool Anybody(Access access) => true;

    public static bool IsSignedInAndReadsOneDocument(Access access) => access.Id is not null && access.Me is not null;

    public static bool IsMine(Access access) => access.Id is not null && access.Id == access.Me;

    public static bool IsNew(Access access) => access.Before is null;

    public static bool DeletesDocument(Access access) => access.After is null;

    public static bool HasShortNames(Access access) => access.IsShort(Access.MaxNameLength, "DisplayName", "Country", "TeamName");

    /// <summary>A write that changes the stamp must set it to the present time.</summary>
    public static bool IsStampedNow(Access access) =>
        access.After is null || !access.Changed.Contains(Access.Stamp) || access.IsAboutNow(access.After.Long(Access.Stamp));

    /// <summary>The id must belong to a player. Otherwise the disk could be filled with documents for ids that nobody has.</summary>
    public static bool IsForPlayer(Access access) => access.Transaction.Before($"{Collections.Players}/{access.Id}") is not null;
}
