using System.Text.Json;

namespace Dornapel.Platform.Online;

/// <summary>
/// Assigns player ids, binds accounts and devices to them, and creates sessions. Only the hashes of secrets are stored.
/// </summary>
internal sealed class UniqueIDManager(LocalHost host)
{
    private const string Counter = "UniqueIDRoot/UniqueIDDoc";

    /// <summary>The field with the next free player id.</summary>
    private const string UniqueIDDocName = nameof(UniqueIDDocName);

    private const string Player = "Player";
    private const string Until = "Until";
    private const string Platform = "Platform";
    private const string DeletedAt = nameof(Account.DeletedAt);
    private const int MinSecretLength = 32;

    /// <summary>
    /// A server deletes a session that was not used for this time. A game without a server doesn't, because its device's clock may be
    /// wrong.
    /// </summary>
    private static readonly TimeSpan SessionLife = TimeSpan.FromDays(180);

    // All new players need the same counter. In parallel, they would only cause each other conflicts.
    private readonly SemaphoreSlim oneAtATime = new(1);

    /// <param name="session">The caller's session, if there is one.</param>
    public async Task<Reply> SignIn(Call.SignIn call, Session? session, CallContext context)
    {
        if (await Identify(call) is not { } who) return new(CloudStatus.Refused) { Reason = "The proof is not accepted." };
        if (call.Adds)
            return await host.RunTransaction(caller: default, transaction => AddAccount(call, who, session, transaction), context);
        var secret = Secrets.New();
        await oneAtATime.WaitAsync();
        try
        {
            return await host.RunTransaction(caller: default, transaction =>
            {
                var assigned = ConfigureLoginWithUniqueID(call, who, transaction);
                var account = assigned with { Email = who.Email, Name = who.Name, Picture = who.Picture };
                StoreSession(new(account.PlayerId, call.Platform, account.DeletedAt, SessionPath(secret)), transaction);
                return new(CloudStatus.Done) { Account = account, Session = secret };
            }, context);
        }
        finally
        {
            oneAtATime.Release();
        }
    }

    /// <summary>
    /// Returns the session, or why it has ended, or neither if there is no such session. A session that is used never expires.
    /// </summary>
    public async Task<(Session? Session, SessionEnd? End)> Resume(string? secret)
    {
        if (secret is null || await host.Store.Read([SessionPath(secret)]) is not [var document]) return (null, null);
        var session = new Session(document.Text(Player), document.Text(Platform), document.Long(DeletedAt), document.Path);
        var bindings = await host.Store.Read([BindingPath(session.Player)]);
        if (EndOf(session, bindings.FirstOrDefault()) is { } end) return (null, end);
        var timeLeft = new DateTime(document.Long(Until)) - host.Now();
        if (timeLeft < SessionLife / 2)
        {
            await host.RunTransaction(caller: default, transaction =>
            {
                // The player may have signed out meanwhile.
                if (transaction.Before(document.Path) is not null) StoreSession(session, transaction);
                return new(CloudStatus.Done);
            });
        }
        return (session, null);
    }

    /// <summary>Returns why the session has ended; null while it is valid.</summary>
    public static SessionEnd? EndOf(Session session, DocumentTransaction transaction)
    {
        var document = transaction.Before(session.Path);
        var binding = transaction.Before(BindingPath(session.Player));
        return EndOf(session, binding) ?? (document is null ? SessionEnd.Over : null);
    }

    /// <summary>Ends all sessions of the player, and marks all of their progress until now as deleted.</summary>
    public static void Delete(string player, DocumentTransaction transaction)
    {
        var binding = transaction.Before(BindingPath(player));
        var fields = binding?.ToFields() ?? [];
        // Each deletion needs a later time than the last one, whatever the clock says.
        fields[DeletedAt] = Math.Max(transaction.Now.Ticks, (binding?.Long(DeletedAt) ?? 0) + 1);
        transaction.Put(BindingPath(player), fields);
    }

    public Task<Reply> SignOut(string? secret) => host.RunTransaction(caller: default, transaction =>
    {
        if (secret is not null) transaction.Put(SessionPath(secret), document: null);
        return new(CloudStatus.Done);
    });

    private static SessionEnd? EndOf(Session session, Document? binding) =>
        binding is null ? SessionEnd.Over
        : binding.Long(DeletedAt) != session.DeletedAt ? SessionEnd.Deleted
        // Sessions stored by older versions have no platform.
        : session.Platform != "" && !IsBound(binding, session.Platform) ? SessionEnd.Over
        : null;

    private async Task<Identity?> Identify(Call.SignIn call)
    {
        if (call.Device.Length < MinSecretLength || call.Proof.Length < MinSecretLength) return null;
        if (call.Platform is not (Account.Local or Account.Device))
        {
            return host.Tokens is { } tokens ? await tokens.Check(call.Platform, call.Proof, call.Device) : null;
        }
        // A server with sign-in providers accepts only their accounts.
        return host.Tokens is { Providers.Count: > 0 } ? null : new(Subject: Secrets.Hash(call.Proof), Label: Secrets.Hash(call.Proof));
    }

    /// <summary>Finds the account's player or creates one, and binds the account and this device to the player.</summary>
    private static Account ConfigureLoginWithUniqueID(Call.SignIn call, Identity who, DocumentTransaction transaction)
    {
        var device = Secrets.Hash(call.Device);
        var devicePath = $"_devices/{device}";
        var fingerprint = FingerprintOf(call, who);
        var deviceBinding = BindingOf(transaction.Before(devicePath)?.Text(Player), transaction);
        // The player who last used this device doesn't count if they have signed in on another device since.
        if (deviceBinding?.Text(Account.Device) != device) deviceBinding = null;
        // People share devices, so a player who has an account is never given to another account.
        var freeBinding = deviceBinding is not null && !HasAccount(deviceBinding) ? deviceBinding : null;
        var binding = BindingOf(call, fingerprint, transaction) ?? freeBinding;
        var id = binding?.Id ?? GenerateAndGetUniqueId(transaction);

        var fields = binding?.ToFields() ?? [];
        if (call.Platform != Account.Device)
        {
            fields[call.Platform] = new[] { who.Label };
            transaction.Put(AccountPath(fingerprint), new Fields { [Player] = id });
        }
        fields[Account.Device] = device;
        transaction.Put(BindingPath(id), fields);
        transaction.Put(devicePath, new Fields { [Player] = id });
        if (deviceBinding is not null && deviceBinding.Id != id) RemovePlatformEntryInServer(deviceBinding, transaction);
        return new(id) { IsNew = binding is null, Fingerprint = fingerprint, DeletedAt = binding?.Long(DeletedAt) ?? 0 };
    }

    private static Reply AddAccount(Call.SignIn call, Identity who, Session? session, DocumentTransaction transaction)
    {
        if (session is null || BindingOf(session.Player, transaction) is not { } binding || EndOf(session, transaction) is not null)
            return new(CloudStatus.Refused) { Reason = "Only a player who is signed in can add an account." };
        var fingerprint = FingerprintOf(call, who);
        var accountBinding = BindingOf(call, fingerprint, transaction);
        // An account has only one player, and a player only one account of each platform.
        var isConflict = accountBinding is null ? binding.Has(call.Platform) : accountBinding.Id != binding.Id;
        if (isConflict)
        {
            const string reason = "The account belongs to another player, or this player already has an account of this platform.";
            return new(CloudStatus.Conflict) { Reason = reason };
        }
        transaction.Put(AccountPath(fingerprint), new Fields { [Player] = binding.Id });
        transaction.Put(binding.Path, new Fields(binding.ToFields()) { [call.Platform] = new[] { who.Label } });
        return new(CloudStatus.Done) { Account = new(binding.Id) { Fingerprint = fingerprint, DeletedAt = binding.Long(DeletedAt) } };
    }

    private static string FingerprintOf(Call.SignIn call, Identity who) => Secrets.Hash($"{call.Platform} {who.Subject}");

    /// <summary>
    /// Returns the binding of the account's player. Returns null also if staff has taken the account off its player: the account then gets
    /// a new player.
    /// </summary>
    private static Document? BindingOf(Call.SignIn call, string fingerprint, DocumentTransaction transaction)
    {
        var player = transaction.Before(AccountPath(fingerprint))?.Text(Player);
        var binding = BindingOf(player, transaction);
        return binding is not null && IsBound(binding, call.Platform) ? binding : null;
    }

    // Staff takes an account off a player by emptying the player's list for this platform. The list then stays empty: the account still
    // points to the player, and any entry would let it sign in again.
    private static bool IsBound(Document binding, string platform) =>
        binding.Has(platform) && !(binding[platform] is { ValueKind: JsonValueKind.Array } list && list.GetArrayLength() == 0);

    private static Document? BindingOf(string? player, DocumentTransaction transaction) =>
        DocumentPath.IsName(player) ? transaction.Before(BindingPath(player!)) : null;

    /// <summary>Takes the device off this player. A player who has no account is deleted.</summary>
    private static void RemovePlatformEntryInServer(Document binding, DocumentTransaction transaction)
    {
        var fields = binding.ToFields();
        fields.Remove(Account.Device);
        if (HasAccount(binding)) transaction.Put(binding.Path, fields);
        else transaction.Put(binding.Path, document: null);
    }

    private static bool HasAccount(Document binding) => binding.Keys.Any(key => key is not (Account.Device or DeletedAt));

    private static string GenerateAndGetUniqueId(DocumentTransaction transaction)
    {
        var id = Math.Max(1, transaction.Before(Counter)?.Long(UniqueIDDocName) ?? 1);
        while (transaction.Before(BindingPath($"{id}")) is not null) id++;
        transaction.Put(Counter, new Fields { [UniqueIDDocName] = id + 1 });
        return $"{id}";
    }

    /// <summary>Stores a session for its full time from now on.</summary>
    private static void StoreSession(Session session, DocumentTransaction transaction)
    {
        var until = transaction.Now + SessionLife;
        transaction.Put(session.Path, new Fields
        {
            [Player] = session.Player,
            [Platform] = session.Platform,
            [DeletedAt] = session.DeletedAt,
            [Until] = until.Ticks,
        }, until);
    }

    /// <summary>The path of a player's binding, the document with their accounts and their device.</summary>
    private static string BindingPath(string player) => $"UniqueIDPlatformRoot/{player}";

    private static string AccountPath(string fingerprint) => $"_accounts/{fingerprint}";

    private static string SessionPath(string secret) => $"_sessions/{Secrets.Hash(secret)}";

    /// <param name="Platform">The platform of the account that signed in. When staff takes the account off the player, the session
    /// ends.</param>
    /// <param name="DeletedAt">The time at which the player had last deleted their data before the sign-in.</param>
    /// <param name="Path">The session's document, which is deleted when the player signs out.</param>
    public sealed record Session(string Player, string Platform, long DeletedAt, string Path);
}
