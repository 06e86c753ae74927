using System.Text.Json;

namespace Dornapel.Platform.Online;

/// <summary>
/// Draws player ids, binds accounts and devices to them, and hands out sessions. Of every secret it stores only the hash.
/// </summary>
internal sealed class UniqueIDManager(Keeper keeper)
{
    private const string Counter = "UniqueIDRoot/UniqueIDDoc";
    private const string UniqueIDDocName = nameof(UniqueIDDocName);
    private const string Player = "Player";
    private const string Until = "Until";
    private const string Platform = "Platform";
    private const string DeletedAt = nameof(Account.DeletedAt);
    private const int ShortestSecret = 32;

    /// <summary>Then a server sweeps it away. A game by itself never does: its machine's clock may be wrong.</summary>
    private static readonly TimeSpan SessionLife = TimeSpan.FromDays(180);

    // All new players want the same counter: side by side they would only spoil each other's tries.
    private readonly SemaphoreSlim oneAtATime = new(1);

    /// <param name="session">The caller's, if he has one.</param>
    public async Task<Reply> SignIn(Call.SignIn call, Session? session, Errand errand)
    {
        if (await Identify(call) is not { } who) return new(CloudStatus.Refused) { Reason = "The proof is not accepted." };
        if (call.Adds) return await keeper.Settle(default, inquiry => Add(call, who, session, inquiry), errand);
        var secret = Secrets.New();
        await oneAtATime.WaitAsync();
        try
        {
            return await keeper.Settle(default, inquiry =>
            {
                var known = ConfigureLoginWithUniqueID(call, who, inquiry);
                var account = known with { Email = who.Email, Name = who.Name, Picture = who.Picture };
                Prolong(new(account.PlayerId, call.Platform, account.DeletedAt, SessionPath(secret)), inquiry);
                return new(CloudStatus.Done) { Account = account, Session = secret };
            }, errand);
        }
        finally
        {
            oneAtATime.Release();
        }
    }

    /// <summary>The session, or why there is none. One that is used never runs out.</summary>
    public async Task<(Session? Session, SessionEnd? End)> Resume(string? secret)
    {
        if (secret is null || await keeper.Store.Read([SessionPath(secret)]) is not [var held]) return default;
        var session = new Session(held.Text(Player), held.Text(Platform), held.Long(DeletedAt), held.Path);
        if (EndOf(session, (await keeper.Store.Read([BindingPath(session.Player)])).FirstOrDefault()) is { } end) return (null, end);
        if (new DateTime(held.Long(Until)) - keeper.Now() < SessionLife / 2)
        {
            await keeper.Settle(default, inquiry =>
            {
                if (inquiry.Before(held.Path) is not null) Prolong(session, inquiry);
                return new(CloudStatus.Done);
            });
        }
        return (session, null);
    }

    /// <summary>Why the session holds no longer; null while it does.</summary>
    public static SessionEnd? EndOf(Session session, Inquiry inquiry)
    {
        var held = inquiry.Before(session.Path);
        var binding = inquiry.Before(BindingPath(session.Player));
        return EndOf(session, binding) ?? (held is null ? SessionEnd.Over : null);
    }

    /// <summary>All sessions of the player end, and whatever he has played until now is gone.</summary>
    public static void Delete(string player, Inquiry inquiry)
    {
        var binding = inquiry.Before(BindingPath(player));
        var fields = binding?.ToFields() ?? [];
        // It also tells one deletion from the next, whatever the clock says.
        fields[DeletedAt] = Math.Max(inquiry.Now.Ticks, (binding?.Long(DeletedAt) ?? 0) + 1);
        inquiry.Put(BindingPath(player), fields);
    }

    public Task<Reply> SignOut(string? secret) => keeper.Settle(default, inquiry =>
    {
        if (secret is not null) inquiry.Put(SessionPath(secret), (Document?)null);
        return new(CloudStatus.Done);
    });

    private static SessionEnd? EndOf(Session session, Document? binding) =>
        binding is null ? SessionEnd.Over
        : binding.Long(DeletedAt) != session.DeletedAt ? SessionEnd.Deleted
        : session.Platform != "" && !IsBound(binding, session.Platform) ? SessionEnd.Over
        : null;

    private async Task<Identity?> Identify(Call.SignIn call)
    {
        if (call.Device.Length < ShortestSecret || call.Proof.Length < ShortestSecret) return null;
        if (call.Platform is not (Account.Local or Account.Device))
        {
            return keeper.Tokens is { } tokens ? await tokens.Check(call.Platform, call.Proof, call.Device) : null;
        }
        return keeper.Tokens is { Providers.Count: > 0 } ? null : new(Secrets.Hash(call.Proof), Secrets.Hash(call.Proof));
    }

    private static Account ConfigureLoginWithUniqueID(Call.SignIn call, Identity who, Inquiry inquiry)
    {
        var device = Secrets.Hash(call.Device);
        var deviceLink = $"_devices/{device}";
        var fingerprint = FingerprintOf(call, who);
        var ofDevice = BindingOf(inquiry.Before(deviceLink)?.Text(Player), inquiry);
        if (ofDevice?.Text(Account.Device) != device) ofDevice = null;
        // People share machines: what has an account already is never anybody else's.
        var binding = BindingOf(call, fingerprint, inquiry) ?? (ofDevice is not null && !HasAccount(ofDevice) ? ofDevice : null);
        var id = binding?.Id ?? GenerateAndGetUniqueId(inquiry);
        var fields = binding?.ToFields() ?? [];
        if (call.Platform != Account.Device)
        {
            fields[call.Platform] = new[] { who.Label };
            inquiry.Put(AccountPath(fingerprint), new Fields { [Player] = id });
        }
        fields[Account.Device] = device;
        inquiry.Put(BindingPath(id), fields);
        inquiry.Put(deviceLink, new Fields { [Player] = id });
        if (ofDevice is not null && ofDevice.Id != id) RemovePlatformEntryInServer(ofDevice, inquiry);
        return new(id) { IsNew = binding is null, Fingerprint = fingerprint, DeletedAt = binding?.Long(DeletedAt) ?? 0 };
    }

    private static Reply Add(Call.SignIn call, Identity who, Session? session, Inquiry inquiry)
    {
        if (session is null || BindingOf(session.Player, inquiry) is not { } mine || EndOf(session, inquiry) is not null)
            return new(CloudStatus.Refused) { Reason = "Only who is signed in can add an account." };
        var fingerprint = FingerprintOf(call, who);
        if (BindingOf(call, fingerprint, inquiry) is { } his ? his.Id != mine.Id : mine.Has(call.Platform))
            return new(CloudStatus.Conflict) { Reason = "The account has a game of its own, or the player has one of this platform." };
        inquiry.Put(AccountPath(fingerprint), new Fields { [Player] = mine.Id });
        inquiry.Put(mine.Path, new Fields(mine.ToFields()) { [call.Platform] = new[] { who.Label } });
        return new(CloudStatus.Done) { Account = new(mine.Id) { Fingerprint = fingerprint, DeletedAt = mine.Long(DeletedAt) } };
    }

    private static string FingerprintOf(Call.SignIn call, Identity who) => Secrets.Hash($"{call.Platform} {who.Subject}");

    /// <summary>Null as well when staff has taken the account off its player: it begins anew.</summary>
    private static Document? BindingOf(Call.SignIn call, string fingerprint, Inquiry inquiry) =>
        BindingOf(inquiry.Before(AccountPath(fingerprint))?.Text(Player), inquiry) is { } binding && IsBound(binding, call.Platform)
            ? binding : null;

    // Where staff has taken an account off a player, an empty list stays: another's in its place would let the first in again.
    private static bool IsBound(Document binding, string platform) =>
        binding.Has(platform) && (binding[platform].ValueKind != JsonValueKind.Array || binding[platform].GetArrayLength() > 0);

    private static Document? BindingOf(string? player, Inquiry inquiry) =>
        DocumentPath.IsName(player) ? inquiry.Before(BindingPath(player!)) : null;

    /// <summary>The device belongs to this player no more. One who had nothing else is gone.</summary>
    private static void RemovePlatformEntryInServer(Document binding, Inquiry inquiry)
    {
        var left = binding.ToFields();
        left.Remove(Account.Device);
        inquiry.Put(binding.Path, HasAccount(binding) ? binding.With(left) : null);
    }

    private static bool HasAccount(Document binding) => binding.Keys.Any(key => key is not (Account.Device or DeletedAt));

    private static string GenerateAndGetUniqueId(Inquiry inquiry)
    {
        var id = Math.Max(1, inquiry.Before(Counter)?.Long(UniqueIDDocName) ?? 1);
        while (inquiry.Before(BindingPath($"{id}")) is not null) id++;
        inquiry.Put(Counter, new Fields { [UniqueIDDocName] = id + 1 });
        return $"{id}";
    }

    private static void Prolong(Session session, Inquiry inquiry)
    {
        var until = inquiry.Now + SessionLife;
        inquiry.Put(session.Path, new Fields
        {
            [Player] = session.Player,
            [Platform] = session.Platform,
            [DeletedAt] = session.DeletedAt,
            [Until] = until.Ticks,
        }, until);
    }

    private static string BindingPath(string player) => $"UniqueIDPlatformRoot/{player}";

    private static string AccountPath(string fingerprint) => $"_accounts/{fingerprint}";

    private static string SessionPath(string secret) => $"_sessions/{Secrets.Hash(secret)}";

    /// <param name="Platform">Whose account has signed in: when that is taken off the player, the session ends. Old ones have none.</param>
    /// <param name="DeletedAt">When the player had last deleted his data, at the time.</param>
    /// <param name="Path">Of its document, which is gone when the player has signed out.</param>
    public sealed record Session(string Player, string Platform, long DeletedAt, string Path);
}
