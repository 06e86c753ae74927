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
    private const int ShortestSecret = 32;

    private static readonly TimeSpan SessionLife = TimeSpan.FromDays(180);

    // All new players want the same counter: side by side they would only spoil each other's tries.
    private readonly SemaphoreSlim oneAtATime = new(1);

    public async Task<Reply> SignIn(Call.SignIn call, Caller caller, Errand errand)
    {
        if (await Identify(call) is not { } who) return new(CloudStatus.Refused) { Reason = "The proof is not accepted." };
        var session = Secrets.New();
        await oneAtATime.WaitAsync();
        try
        {
            return await keeper.Settle(caller, inquiry =>
            {
                var account = ConfigureLoginWithUniqueID(call, who, inquiry) with { Email = who.Email, Name = who.Name, Picture = who.Picture };
                Prolong(session, account.PlayerId, inquiry);
                return new(CloudStatus.Done) { Account = account, Session = session };
            }, errand);
        }
        finally
        {
            oneAtATime.Release();
        }
    }

    /// <summary>Whose the session is. One that is used never runs out.</summary>
    public async Task<string?> Resume(string? session)
    {
        if (session is null || await keeper.Store.Read([SessionPath(session)]) is not [var held]) return null;
        var left = new DateTime(held.Long(Until)) - keeper.Now();
        if (left <= TimeSpan.Zero) return null;
        if (left < SessionLife / 2)
        {
            await keeper.Settle(default, inquiry =>
            {
                if (inquiry.Before(held.Path) is not null) Prolong(session, held.Text(Player), inquiry);
                return new(CloudStatus.Done);
            });
        }
        return held.Text(Player);
    }

    public Task<Reply> SignOut(string? session) => keeper.Settle(default, inquiry =>
    {
        if (session is not null) inquiry.Put(SessionPath(session), (Document?)null);
        return new(CloudStatus.Done);
    });

    private async Task<Identity?> Identify(Call.SignIn call)
    {
        if (call.Device.Length < ShortestSecret || call.Proof.Length < ShortestSecret) return null;
        if (call.Platform is not (Account.Local or Account.Device))
        {
            return keeper.Tokens is { } tokens ? await tokens.Check(call.Platform, call.Proof, Secrets.Hash(call.Device)) : null;
        }
        return keeper.Tokens is { Providers.Count: > 0 } ? null : new(Secrets.Hash(call.Proof), Secrets.Hash(call.Proof));
    }

    private static Account ConfigureLoginWithUniqueID(Call.SignIn call, Identity who, Inquiry inquiry)
    {
        var device = Secrets.Hash(call.Device);
        var deviceLink = $"_devices/{device}";
        var fingerprint = Secrets.Hash($"{call.Platform} {who.Subject}");
        var accountLink = $"_accounts/{fingerprint}";
        var ofAccount = BindingOf(inquiry.Before(accountLink)?.Text(Player));
        var ofDevice = BindingOf(inquiry.Before(deviceLink)?.Text(Player));
        if (ofDevice?.Text(Account.Device) != device) ofDevice = null;
        // Anybody can name a last player. It counts only with that player's session, or on that player's device.
        var last = call.LastPlayer == inquiry.Caller.Player || call.LastPlayer == ofDevice?.Id ? BindingOf(call.LastPlayer) : null;

        var binding = ofAccount?.Has(call.Platform) == true ? ofAccount
            : last?.Has(call.Platform) == false ? last
            : ofDevice is not null && !HasAccount(ofDevice) ? ofDevice
            : null;
        var id = binding?.Id ?? GenerateAndGetUniqueId(inquiry);
        var fields = binding?.ToFields() ?? [];
        if (call.Platform != Account.Device)
        {
            fields[call.Platform] = new[] { who.Label };
            inquiry.Put(accountLink, new Fields { [Player] = id });
        }
        fields[Account.Device] = device;
        inquiry.Put(BindingPath(id), fields);
        inquiry.Put(deviceLink, new Fields { [Player] = id });
        if (ofDevice is not null && ofDevice.Id != id) RemovePlatformEntryInServer(ofDevice, inquiry);
        return new(id) { IsNew = binding is null, Fingerprint = fingerprint };

        Document? BindingOf(string? player) => DocumentPath.IsName(player) ? inquiry.Before(BindingPath(player!)) : null;
    }

    /// <summary>The device belongs to this player no more. One who had nothing else is gone.</summary>
    private static void RemovePlatformEntryInServer(Document binding, Inquiry inquiry)
    {
        var left = binding.ToFields();
        left.Remove(Account.Device);
        inquiry.Put(binding.Path, HasAccount(binding) ? binding.With(left) : null);
    }

    private static bool HasAccount(Document binding) => binding.Keys.Any(key => key != Account.Device);

    private static string GenerateAndGetUniqueId(Inquiry inquiry)
    {
        var id = Math.Max(1, inquiry.Before(Counter)?.Long(UniqueIDDocName) ?? 1);
        while (inquiry.Before(BindingPath($"{id}")) is not null) id++;
        inquiry.Put(Counter, new Fields { [UniqueIDDocName] = id + 1 });
        return $"{id}";
    }

    private static void Prolong(string session, string player, Inquiry inquiry)
    {
        var until = inquiry.Now + SessionLife;
        inquiry.Put(SessionPath(session), new Fields { [Player] = player, [Until] = until.Ticks }, until);
    }

    private static string BindingPath(string player) => $"UniqueIDPlatformRoot/{player}";

    private static string SessionPath(string session) => $"_sessions/{Secrets.Hash(session)}";
}
