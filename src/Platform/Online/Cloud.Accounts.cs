using Dornapel.Platform.Outside;

namespace Dornapel.Platform.Online;

public sealed partial class Cloud
{
    /// <summary>The player who is signed in at this host, or null. Stored between runs, and known without a connection.</summary>
    public string? PlayerId => keyring.SessionAt(HostName) is null ? null : keyring.LastPlayerAt(HostName);

    /// <summary>Raised when a player signs in or out, or when the host has ended the session.</summary>
    public event Action? PlayerChanged;

    /// <summary>
    /// Raised when the player has deleted their data on another device. Listeners must delete what remains on this one. The player is
    /// signed out right afterwards.
    /// </summary>
    public event Action? PlayerDeleted;

    /// <summary>Shows a provider's page to the player.</summary>
    public Action<Uri> OpenBrowser { get; set; } = page => new SystemBrowser().Open(page);

    /// <summary>The text that the browser shows at the end of a sign-in, depending on its success.</summary>
    public Func<bool, string> DescribeOutcome { get; set; } =
        isDone => isDone ? "You can close this page and go back to the game." : "This has not worked. The game says why.";

    /// <summary>Why the last sign-in failed; null after a success, or when the player cancelled.</summary>
    public SignInFault? LastFault { get; private set; }

    /// <summary>The name under which this host's secrets are stored, and which the save uses for the host.</summary>
    public string HostName => field ??= keyring.NameOf(host);

    /// <summary>
    /// The name from which the keys of local accounts are made, and under which the save has its history. All folders on this device share
    /// it.
    /// </summary>
    public string SharedHostName => host.SharedName ?? HostName;

    private CancellationTokenSource? browserSignIn;
    private bool isDeletingPlayer;
    private SessionEnd? reportedEnd;

    /// <summary>The platforms to offer: those of the host's providers, or only <see cref="Account.Local"/>.</summary>
    public Task<Answer<IReadOnlyList<string>>> Platforms() => Ask<IReadOnlyList<string>>(new Call.About(), reply =>
        reply.Providers is [_, ..] providers ? [.. providers.Select(provider => provider.Platform)] : [Account.Local]);

    /// <summary>
    /// Signs in: at once with a local account, otherwise in the browser. The host finds the account's player or creates one. After a
    /// failure, nothing has changed on this device.
    /// </summary>
    public Task<Answer<Account>> SignIn(string platform = Account.Local) => PresentProof(platform, adds: false);

    /// <summary>
    /// Adds an account of another platform to the player who is signed in. They can then sign in with any of their accounts.
    /// </summary>
    public Task<Answer<Account>> AddAccount(string platform) => PresentProof(platform, adds: true);

    /// <summary>Cancels the sign-in that is waiting for the browser.</summary>
    public void CancelSignIn() => browserSignIn?.Cancel();

    /// <summary>Signs the player out at once, also offline. Calls that are under way still complete.</summary>
    /// <param name="forgetsPlayer">Whether to forget the player too. Their progress on this device is deleted separately.</param>
    public void SignOut(bool forgetsPlayer = false)
    {
        if (PlayerId is not null) _ = Send(new Call.SignOut());
        ChangePlayer(forgetsPlayer
            ? () => keyring.SetPlayer(HostName, account: null, session: null)
            : () => keyring.DropSession(HostName));
    }

    /// <summary>
    /// Sends the player's last writes, and deletes the player at the host, so that no device can restore their data. After a success, the
    /// caller must sign the player out and delete their data on this device.
    /// </summary>
    public async Task<CloudStatus> DeletePlayer(params IReadOnlyList<Write> lastWrites)
    {
        isDeletingPlayer = true;
        // LoseSession may set this during the call.
        reportedEnd = null;
        var status = (await Send(new Call.Commit(lastWrites) { DeletesPlayer = true })).Status;
        isDeletingPlayer = false;
        if (status == CloudStatus.Done || reportedEnd is not { } end) return status;
        // The answer was lost, but the host has reported the deletion since.
        if (status == CloudStatus.Unknown && end == SessionEnd.Deleted) return CloudStatus.Done;
        LoseSession(end);
        return status;
    }

    private void LoseSession(SessionEnd end)
    {
        if (PlayerId is null) return;
        connection?.HasLostSession = true;
        reportedEnd = end;
        // DeletePlayer handles the end of the session itself, after the host's answer.
        if (isDeletingPlayer) return;
        if (end == SessionEnd.Deleted) PlayerDeleted?.Invoke();
        SignOut(forgetsPlayer: end == SessionEnd.Deleted);
    }

    private async Task<Answer<Account>> PresentProof(string platform, bool adds)
    {
        LastFault = null;
        BrowserSignIn? browser = null;
        var answer = new Answer<Account>(CloudStatus.Failed);
        try
        {
            var device = keyring.DeviceFor(SharedHostName);
            Proof? proof;
            if (platform is Account.Local or Account.Device)
            {
                proof = new(keyring.KeyFor(SharedHostName));
            }
            else
            {
                browserSignIn?.Cancel();
                var cancellation = new CancellationTokenSource();
                browserSignIn = cancellation;
                var providers = await Ask(new Call.About(), reply => reply.Providers);
                if (!providers.IsThere) return Fail(providers.Status);
                var provider = providers.Value.FirstOrDefault(each => each.Platform == platform);
                if (provider is null) return Fail(CloudStatus.Refused);

                browser = new(provider, OpenBrowser, log);
                var canChooseAccount = adds || keyring.HasSignedOut(HostName);
                var nonce = Secrets.NonceFor(host.Name, device);
                proof = await clocks.Mailbox.Answer(Task.Run(() => browser.GetProof(nonce, canChooseAccount, cancellation.Token)));
                if (proof is null)
                {
                    LastFault = browser.Fault;
                    return answer;
                }
            }

            var reply = await Send(new Call.SignIn(platform, proof.Secret, device, adds));
            if (reply is not { Status: CloudStatus.Done, Account: { } account } || !DocumentPath.IsName(account.PlayerId))
                return Fail(reply.Status);
            account = account with
            {
                Email = account.Email != "" ? account.Email : proof.Email,
                Name = account.Name != "" ? account.Name : proof.Name,
                Picture = account.Picture != "" ? account.Picture : proof.Picture,
            };
            if (!adds) ChangePlayer(() => keyring.SetPlayer(HostName, account, reply.Session));
            answer = new(CloudStatus.Done, account);
            return answer;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            log.Error("The key of the local account can't be stored", e);
            return Fail(CloudStatus.Failed);
        }
        finally
        {
            browser?.ShowResult(DescribeOutcome(answer.IsThere));
        }

        Answer<Account> Fail(CloudStatus status)
        {
            LastFault = status switch
            {
                CloudStatus.Offline => SignInFault.OutOfReach,
                CloudStatus.Refused => SignInFault.Refused,
                CloudStatus.Conflict => SignInFault.Taken,
                _ => SignInFault.Failed,
            };
            return new(status is CloudStatus.Refused or CloudStatus.Offline or CloudStatus.Conflict ? status : CloudStatus.Failed);
        }
    }

    private void ChangePlayer(Action updateKeyring)
    {
        try
        {
            updateKeyring();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            log.Error("The sign-in can't be stored, and will be forgotten when the game ends", e);
        }
        // The handlers of PlayerChanged remove the previous player's subscriptions, which the host would refuse to another player.
        ResetConnection(beforeSubscribing: PlayerChanged);
    }
}
