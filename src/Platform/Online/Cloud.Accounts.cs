using Dornapel.Platform.Outside;

namespace Dornapel.Platform.Online;

public sealed partial class Cloud
{
    /// <summary>Who is signed in at this host; null for nobody. It lasts from run to run, and is known without a connection.</summary>
    public string? PlayerId => keyring.SessionAt(host.Name) is null ? null : keyring.LastPlayerAt(host.Name);

    /// <summary>Somebody has signed in or out, or the host knows the session no longer.</summary>
    public event Action? PlayerChanged;

    /// <summary>Shows a provider's page to the player.</summary>
    public Action<Uri> OpenBrowser { get; set; } = page => new SystemBrowser().Open(page);

    private CancellationTokenSource? browsing;

    /// <summary>The platforms to offer: those of the host's providers, or else <see cref="Account.Local"/> alone.</summary>
    public Task<Answer<IReadOnlyList<string>>> Platforms() => Ask<IReadOnlyList<string>>(
        new Call.About(), reply => reply.Providers is [_, ..] all ? [.. all.Select(provider => provider.Platform)] : [Account.Local]);

    /// <summary>
    /// Signs in, at once with a local account, else in the browser. The host finds the account's id, or lets the account join the
    /// last player's if that has none of this platform, or draws a new one. Unless it is done, nothing has changed here.
    /// </summary>
    public async Task<Answer<Account>> SignIn(string platform = Account.Local)
    {
        try
        {
            var device = keyring.DeviceFor(host.Name);
            var proof = platform is Account.Local or Account.Device
                ? new(CloudStatus.Done, keyring.KeyFor(host.Name))
                : await AskProvider(platform, Secrets.Hash(device));
            if (!proof.IsThere) return new(proof.Status);
            var last = keyring.LastPlayerAt(host.Name);
            var reply = await Send(new Call.SignIn(platform, proof.Value, device, last));
            if (reply is not { Status: CloudStatus.Done, Account: { } account, Session: not null }
                || !DocumentPath.IsName(account.PlayerId))
            {
                return new(reply.Status is CloudStatus.Refused or CloudStatus.Offline ? reply.Status : CloudStatus.Failed);
            }
            var hasMoved = last is not null && last != account.PlayerId && keyring.LastAccountAt(host.Name) != account.Fingerprint;
            ChangePlayer(() => keyring.Keep(host.Name, account, reply.Session));
            return new(CloudStatus.Done, account with { HasMoved = hasMoved });
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            log.Error("The key to sign in with can't be kept", e);
            return new(CloudStatus.Failed);
        }
    }

    /// <summary>The player has given up on the browser: the sign-in that waits for it fails.</summary>
    public void CancelSignIn() => browsing?.Cancel();

    /// <summary>At once, also offline. Calls that were made before it are still the player's.</summary>
    /// <param name="forgetsPlayer">The progress here is gone too, so the next account has nothing to join or to move away from.</param>
    public void SignOut(bool forgetsPlayer = false)
    {
        if (PlayerId is not null) Send(new Call.SignOut(), _ => { });
        ChangePlayer(forgetsPlayer ? () => keyring.Keep(host.Name, null, null) : () => keyring.DropSession(host.Name));
    }

    private async Task<Answer<string>> AskProvider(string platform, string nonce)
    {
        browsing?.Cancel();
        var mine = browsing = new();
        var offered = await Ask(new Call.About(), reply => reply.Providers);
        if (!offered.IsThere) return new(offered.Status);
        if (offered.Value.FirstOrDefault(each => each.Platform == platform) is not { } provider) return new(CloudStatus.Refused);
        return await clocks.Mailbox.Answer(Task.Run(() => new BrowserSignIn(OpenBrowser, log).GetToken(provider, nonce, mine.Token)));
    }

    private void ChangePlayer(Action keep)
    {
        try
        {
            keep();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            log.Error("Who is signed in will be forgotten when the game ends", e);
        }
        // The last player's listeners end as their owners hear of it: asked for in another's name, they would be refused.
        Reconnect(meanwhile: PlayerChanged);
    }
}
