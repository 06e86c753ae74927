using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>Says in the store whose progress it holds: "HOST ACCOUNT", and since when, if he has deleted his data before.</summary>
public static class SaveOwner
{
    public static string Of(string host, Account account) =>
        account.DeletedAt == 0 ? $"{host} {account.Fingerprint}" : $"{host} {account.Fingerprint} {account.DeletedAt}";

    public static bool IsAt(string host, string owner) => owner.StartsWith($"{host} ", StringComparison.Ordinal);

    public static bool IsSameAccount(string one, string other) => one.Split(' ').Take(2).SequenceEqual(other.Split(' ').Take(2));

    /// <summary>A provider's account is the same at every host; a local one is another at each.</summary>
    public static string AccountIn(string owner) => owner.Split(' ') is [_, var account, ..] ? account : "";

    /// <summary>The player has deleted his data between the two.</summary>
    public static bool IsOlder(string one, string other) => DeletionIn(one) < DeletionIn(other);

    /// <summary>The player has deleted his data since this save was his.</summary>
    public static bool IsDeleted(string owner, string now) => IsSameAccount(owner, now) && IsOlder(owner, now);

    private static long DeletionIn(string owner) =>
        owner.Split(' ') is [_, _, var time, ..] && long.TryParse(time, out var ticks) ? ticks : 0;
}
