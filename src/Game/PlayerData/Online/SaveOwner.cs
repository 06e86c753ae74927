using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// The text that identifies whose progress a save contains: "HOST ACCOUNT", followed by the time at which the player last deleted their
/// data, if ever.
/// </summary>
public static class SaveOwner
{
    public static string Of(string host, Account account) =>
        account.DeletedAt == 0 ? $"{host} {account.Fingerprint}" : $"{host} {account.Fingerprint} {account.DeletedAt}";

    public static bool IsAt(string host, string owner) => owner.StartsWith($"{host} ", StringComparison.Ordinal);

    public static bool IsSameAccount(string one, string other) => one.Split(' ').Take(2).SequenceEqual(other.Split(' ').Take(2));

    /// <summary>The account in an owner's text. A provider's account is the same at every host, but a local one differs.</summary>
    public static string AccountIn(string owner) => owner.Split(' ') is [_, var account, ..] ? account : "";

    /// <summary>Whether the other owner's text contains a later deletion of the player's data.</summary>
    public static bool IsOlder(string one, string other) => DeletionIn(one) < DeletionIn(other);

    /// <summary>Whether the player has deleted their data since the save got this owner.</summary>
    public static bool IsDeleted(string owner, string currentOwner) =>
        IsSameAccount(owner, currentOwner) && IsOlder(owner, currentOwner);

    private static long DeletionIn(string owner) =>
        owner.Split(' ') is [_, _, var time, ..] && long.TryParse(time, out var ticks) ? ticks : 0;
}
