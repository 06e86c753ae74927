using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Dornapel.Platform.Storage;

namespace Dornapel.Platform.Online;

/// <summary>
/// The secrets of one installation, in files that only its user may read. "account.key" is the local account: anybody with a copy can
/// play as that player. "sessions.json" has the device's own secret and the sessions at each host.
/// </summary>
/// <param name="folder">Null keeps the secrets in memory.</param>
/// <param name="accountKey">The key to use instead of the one in the file. Two games with the same key have the same local account.</param>
public sealed class Keyring(DataFolder? folder = null, string? accountKey = null)
{
    private const string KeyFile = "account.key";
    private const string SessionsFile = "sessions.json";
    private const string PlayerEntry = "player ";

    private string? key = accountKey;

    private JsonObject Entries => field ??= folder?.Read(SessionsFile, bytes => JsonNode.Parse(bytes)!.AsObject()) ?? [];

    /// <summary>
    /// The name under which a host's secrets are stored. Older secrets are under the host's former name, which several hosts may share: the
    /// first one that asks gets them.
    /// </summary>
    internal string NameOf(ICloudHost host)
    {
        if (host.FormerName is not { } former) return host.Name;
        // This entry names the host that got the secrets.
        var heirEntry = $"heir {former}";
        if (Get(heirEntry) is null && LastPlayerAt(former) is not null)
        {
            try
            {
                Set((heirEntry, host.Name));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // The file can't be written. The choice of this host holds for this run, and the next run tries to store it again.
            }
        }
        return Get(heirEntry) == host.Name ? former : host.Name;
    }

    /// <summary>The name of the host where the first account was, even if it was deleted since. Null if there was none.</summary>
    public string? FirstHost =>
        // The file keeps its entries in the order in which they were added.
        Entries.Select(entry => entry.Key).FirstOrDefault(name => name.StartsWith(PlayerEntry))?[PlayerEntry.Length..];

    /// <summary>Each host gets a key of its own, so that none can sign in as the player at another.</summary>
    internal string KeyFor(string host)
    {
        key ??= folder?.Read(KeyFile, bytes => Encoding.UTF8.GetString(bytes).Trim());
        if (string.IsNullOrEmpty(key))
        {
            var newKey = Secrets.New();
            folder?.Replace(KeyFile, Encoding.UTF8.GetBytes(newKey), isSecret: true);
            key = newKey;
        }
        return Derive(key, host);
    }

    /// <summary>The device's own secret, in a different form for each host.</summary>
    internal string DeviceFor(string host)
    {
        if (Get("device") is null) Set(("device", Secrets.New()));
        return Derive(Get("device")!, host);
    }

    internal string? SessionAt(string host) => Get($"session {host}");

    /// <summary>
    /// The last player who signed in at this host. Their id is kept after they sign out, unless their progress on this device is deleted.
    /// </summary>
    internal string? LastPlayerAt(string host) => Get(PlayerEntry + host);

    /// <summary>Whether a player has signed out at this host, so that the next one may be somebody else.</summary>
    internal bool HasSignedOut(string host) =>
        // In older files, which have no entry "left", a player without a session has signed out.
        SessionAt(host) is null && (Get($"left {host}") is not null || LastPlayerAt(host) is not null);

    internal void SetPlayer(string host, Account? account, string? session) =>
        Set((PlayerEntry + host, account?.PlayerId), ($"session {host}", session), ($"left {host}", session is null ? "yes" : null));

    internal void DropSession(string host) => Set(($"session {host}", null), ($"left {host}", "yes"));

    private string? Get(string name) => Entries[name] is JsonValue value && value.TryGetValue(out string? text) ? text : null;

    private void Set(params (string Name, string? Value)[] entries)
    {
        foreach (var (name, value) in entries) Entries[name] = value;
        folder?.Replace(SessionsFile, Encoding.UTF8.GetBytes(Entries.ToJsonString()), isSecret: true);
    }

    private static string Derive(string secret, string host) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(secret), Encoding.UTF8.GetBytes(host)));
}
